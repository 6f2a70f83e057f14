#pragma once
#include <string>

#include "engine/Engine.h"
#include "engine/draw/Picture.h"

// What panels, pages and games do with scene objects all the time. Whatever is delayed goes on when
// the panel that asked for it has closed.
class UIUtils {
  RECORD(UIUtils)
  static SceneObject* CreateGameObject(SceneObject* parent, std::string_view name = {},
                                       Vec2 position = {}, Vec3 angle = {});
  template <class T>
  static T* CreateGameObject(SceneObject* parent, std::string_view name = {}, Vec2 position = {},
                             Vec3 angle = {}) {
    SceneObject* object = CreateGameObject(
        parent, name.empty() ? std::string_view(T::typeInfo.name) : name, position, angle);
    return object->template Add<T>();
  }
  // Below `parent`, filling it, or with the size and place of `likeThis`.
  static void AttachAndReset(SceneObject* element, SceneObject* parent,
                             const SceneObject* likeThis = nullptr);
  template <class T>
  static T* GetOrCreate(SceneObject& object) {
    return object.GetOrAdd<T>();
  }
  // Pages and panels are drawn for 1920 units of height. On shorter screens, as tablets held
  // upright have, what doesn't scroll is shown smaller as a whole.
  static void ShowWhole(SceneObject& page);
  // Shows the picture in its own size.
  static Image* AddImage(SceneObject& target, SpriteRef sprite);
  // The middle of a picture, as large as it goes, in these proportions; and in those of the image.
  static SpriteRef Cropped(const SpriteRef& picture, Vec2 shape);
  // In its own colours, whatever the image had while it was awaited.
  static void ShowCropped(Image& image, const SpriteRef& picture);
  // Replaces what a click on that child did; nothing without such a child.
  static void RegisterButton(std::string_view buttonPath, Action action, SceneObject& parent);
  // The one overlay of that name, made from its template at first use.
  static SceneObject* GetOverlay(std::string_view name, SceneObject& layer);

  static void DestroyChildren(SceneObject& parent) { parent.DestroyChildren(); }
  static void SetAllChildrenActive(SceneObject& parent, bool active);

  // The first finger or the mouse, from the middle of the canvas.
  static Vec2 GetMouseCenterPosInCanvas();
  // Seen from the pivot of `canvas`.
  static Rect GetRectInCanvas(const SceneObject& canvas, const SceneObject& element);
  static Vec2 AngleToVector2D(float angle);

  // After so many seconds of real time; at once without a delay.
  static Routine DelayExecuteAction(float delayTime, Action action);
  // Hides or destroys the object after the delay, or fades it out during it.
  static void DelayDesOrDisObject(SceneObject* target, float delayTime, bool isDestroy,
                                  bool isFadeOut = false, Action action = nullptr);

  // What the screen shows in that part of the canvas; an empty one means all of it.
  static Picture PrintScreen(const Rect& rect = {});
  // The same at the end of this frame, without tips.
  static void PrintScreenNextFrame(Callback<const Picture&> done, const Rect& rect = {});

  // "01:15" and "00:01:15".
  static std::string GetTimeStrToMS(int time);
  static std::string GetTimeStrToHMS(int time);
};
