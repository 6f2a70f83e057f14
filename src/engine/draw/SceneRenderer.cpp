/*
 * Keeps one draw list in step with the tree of scene objects and hands it to the Renderer. Update
 * settles the layouts, then tries to patch each moved object in place; if one can't be patched, or
 * the structure, scale or fonts changed, Rebuild walks the whole tree. Walk leaves notes on the
 * objects, such as their first vertex and whether something was left out, and Patch depends on
 * them. Draw and Capture both begin with Update, so they share the list and its state.
 */
#include "engine/draw/SceneRenderer.h"

#include "engine/draw/Canvas.h"
#include "engine/draw/Graphic.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Window.h"
#include "engine/scene/Stage.h"
#include "engine/text/FontLibrary.h"

namespace engine {
namespace {

// The counters serve as stamps: objects and graphics keep a copy, and raising a counter makes all
// copies stale without a visit to each one.
struct State {
  DrawList list;
  unsigned number = 0;  // of this list: what stands in an older one is not in it
  unsigned round = 1;   // of what is known about subtrees
  unsigned look = 1;    // of all shapes; changes with the fonts and the pixels
  float scale = 0;
  int fonts = -1;
  size_t tips = 0;    // their first vertex
  size_t hidden = 0;  // so many vertices lie behind what fills the canvas
  bool seen = true;   // something in front of them has changed since the last drawing
  std::vector<SceneObject*> moved;
  Ref<SceneObject> veil;
  std::vector<Ref<SceneObject>> lifted;  // drawn in front of it
  Color background{0.957f, 0.961f, 0.984f, 1};
};
State state;

Rect WholeCanvas() { return {0, 0, Canvas::Size().x, Canvas::Size().y}; }

bool IsEmpty(const Rect& r) { return r.width <= 0 || r.height <= 0; }

Rect Join(const Rect& a, const Rect& b) {
  // An empty box counts as nothing; otherwise one at 0, 0 would stretch the result to the origin.
  if (IsEmpty(a)) return b;
  if (IsEmpty(b)) return a;
  const float x = std::min(a.x, b.x);
  const float y = std::min(a.y, b.y);
  return {x, y, std::max(a.Right(), b.Right()) - x, std::max(a.Top(), b.Top()) - y};
}

// Leaves out the shift, which Walk can add to a remembered box. A changed turn or size can't be
// made up for like that.
bool SameTurn(const Affine& p, const Affine& q) {
  return p.a == q.a && p.b == q.b && p.c == q.c && p.d == q.d;
}

// Nothing of it, where nothing can be seen at all.
bool IsSeen(const Rect& box, const Rect& seen) { return !IsEmpty(seen) && box.Overlaps(seen); }

Color Tint(const Shape& shape, const Color& color, float opacity) {
  // White leaves a shape's own colours as they are. Otherwise the alphas multiply: 0.5 at an
  // opacity of 0.5 gives 0.25.
  return shape.IsColored() ? Color{1, 1, 1, opacity} : color.WithAlpha(color.a * opacity);
}

bool IsLifted(const SceneObject& object) {
  return !state.lifted.empty() && state.veil && state.veil->IsActive() &&
         std::find(state.lifted.begin(), state.lifted.end(), &object) != state.lifted.end();
}

}  // namespace

void SceneRenderer::Install() {
  Stage::Outside().draw = Draw;
  Stage::Outside().show = Window::Swap;
}

void SceneRenderer::SetBackground(const Color& color) {
  state.background = color;
  Stage::RequestDrawing();
}

void SceneRenderer::Lift(SceneObject& veil, std::vector<Ref<SceneObject>> objects) {
  state.veil = &veil;
  state.lifted = std::move(objects);
  // Another order of drawing can't be patched, so this asks for a rebuild.
  Stage::Drawing().any = Stage::Drawing().structure = true;
}

void SceneRenderer::WalkLifted() {
  // Emptied for the time of the walk, so that IsLifted holds nobody back. If A and B are lifted
  // and B lies below A, B is drawn by the walk through A and passed over here, not drawn twice.
  // Clip 0 frees the objects from the clips of their parents.
  const std::vector<Ref<SceneObject>> lifted = std::exchange(state.lifted, {});
  const auto comesWithAnother = [&lifted](const SceneObject& object) {
    const SceneObject* above = object.Parent();
    while (above && std::find(lifted.begin(), lifted.end(), above) == lifted.end())
      above = above->Parent();
    return above != nullptr;
  };
  for (const auto& object : lifted)
    if (object && object->IsActive() && !comesWithAnother(*object)) Walk(*object, WholeCanvas(), 0);
  state.lifted = lifted;
}

bool SceneRenderer::Refresh(SceneObject& object, Graphic& graphic) {
  Shape& shape = graphic.shape_;
  float detail = shape.Detail();
  if (shape.IsSharp() || graphic.rebuild_) {
    // Letters are drawn for the size at which they are seen, but not anew in every frame of a zoom.
    const float scale = std::sqrt(std::abs(object.world_.Determinant()));
    // A detail of 2 stays for scales from about 1.67 to 2.4. It doesn't go below 1, so shrinking
    // further builds nothing anew.
    if (scale > detail * 1.2f || scale < detail / 1.2f) detail = std::max(scale, 1.f);
  }
  if (!graphic.rebuild_ && graphic.look_ == state.look && detail == shape.Detail()) return false;
  // Cleared before Build, so that a request made during it is kept.
  graphic.rebuild_ = false;
  graphic.look_ = state.look;
  shape.Clear();
  shape.SetDetail(detail);
  graphic.broken_ =
      !AskGuarded(graphic, "Build", false, [&] { return graphic.Build(shape), true; });
  // Drops what a failed Build may have left half done.
  if (graphic.broken_) shape.Clear();
  return true;
}

// Where it lies on the canvas; false when it can't be drawn.
bool SceneRenderer::FindBox(SceneObject& object, Graphic& graphic, Rect& box) {
  // A broken graphic isn't asked again until a rebuild is wanted or the look changes. Past this
  // line a broken one has one of these two, so Refresh will build it anew.
  if (graphic.broken_ && !graphic.rebuild_ && graphic.look_ == state.look) return false;
  graphic.broken_ = !AskGuarded(graphic, "Bounds", false, [&] {
    box = object.world_.Around(graphic.Bounds());
    return true;
  });
  if (!graphic.broken_) return true;
  // Marks the failure as dealt with, so that the check at the top holds next time.
  graphic.rebuild_ = false;
  graphic.look_ = state.look;
  return false;
}

// Adds an object and all below it, and returns what they cover on the canvas.
Rect SceneRenderer::Walk(SceneObject& object, const Rect& seen, int clip) {
  object.Settle();
  const Affine& place = object.world_;
  SceneObject::Reach& reach = object.reach_;
  // Holds for the early returns below: what was left out has no vertices to patch, so a later
  // change needs a rebuild.
  object.cut_ = true;
  if (reach.round == state.round && SameTurn(reach.at, place)) {
    // The remembered box moves with the object: from tx 100 to 160 it shifts by 60. If it still
    // lies out of sight, the subtree is passed over, but its box is returned for the parent.
    Rect box = reach.box;
    box.x += place.tx - reach.at.tx;
    box.y += place.ty - reach.at.ty;
    if (!IsSeen(box, seen)) return box;
  }
  // No round is 0, so the note is void until the end is reached.
  reach.round = 0;
  if (object.worldOpacity_ <= 0) return {};
  object.cut_ = false;

  Rect box;
  if (Graphic* graphic = object.graphic_;
      graphic && graphic->IsRunning() && FindBox(object, *graphic, box)) {
    if (IsSeen(box, seen)) {
      Refresh(object, *graphic);
      const Shape& shape = graphic->shape_;
      // With these two Patch finds the vertices again, as long as the list is the same.
      graphic->list_ = state.number;
      graphic->first_ =
          state.list.Add(shape, place, Tint(shape, graphic->color, object.worldOpacity_), clip);
    } else {
      object.cut_ = true;
    }
  }
  if (object.children_.empty()) return box;

  Rect inside = seen;
  Rect below;
  if (object.clips_) {
    Graphic* graphic = object.graphic_;
    const float radius = graphic ? AskGuarded(*graphic, "CornerRadius", 0.f,
                                              [graphic] { return graphic->CornerRadius(); })
                                 : 0;
    clip = state.list.AddClip(place, object.LocalRect(), radius, clip);
    inside = seen.CutTo(state.list.ClipAt(clip).bounds);
  }
  for (const auto& child : object.children_) {
    if (!child->active_ || IsLifted(*child)) continue;
    below = Join(below, Walk(*child, inside, clip));
    // One left out below is enough: moving the parent could bring it into sight.
    object.cut_ = object.cut_ || child->cut_;
    if (state.veil == child.get()) WalkLifted();
  }
  if (object.clips_) below = below.CutTo(place.Around(object.LocalRect()));
  // Covers children out of sight as well, so that the next walk can judge the whole subtree.
  reach = {Join(box, below), place, state.round};
  return reach.box;
}

void SceneRenderer::Rebuild() {
  state.list.Clear();
  state.seen = true;
  // Voids every place remembered in the old list.
  ++state.number;
  const Rect canvas = WholeCanvas();
  SceneObject& root = Stage::Root();
  root.Settle();
  for (const auto& layer : root.children_) {
    // Capture without tips stops at this vertex, so the tips and all layers after them are left
    // out.
    if (layer.get() == &Stage::Tips()) state.tips = state.list.Vertices().size();
    if (layer->active_) Walk(*layer, canvas, 0);
  }
}

// False when the list has to be built anew.
bool SceneRenderer::Patch(SceneObject& object) {
  // A clip's own place in the list isn't rewritten here, so an object that clips needs a rebuild.
  if (object.cut_ || object.clips_) return false;
  Graphic* graphic = object.graphic_;
  if (!graphic || !graphic->IsRunning() || (graphic->broken_ && !graphic->rebuild_)) return true;
  if (graphic->list_ != state.number) return false;
  const Shape& shape = graphic->shape_;
  const size_t count = shape.Vertices().size();
  // With 400 hidden, a piece of 4 vertices from 396 ends at 400 and stays unseen; one from 400
  // counts. The count is taken before Refresh, which may fill the shape anew.
  state.seen = state.seen || graphic->first_ + count > state.hidden;
  const bool built = Refresh(object, *graphic);
  const Color tint = Tint(shape, graphic->color, object.worldOpacity_);
  if (built) {
    // Another count would shift all vertices behind it.
    return shape.Vertices().size() == count &&
           state.list.Change(graphic->first_, shape, object.world_, tint);
  }
  state.list.Move(graphic->first_, shape, object.world_, tint);
  return true;
}

const DrawList& SceneRenderer::Update() {
  Stage::SettleLayouts();
  Stage::Changes& changes = Stage::Drawing();
  bool rebuild = changes.structure;
  // Stays the same for a mere change of scale or fonts, so the remembered boxes remain in use.
  if (rebuild) ++state.round;
  if (state.scale != Canvas::PixelsPerUnit() || state.fonts != FontLibrary::Version()) {
    state.scale = Canvas::PixelsPerUnit();
    state.fonts = FontLibrary::Version();
    // Makes Refresh build each shape anew when it is next reached.
    ++state.look;
    rebuild = true;
  }
  // What is touched from here on counts for the next frame.
  changes.any = changes.structure = false;
  state.moved.swap(changes.moved);
  for (SceneObject* object : state.moved) {
    // Done for all, even once a rebuild is certain, as the list of moved objects is emptied below.
    object->inMoved_ = false;
    if (rebuild || !object->active_) continue;
    object->Settle();
    rebuild = !Patch(*object);
  }
  state.moved.clear();
  if (rebuild) Rebuild();
  return state.list;
}

void SceneRenderer::Draw() {
  const DrawList& list = Update();
  Stage::Changes& changes = Stage::Drawing();
  // Nothing is drawn if all changes lie behind what fills the canvas and no drawing was asked for.
  changes.hidden = !std::exchange(state.seen, false) && !changes.asked;
  if (changes.hidden) return;
  changes.asked = false;
  // Patch measures the next changes against this number.
  state.hidden = list.Hidden(WholeCanvas(), list.Vertices().size());
  Renderer::Draw(list, state.background, state.hidden);
}

Picture SceneRenderer::Capture(const Rect& area, bool tips, float pixelsPerUnit) {
  Stage::SettleLayouts();  // they count as changes, too
  // Read after the layouts and before Update, which clears it.
  const bool any = Stage::Drawing().any;
  const DrawList& list = Update();
  if (any) Stage::RequestDrawing();  // the window still shows the old picture
  return Renderer::Capture(list, state.background, area,
                           pixelsPerUnit > 0 ? pixelsPerUnit : Canvas::PixelsPerUnit(),
                           tips ? Renderer::kAll : state.tips);
}

}  // namespace engine
