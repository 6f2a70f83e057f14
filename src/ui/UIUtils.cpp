/*
 * Helpers that create, fit, crop, fade and capture scene objects and write times as text. The
 * three delayed ones start routines on Stage::Lasting(), so they outlive the panel that called,
 * and RemoveLater tests its Ref again after each wait because the target may be gone by then. Both
 * ways to print the screen end in Capture; the later one waits for the end of the frame first.
 */
#include "ui/UIUtils.h"

#include "engine/draw/SceneRenderer.h"
#include "foundation/BundleManager.h"
#include "foundation/MiscUtils.h"
#include "ui/InputUtils.h"
#include "ui/PointerListener.h"

EXPOSE_RECORD(UIUtils, DelayExecuteAction, DelayDesOrDisObject, AngleToVector2D, GetTimeStrToMS,
              GetTimeStrToHMS)

namespace {

Routine RunLater(float seconds, Action action) {
  if (seconds > 0) co_await RealSeconds(seconds);
  action();
}

Routine RemoveLater(Ref<SceneObject> target, float seconds, bool isDestroy, bool isFadeOut,
                    Action action) {
  if (isFadeOut) {
    const bool tookTouches = target->TakesTouches();
    const float before = target->Opacity();
    // While it fades the object takes no touches. When it is only hidden, its old opacity and
    // touches come back after SetActive(false), so that it doesn't flash up and looks as before
    // when it is shown again.
    target->SetTakesTouches(false);
    while (target && target->Opacity() > 0) {
      co_await EndOfFrame();
      // With 0.5 seconds and a frame of 0.02 each step takes off 0.04, so full opacity lasts 25
      // frames, and half opacity about half as many. Without a duration the first step takes all.
      const float step = seconds > 0 ? Clock::Delta() / seconds : 1;
      if (target) target->SetOpacity(std::max(0.0f, target->Opacity() - step));
    }
    if (target && !isDestroy) {
      target->SetActive(false);
      target->SetOpacity(before);
      target->SetTakesTouches(tookTouches);
    }
  } else {
    co_await RealSeconds(seconds);
    if (target && !isDestroy) target->SetActive(false);
  }
  if (target && isDestroy) target->Destroy();
  // Runs also when the target has gone away meanwhile.
  action();
}

Picture Capture(const Rect& rect, bool tips) {
  const Vec2 canvas = Stage::CanvasSize();
  const bool isWhole = rect.width <= 0 || rect.height <= 0;
  return SceneRenderer::Capture(isWhole ? Rect{0, 0, canvas.x, canvas.y} : rect, tips);
}

Routine CaptureLater(Callback<const Picture&> done, Rect rect) {
  co_await EndOfFrame();
  done(Capture(rect, false));
}

}  // namespace

SceneObject* UIUtils::CreateGameObject(SceneObject* parent, std::string_view name, Vec2 position,
                                       Vec3 angle) {
  SceneObject* object =
      SceneObject::Create(std::string(name.empty() ? SceneObject::typeInfo.name : name), parent);
  object->SetPosition(position);
  object->SetAngles(angle);
  return object;
}

void UIUtils::AttachAndReset(SceneObject* element, SceneObject* parent,
                             const SceneObject* likeThis) {
  if (element->Parent() != parent) element->SetParent(parent);
  element->SetScale(1);
  if (likeThis) {
    element->SetExtraSize(likeThis->ExtraSize());
    element->SetOffset(likeThis->Offset());
  } else {
    element->Fill();
  }
}

Image* UIUtils::AddImage(SceneObject& target, SpriteRef sprite) {
  auto* image = target.GetOrAdd<Image>();
  image->SetSprite(std::move(sprite));
  image->SetNativeSize();
  target.SetActive(true);
  return image;
}

void UIUtils::ShowWhole(SceneObject& page) {
  constexpr float kDrawnFor = 1920;
  const float part = page.Height() / kDrawnFor;
  if (part >= 1) return;
  // A page 1440 high gives 0.75. A third more, 480, makes it 1920 high, and the scale of 0.75
  // brings that back to 1440.
  page.SetExtraSize(page.Size() * (1 / part - 1));
  page.SetScale(part);
}

SpriteRef UIUtils::Cropped(const SpriteRef& picture, Vec2 shape) {
  if (!picture || shape.x <= 0 || shape.y <= 0) return picture;
  // A copy, since others may hold the same sprite and its rectangle must stay as it is.
  auto middle = std::make_shared<Sprite>(*picture);
  // A picture of 400 by 300 in a square shape: the width becomes min(400, 300) = 300, the height
  // stays min(300, 400) = 300, and x moves by 50 to the middle.
  middle->width = std::min(picture->width, picture->height * shape.x / shape.y);
  middle->height = std::min(picture->height, picture->width * shape.y / shape.x);
  middle->x += (picture->width - middle->width) / 2;
  middle->y += (picture->height - middle->height) / 2;
  return middle;
}

void UIUtils::ShowCropped(Image& image, const SpriteRef& picture) {
  // The image needs its size by now: with a side of zero the picture is set uncropped.
  image.SetSprite(Cropped(picture, image.Host().Size()));
  image.SetColor({1, 1, 1, 1});
}

void UIUtils::RegisterButton(std::string_view buttonPath, Action action, SceneObject& parent) {
  SceneObject* button = parent.Find(buttonPath);
  PointerListener::SetClick(button, button, [action = std::move(action)] { action(); });
}

SceneObject* UIUtils::GetOverlay(std::string_view name, SceneObject& layer) {
  if (SceneObject* overlay = layer.Find(name)) return overlay;
  SceneObject* overlay = BundleManager::Instance().GetGameObject(name, "OtherSundry", &layer);
  // Only a new overlay is fitted to the layer; one that was found keeps its size and place.
  if (overlay) AttachAndReset(overlay, &layer);
  return overlay;
}

void UIUtils::SetAllChildrenActive(SceneObject& parent, bool active) {
  for (SceneObject* child : parent.Children()) child->SetActive(active);
}

Vec2 UIUtils::GetMouseCenterPosInCanvas() {
  return InputUtils::GetTouchPosition(0) - Stage::CanvasSize() / 2;
}

Rect UIUtils::GetRectInCanvas(const SceneObject& canvas, const SceneObject& element) {
  const Vec2 pivot = canvas.ToLocal(element.WorldPosition()), size = element.Size();
  // A pivot in the middle of 100 by 40, seen at (10, 20), gives the corner (-40, 0).
  const Vec2 corner = pivot - element.Pivot() * size;
  return {corner.x, corner.y, size.x, size.y};
}

Vec2 UIUtils::AngleToVector2D(float angle) {
  // From degrees: 0 points along x, and 90 along y.
  const float radians = angle * 0.017453292f;
  return {std::cos(radians), std::sin(radians)};
}

Routine UIUtils::DelayExecuteAction(float delayTime, Action action) {
  return Routines::Start(RunLater(delayTime, std::move(action)), Stage::Lasting());
}

// Without a target the fade is left out, as it would read the opacity of nothing. The delay and
// the action still take place.
void UIUtils::DelayDesOrDisObject(SceneObject* target, float delayTime, bool isDestroy,
                                  bool isFadeOut, Action action) {
  (void)Routines::Start(
      RemoveLater(target, delayTime, isDestroy, isFadeOut && target, std::move(action)),
      Stage::Lasting());
}

Picture UIUtils::PrintScreen(const Rect& rect) { return Capture(rect, true); }

void UIUtils::PrintScreenNextFrame(Callback<const Picture&> done, const Rect& rect) {
  (void)Routines::Start(CaptureLater(std::move(done), rect), Stage::Lasting());
}

std::string UIUtils::GetTimeStrToMS(int time) {
  // Minutes are not carried over into hours: 3600 seconds give "60:00".
  return MiscUtils::Format("{0:D2}:{1:D2}", time / 60, time % 60);
}

std::string UIUtils::GetTimeStrToHMS(int time) {
  // 3675 seconds are 1 hour, 61 % 60 = 1 minute and 15 seconds: "01:01:15".
  return MiscUtils::Format("{0:D2}:{1:D2}:{2:D2}", time / 3600, time / 60 % 60, time % 60);
}
