/*
 * Drives buttons, toggles and sliders with simulated fingers on a fresh stage and compares what
 * they show and report. A test builds its controls from plain boxes, sets their fields by name as
 * a template would, and then sends touches, which run a frame apiece. Looks that move over time
 * need further frames before they are read. The numbers expected are stage units, counted from the
 * lower left corner.
 */
#include "engine/controls/Button.h"
#include "engine/controls/OffLook.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Image.h"
#include "engine/motion/Tween.h"
#include "tests/engine/StageTest.h"

namespace engine {
namespace {

class ControlTest : public StageTest {
 protected:
  template <class T>
  static T* Make(const char* name, Rect box, SceneObject* parent = &Stage::Pages()) {
    return Box(name, box, parent)->Add<T>();
  }
  // A field as a template or a script sets it.
  static void Set(Component& component, const char* field, const Value& value) {
    // A failed assertion leaves this helper but not the test that called it.
    const Member* member = component.Type().Find(field);
    ASSERT_NE(member, nullptr) << field;
    // A member's place is relative to the type that lists it, which may be a base. So the bases
    // are searched for the list that holds this very member, and the component is cast to that
    // type before the value is written.
    for (const TypeInfo* type = &component.Type(); type; type = type->base)
      for (const Member* m = type->members; m->name; ++m)
        if (m == member) member->kind->set(member->at(type->cast(&component)), value);
    // Fields are written behind the component's back, so it has to be told before it can act on
    // them.
    component.Changed();
  }
};

TEST_F(ControlTest, ASwitchedOffButtonCanBeRead) {
  const Color ink{0.3f, 0.3f, 0.5f, 1};
  Image* ground = Make<Image>("ground", {0, 0, 200, 100});
  Image* sign = Make<Image>("sign", {0, 0, 20, 20}, &ground->Host());
  sign->SetColor(ink);
  ground->SetPicture(Picture(4, 4));
  Button* button = ground->Host().Add<Button>();
  OffLook* look = ground->Host().Add<OffLook>();
  Set(*look, "offColor", Value("#E6E6E6"));
  Set(*look, "offLabel", Value("#000000"));
  // Switching off twice must not store the off look as the normal one, or the ink would be lost.
  // The second round shows that switching on leaves nothing behind that spoils the next change.
  for (int i = 0; i < 2; ++i) {
    button->SetInteractable(false);
    button->SetInteractable(false);
    EXPECT_FALSE(ground->GetSprite());
    EXPECT_EQ(sign->GetColor(), Color(0, 0, 0, 1));
    button->SetInteractable(true);
    EXPECT_TRUE(ground->GetSprite());
    EXPECT_EQ(sign->GetColor(), ink);
  }
}

TEST_F(ControlTest, AButtonShrinksUnderTheFingerOnly) {
  Button* button = Make<Button>("button", {100, 100, 200, 100});
  const auto width = [](const SceneObject& object) { return object.WorldRect().width; };
  button->Host().SetScale(2);
  int clicks = 0;
  button->onClick.Add(button, [&] { ++clicks; });
  Down({200, 150});
  Frames(5);
  // The box of 200 at scale 2 is 400 wide, and a press takes it to 95%: 380.
  EXPECT_FLOAT_EQ(width(button->Host()), 380);
  SceneObject* ghost = button->Host().Clone(&Stage::Tips());
  // A copy made during the press has the full size, as no finger holds it.
  EXPECT_EQ(width(*ghost), 400);
  ghost->Destroy();
  Move({900, 900});
  Frames(5);
  EXPECT_EQ(width(button->Host()), 400);
  Move({200, 150});
  Frames(5);
  EXPECT_FLOAT_EQ(width(button->Host()), 380);
  Up({200, 150});
  Frames(5);
  EXPECT_EQ(width(button->Host()), 400);
  EXPECT_EQ(clicks, 1);

  // Pressed at its edge, it shrinks away from the finger, which clicks nevertheless.
  Down({2, 150});
  // At rest the button spans x 0 to 400. Shrunk to 380 it begins at 10, so a finger at 3 is
  // outside what is drawn but still inside the resting box.
  Frames(5);
  Move({3, 150});
  Up({3, 150});
  EXPECT_EQ(clicks, 2);
  Frames(5);
  // What covers it meanwhile keeps the click.
  Down({200, 150});
  Make<Button>("cover", {0, 0, 1080, 1920});
  Up({200, 150});
  EXPECT_EQ(clicks, 2);
  Stage::Pages().Find("cover")->Destroy();
  Frames(10);

  // Hidden by its own press, it comes back in its full size.
  Down({200, 150});
  Frames(5);
  button->SetActive(false);
  button->SetActive(true);
  // No frame has passed since the press, so the size must be restored by the switching itself and
  // not by a movement.
  EXPECT_EQ(width(button->Host()), 400);
  Up({200, 150});
}

TEST_F(ControlTest, TouchesAndSwitchesLeaveMovementsAlone) {
  Button* answer = Make<Button>("answer", {100, 100, 200, 100});
  SceneObject& object = answer->Host();
  int clicks = 0, ready = 0;
  answer->onClick.Add(answer, [&] { ++clicks; });
  Tween::Scale(object, 1, 0.3f).From(0.2f).Then(Bind(answer, [&] { ++ready; }));
  Tween::Opacity(object, 1, 0.3f).From(0).Then(Bind(answer, [&] { ++ready; }));
  // The movements take 15 frames of 0.02 s, so the tap and the switching below fall in their
  // midst.
  Frames(3);
  Tap({200, 150});
  answer->SetInteractable(false);
  Frames(3);
  Down({200, 150});
  answer->SetInteractable(true);
  Frames(20);
  Up({200, 150});
  Frames(10);
  // The second press began while the button was off, but it was on again when the finger left, so
  // that one counts too.
  EXPECT_EQ(clicks, 2);
  // Both movements reached their end once, although presses and switches changed the same object's
  // look meanwhile.
  EXPECT_EQ(ready, 2);
  EXPECT_EQ(object.WorldRect(), (Rect{100, 100, 200, 100}));
  EXPECT_EQ(object.WorldOpacity(), 1);

  // Lifted out of its row while it is pressed, it is as large as before once it is let go.
  Down({200, 150});
  Frames(5);
  object.SetParent(&Stage::Tips(), true);
  Up({200, 150});
  Frames(10);
  EXPECT_FLOAT_EQ(object.Scale().x, 1);
}

TEST_F(ControlTest, AButtonThatIsOffKeepsTouchesFromWhatIsBehind) {
  Button* row = Make<Button>("row", {0, 0, 400, 100});
  Button* button = Make<Button>("button", {0, 0, 100, 100}, &row->Host());
  int clicks = 0;
  row->onClick.Add(row, [&] { ++clicks; });
  button->onClick.Add(button, [&] { clicks += 10; });
  button->Host().SetOpacity(0.5f);
  button->SetInteractable(false);
  EXPECT_LT(button->Host().WorldOpacity(), 0.25f);
  const SceneObject* copy = row->Host().Clone(nullptr);
  // The copy takes over the dimmed look as it is; dimming it once more would make it paler than
  // its model.
  EXPECT_EQ(copy->Child(0)->WorldOpacity(), button->Host().WorldOpacity());
  // A copy without a parent belongs to the test, which has to delete it.
  delete copy;
  Tap(button->Host());
  // Neither 10 nor 1 was added: the button ignores the tap and the row behind does not get it.
  EXPECT_EQ(clicks, 0);
  button->SetInteractable(true);
  EXPECT_EQ(button->Host().WorldOpacity(), 0.5f);
  Tap(button->Host());
  EXPECT_EQ(clicks, 10);
}

TEST_F(ControlTest, OneToggleOfAGroupIsOn) {
  ToggleGroup* group = Make<ToggleGroup>("group", {0, 0, 300, 100});
  std::vector<Toggle*> tabs;
  std::string heard;
  for (int i = 0; i < 3; ++i) {
    tabs.push_back(Make<Toggle>("tab", {100.f * i, 0, 100, 100}, &group->Host()));
    tabs[i]->onChanged.Add(group, [&, i](bool on) {
      heard += std::to_string(i) + (on ? "+" : "-");
      // The group already has its new toggle when the old one reports that it is off, so listeners
      // find a current one in both calls.
      EXPECT_NE(group->Current(), nullptr);
    });
  }
  Frames();
  // Nobody chose a toggle, so the group has switched on its first.
  EXPECT_EQ(group->Current(), tabs[0]);
  Tap(tabs[2]->Host());
  Tap(tabs[2]->Host());
  tabs[2]->SetOn(false);
  EXPECT_EQ(group->Current(), tabs[2]);
  // The first frame gives "0+" and the first tap "0-2+". The second tap and SetOn(false) add
  // nothing, because the group must keep one on.
  EXPECT_EQ(heard, "0+0-2+");
  tabs[2]->Host().Destroy();
  EXPECT_EQ(group->Current(), nullptr);
  // With false as the second argument the change is silent, so the text stays as it was.
  tabs[1]->SetOn(true, false);
  EXPECT_EQ(heard, "0+0-2+");

  // The listener expects a current toggle, which no longer holds once the group may be empty.
  tabs[1]->onChanged.Clear();
  Set(*group, "allowNone", true);
  Tap(tabs[1]->Host());
  // Even where none is allowed, a tap does not switch the current toggle off; SetOn does.
  EXPECT_EQ(group->Current(), tabs[1]);
  tabs[1]->SetOn(false);
  EXPECT_EQ(group->Current(), nullptr);
}

TEST_F(ControlTest, TheKnobOfASwitchChangesSides) {
  Toggle* toggle = Make<Toggle>("toggle", {100, 100, 112, 66});
  SceneObject* mark = Box("mark", {0, 0, 112, 66}, &toggle->Host());
  SceneObject* knob = Box("knob", {7, 7, 52, 52}, &toggle->Host());
  Set(*toggle, "mark", mark->Add<Image>());
  Set(*toggle, "knob", knob->Add<Image>());
  EXPECT_EQ(mark->Opacity(), 0);
  Tap(toggle->Host());
  Frames(3);
  EXPECT_GT(knob->WorldRect().x, 110);  // on its way
  Frames(10);
  // The knob keeps its margin of 7 on the other side: 112 - 7 - 52 = 53 within the toggle, so 153
  // on the stage.
  EXPECT_EQ(knob->WorldRect(), (Rect{153, 107, 52, 52}));
  EXPECT_EQ(mark->Opacity(), 1);
  // A copy that is on knows the way back.
  auto* copy = toggle->Host().Clone(&Stage::Pages())->Get<Toggle>();
  copy->SetOn(false);
  Frames(10);
  EXPECT_EQ(copy->Find("knob")->WorldRect(), (Rect{107, 107, 52, 52}));
}

TEST_F(ControlTest, ASliderFollowsTheFingerAndItsTrack) {
  Slider* slider = Make<Slider>("slider", {100, 100, 440, 20});
  SceneObject* fill = Box("fill", {0, 0, 10, 20}, &slider->Host());
  SceneObject* handle = Box("handle", {0, -10, 40, 40}, &slider->Host());
  Set(*slider, "fill", fill);
  Set(*slider, "handle", handle);
  Set(*slider, "high", 100);
  Set(*slider, "whole", true);
  const auto knob = [&] { return handle->WorldRect().Center(); };
  // The knob stays inside the track: its centre travels from 120 to 520, which is 440 less its own
  // breadth of 40.
  EXPECT_EQ(knob(), (Vec2{120, 110}));
  int done = 0;
  slider->onDone.Add(slider, [&] { ++done; });
  Tap({320, 105});
  // (320 - 120) / 400 is one half, so 50 of 100. The fill ends at the knob's centre, 220 from the
  // left.
  EXPECT_EQ(slider->Value(), 50);
  EXPECT_EQ(knob(), (Vec2{320, 110}));
  EXPECT_EQ(fill->WorldRect(), (Rect{100, 100, 220, 20}));
  // Taken at its edge, the knob does not jump.
  Drag({335, 110}, {375, 110});
  // The finger takes the knob 15 right of its centre and keeps that distance: 375 - 15 = 360, and
  // (360 - 120) / 400 gives 60.
  EXPECT_EQ(slider->Value(), 60);
  Move({5000, 110});
  EXPECT_EQ(slider->Value(), 100);
  Up({5000, 110});
  // The tap and the drag report once apiece, when the finger is lifted, and not for the values in
  // between.
  EXPECT_EQ(done, 2);
  slider->Host().SetWidth(240);
  // The value stays at 100, so the knob moves with the track's new end at 100 + 240.
  EXPECT_EQ(handle->WorldRect().Right(), 340);
  EXPECT_EQ(slider->Host().Clone(&Stage::Pages())->Get<Slider>()->Value(), 100);
}

TEST_F(ControlTest, ASliderInAListLeavesScrollingToTheList) {
  ScrollView* list = Make<ScrollView>("list", {0, 0, 600, 600});
  // The content begins 600 below the list's lower edge, so the slider at height 700 within it
  // shows at 100 to 140.
  list->content = Box("content", {0, -600, 600, 1200}, &list->Host());
  Slider* slider = Make<Slider>("slider", {100, 700, 400, 40}, list->content.Get());
  // Straight up is the list's direction, so the list takes the finger and the slider keeps its
  // value.
  Drag({200, 120}, {200, 220});
  EXPECT_EQ(slider->Value(), 0);
  EXPECT_TRUE(list->IsDragged());
  Up({200, 220});
  // Back at the top, the slider lies where the next drag starts.
  list->SetPosition({0, 1});
  Drag({200, 120}, {300, 150});
  // Mostly sideways, the drag belongs to the slider. Without a handle the whole track counts: (300
  // - 100) / 400 = 0.5.
  EXPECT_FLOAT_EQ(slider->Value(), 0.5f);
  EXPECT_FALSE(list->IsDragged());
  Up({300, 150});
  Tap({400, 120});
  EXPECT_FLOAT_EQ(slider->Value(), 0.75f);
}

}  // namespace
}  // namespace engine
