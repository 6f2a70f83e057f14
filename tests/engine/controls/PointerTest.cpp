/*
 * Checks how touches become events on scene objects: which object a place hits, who hears press,
 * release, click and drag, and in what order. The listening components append signs to one shared
 * string, and a check takes that string and leaves it empty, so an expectation covers what has
 * happened since the one before. Touches come through helpers such as Tap and Down, or straight
 * from Pointers, where the test must run Frames itself before anything is heard.
 */
#include "engine/draw/Image.h"
#include "engine/text/Text.h"
#include "tests/engine/StageTest.h"
#include "tests/engine/SystemFonts.h"

namespace engine {
namespace {

// Shared by the listeners of a test, so it also shows the order of events between different
// objects.
std::string heard;

// Writes down what its object hears: "a+" pressed, "a-" released, "a!" clicked, "a>" entered,
// "a<" left, "a(" "a~" "a)" dragged, "a*" pinched, "x" behind it when it was taken away.
class Ear : public Component {
  COMPONENT(Ear, Component)
 public:
  // A mask. Drags, pinches and the wheel have to be asked for: an object that takes a drag ends
  // the click of the one that was pressed.
  unsigned kinds = kPress | kRelease | kClick | kEnter | kExit;
  std::function<void(PointerEvent&)> then;

  unsigned Handles() const override { return kinds; }
  void OnPointer(PointerEvent& event) override {
    static const std::pair<PointerKind, char> kSigns[] = {
        {kPress, '+'},     {kRelease, '-'}, {kClick, '!'},   {kEnter, '>'}, {kExit, '<'},
        {kBeginDrag, '('}, {kDrag, '~'},    {kEndDrag, ')'}, {kWheel, 'w'}, {kPinch, '*'}};
    // A release of "a" that was called off is written "a-x ". The wheel has "w" as its sign.
    for (auto [kind, sign] : kSigns)
      if (event.kind == kind) heard += Name() + sign + (event.cancelled ? "x " : " ");
    // Comes after the sign is written, so the event is on record even if the handler throws or
    // destroys its object.
    if (then) then(event);
  }
};
EXPOSE(Ear)

class PointerTest : public StageTest {
 protected:
  void SetUp() override {
    StageTest::SetUp();
    // The string outlives a test; signs left over from the one before would spoil the first check.
    heard.clear();
  }
  static Ear* Listen(const char* name, Rect box, SceneObject* parent = &Stage::Pages()) {
    return Box(name, box, parent)->Add<Ear>();
  }
  static std::string Heard() { return std::exchange(heard, {}); }
};

TEST_F(PointerTest, APressHeldIsReleasedWhereItBegan) {
  Ear* a = Listen("a", {0, 0, 200, 200});
  Listen("b", {200, 0, 200, 200});
  Tap({100, 100});
  EXPECT_EQ(Heard(), "a> a+ a- a! a< ");
  Down({100, 100});
  EXPECT_EQ(Pointers::Fingers().at(0).pressed, &a->Host());
  // Over b the finger enters but does not press. The release still goes to a, and without a click,
  // since the finger is no longer over it.
  Move({300, 100});
  EXPECT_EQ(Heard(), "a> a+ a< b> ");
  Up({300, 100});
  EXPECT_EQ(Heard(), "a- b< ");
  // A lifted finger stays in the list with its mark for one more frame, then it is gone.
  EXPECT_TRUE(Pointers::Fingers().at(0).up);
  Frames();
  EXPECT_TRUE(Pointers::Fingers().empty());

  Down({100, 100});
  Pointers::Cancel(0);
  Frames();
  EXPECT_EQ(Heard(), "a> a+ a-x a< ");
  // A whole tap, and the next touch, within one frame.
  Pointers::Down(0, {100, 100});
  // Finger 0 comes down again before a frame has run, so both touches must be kept apart and
  // played in order.
  Pointers::Up(0, {100, 100});
  Pointers::Down(0, {300, 100});
  Frames(2);
  EXPECT_EQ(Heard(), "a> a+ a- a! a< b> b+ ");
  ASSERT_EQ(Pointers::Fingers().size(), 1u);
}

TEST_F(PointerTest, TheFrontObjectIsHitHoweverItIsTurned) {
  SceneObject* board = Box("board", {100, 100, 400, 400});
  Listen("low", {0, 0, 200, 200}, board);
  Listen("high", {0, 200, 200, 200}, board);
  const auto hit = [](Vec2 at) {
    const SceneObject* object = Pointers::Hit(at);
    return object ? object->Name() : "";
  };
  EXPECT_EQ(hit({150, 150}), "low");
  // The board turns about its middle at {300, 300}: y 150 and y 450 change places, so "high" now
  // lies where "low" was.
  board->SetAngles({180, 0, 0});  // upside down, seen from behind
  EXPECT_EQ(hit({150, 150}), "high");
  Tap({150, 450});
  EXPECT_EQ(Heard(), "low> low+ low- low! low< ");
  board->SetAngles({0, 180, 0});
  EXPECT_EQ(hit({150, 150}), "");
  EXPECT_EQ(hit({450, 150}), "low");
  board->SetAngles({0, 0, 90});
  EXPECT_EQ(hit({450, 150}), "low");
  // Seen edge-on the board has no area, and neither has it with a scale of 0 below; both must give
  // no hit.
  board->SetAngles({0, 90, 0});
  EXPECT_EQ(hit({300, 150}), "");
  board->SetAngles({});
  board->SetScale({1, 0});
  EXPECT_EQ(hit({150, 300}), "");
  board->SetScale(1);

  // Whatever may hide a place from the finger.
  Ear* cover = Listen("cover", {0, 0, 1080, 1920});
  SceneObject& over = cover->Host();
  EXPECT_EQ(hit({150, 150}), "cover");
  // Being invisible does not let touches through; that takes a touch mode of None.
  over.SetOpacity(0);
  EXPECT_EQ(hit({150, 150}), "cover");
  over.SetTouchMode(Touch::None);
  EXPECT_EQ(hit({150, 150}), "low");
  // So do all below it, but for a child that takes touches all the same.
  Ear* line = Listen("line", {0, 0, 1080, 1920}, Box("group", {0, 0, 1080, 1920}, &over));
  EXPECT_EQ(hit({150, 150}), "low");
  line->Host().SetTouchMode(Touch::Normal);
  EXPECT_EQ(hit({150, 150}), "line");
  // Stronger than the touch mode: it shuts out the whole branch, even the child that was set to
  // Normal.
  over.SetTakesTouches(false);
  EXPECT_EQ(hit({150, 150}), "low");
  over.SetActive(false);

  SceneObject* low = board->Child(0);
  EXPECT_EQ(hit({90, 150}), "");
  // The left edge is at 100, so a margin of 20 reaches down to 80 and takes in 90. Clipping by the
  // board, whose edge is also at 100, cuts it off again.
  low->SetTouchMargin(20);
  EXPECT_EQ(hit({90, 150}), "low");
  board->SetClips(true);
  EXPECT_EQ(hit({90, 150}), "");
}

TEST_F(PointerTest, AFingertipThatJustMissesASmallControlPressesIt) {
  Ear* card = Listen("card", {0, 0, 600, 400});
  Ear* like = Listen("like", {300, 200, 50, 50}, &card->Host());
  Listen("reply", {370, 200, 50, 50}, &card->Host());
  // Gives the name of whoever was entered first, which is the object that took the tap.
  const auto tapped = [](Vec2 at) {
    Tap(at);
    const std::string all = Heard();
    return all.substr(0, all.find('>'));
  };
  // The middle of "like" is at {325, 225}, so it reaches from 270 to 380 across and from 170 to
  // 280 upwards: 280 is within, 265 is not.
  EXPECT_EQ(tapped({280, 225}), "like");
  EXPECT_EQ(tapped({360, 270}), "like");  // 110 units wide and high in all
  EXPECT_EQ(tapped({265, 225}), "card");
  EXPECT_EQ(tapped({375, 225}), "reply");  // what is hit comes first
  // Both reach this far, but "reply" begins 4 units away and "like" ends 16 units away.
  EXPECT_EQ(tapped({366, 225}), "reply");  // then what is nearest
  // The allowance belongs to pressing; Hit itself stays exact.
  EXPECT_EQ(Pointers::Hit({280, 225}), &card->Host());

  // A wide button grows in height only, and not over others that take the tap.
  like->Host().SetSize({200, 50});
  Listen("alert", {0, 240, 600, 100});
  // At 200 wide it spans 225 to 425 and gets nothing added at the sides, so 215 falls to the card.
  // Its 50 of height still grow down to 170.
  EXPECT_EQ(tapped({325, 180}), "like");
  EXPECT_EQ(tapped({215, 225}), "card");
  EXPECT_EQ(tapped({325, 245}), "alert");
}

TEST_F(PointerTest, OnlyTheWordsOfATitleAreInTheWay) {
  UseSystemFonts();
  Listen("back", {0, 0, 100, 100});
  SceneObject* title = Box("title", {0, 0, 1000, 100});
  Text* text = title->Add<Text>();
  text->SetAlign(Text::Align::Center);
  text->SetText("设置");
  // The title lies in front and covers this place, but its centred words are far off.
  EXPECT_EQ(Pointers::Hit({50, 50})->Name(), "back");
  EXPECT_EQ(Pointers::Hit({500, 50}), title);
  title->Add<Ear>();  // a link is hit everywhere
  EXPECT_EQ(Pointers::Hit({50, 50}), title);

  const auto sprite = std::make_shared<Sprite>(std::make_shared<Texture>([] {
    Picture half(10, 10);
    // Only the left five columns are made opaque. On the moon, 100 wide, x 20 falls in column 2
    // and x 80 in column 8.
    for (int y = 0; y < 10; ++y)
      for (int x = 0; x < 5; ++x) half.At(x, y)[3] = 255;
    return half;
  }()));
  SceneObject* moon = Box("moon", {0, 500, 100, 100});
  moon->Add<Image>()->SetSprite(sprite);
  EXPECT_EQ(Pointers::Hit({80, 550}), moon);
  moon->SetTouchMode(Touch::Opaque);
  EXPECT_EQ(Pointers::Hit({80, 550}), nullptr);
  EXPECT_EQ(Pointers::Hit({20, 550}), moon);
}

TEST_F(PointerTest, ADragGoesToWhoWantsItAndEndsTheClick) {
  Ear* list = Listen("list", {0, 0, 400, 800});
  list->kinds = kBeginDrag | kDrag | kEndDrag;
  Ear* strip = Listen("strip", {0, 0, 400, 400}, &list->Host());
  strip->kinds = list->kinds;
  strip->then = [](PointerEvent& event) {
    const Vec2 way = event.position - event.pressPosition;
    // A refused drag is offered to the next one outwards. Moving by {0, 40} is refused and goes to
    // the list; {40, 0} is kept.
    if (event.kind == kBeginDrag) event.refused = std::abs(way.x) < std::abs(way.y);
  };
  Listen("row", {0, 0, 400, 100}, &strip->Host());
  Drag({50, 50}, {50, 60}, 1);
  Up({50, 60});
  EXPECT_EQ(Heard(), "row> row+ row- row! row< ");  // the finger only trembled
  Drag({50, 50}, {50, 90}, 2);
  Up({50, 90});
  // The row's release is cancelled when the list accepts, so no click follows. It is left only
  // when the finger goes up.
  EXPECT_EQ(Heard(), "row> row+ strip( list( row-x list~ list~ list) row< ");
  Drag({50, 50}, {90, 50}, 2);
  Up({90, 50});
  EXPECT_EQ(Heard(), "row> row+ strip( row-x strip~ strip~ strip) row< ");

  // What is dragged and clicked itself hears both.
  Ear* piece = Listen("piece", {500, 0, 100, 100});
  piece->kinds = kAllPointer;
  Drag({550, 50}, {590, 50}, 1);
  Up({590, 50});
  // The release is not cancelled here, and the click comes before the end of the drag.
  EXPECT_EQ(Heard(), "piece> piece+ piece( piece~ piece- piece! piece) piece< ");
}

TEST_F(PointerTest, HandlersMayDestroyWhatTheyBelongTo) {
  Ear* row = Listen("row", {0, 0, 100, 100});
  Ear* next = Listen("next", {0, 0, 100, 100}, &row->Host());
  next->then = [&](PointerEvent& event) {
    // Takes the listener along with its parent while its own event is being handled; no click or
    // exit may follow.
    if (event.kind == kRelease) row->Host().Destroy();
  };
  Tap({50, 50});
  EXPECT_EQ(Heard(), "next> next+ next- ");
  EXPECT_EQ(Pointers::Hit({50, 50}), nullptr);

  Ear* thrower = Listen("thrower", {0, 0, 100, 100});
  // An exception must not keep the later events of the tap from being delivered.
  thrower->then = [](PointerEvent&) { throw std::runtime_error("expected by the test"); };
  Tap({50, 50});
  EXPECT_EQ(Heard(), "thrower> thrower+ thrower- thrower! thrower< ");
  thrower->then = [&](PointerEvent& event) {
    // Once switched off, the component hears neither the release nor the exit of the touch that it
    // was pressed with.
    if (event.kind == kPress) thrower->SetActive(false);
  };
  Tap({50, 50});
  EXPECT_EQ(Heard(), "thrower> thrower+ ");
}

TEST_F(PointerTest, EachFingerIsHeardForItself) {
  Listen("a", {0, 0, 200, 200});
  Listen("b", {200, 0, 200, 200});
  Down({100, 100}, 0);
  Down({300, 100}, 7);
  EXPECT_EQ(Pointers::Fingers().size(), 2u);
  Up({100, 100}, 0);
  Up({300, 100}, 7);
  EXPECT_EQ(Heard(), "a> a+ b> b+ a- a! a< b- b! b< ");
  // A second finger on what the first one holds is heard, but gives no click of its own.
  Down({100, 100}, 0);
  Down({150, 100}, 1);
  Up({150, 100}, 1);
  Up({100, 100}, 0);
  EXPECT_EQ(Heard(), "a> a+ a> a+ a- a< a- a! a< ");
  // The same number clicks when it is alone, so it is being second that costs the click.
  Tap({100, 100}, 1);
  EXPECT_EQ(Heard(), "a> a+ a- a! a< ");

  Ear* photo = Listen("photo", {0, 500, 1000, 1000});
  photo->kinds = kPinch | kBeginDrag | kDrag | kEndDrag;
  Listen("spot", {0, 0, 200, 200}, &photo->Host());
  float size = 1;
  Vec2 middle;
  photo->then = [&](PointerEvent& event) {
    // Each event brings the change since the last one: from 200 to 400 apart is 2, from 400 to 600
    // is 1.5, together 3.
    size *= event.pinch;
    middle = event.position;
  };
  Down({100, 600}, 0);
  Down({300, 600}, 1);
  Move({500, 600}, 1);
  Move({700, 600}, 1);
  EXPECT_FLOAT_EQ(size, 3);
  EXPECT_EQ(middle, (Vec2{400, 600}));
  EXPECT_EQ(Heard(), "spot> spot+ spot-x spot< photo* photo* ");
  // With one finger gone the pinch is over, and the other can begin a drag without being lifted
  // first.
  Up({100, 600}, 0);
  Move({700, 650}, 1);  // the finger that is left goes on alone
  Up({700, 650}, 1);
  EXPECT_EQ(Heard(), "photo( photo~ photo) ");
}

TEST_F(PointerTest, TheBackKeyCountsForOneFrame) {
  // Seen in the first frame after the press and gone in the next, so one press is not answered
  // twice.
  Keys::PressBack();
  Frames();
  EXPECT_TRUE(Keys::Back());
  Frames();
  EXPECT_FALSE(Keys::Back());
}

}  // namespace
}  // namespace engine
