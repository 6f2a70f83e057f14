
/*
 * Checks the scene's basic promises: the order of hooks, the life of references and routines,
 * places, copies, access by name, and listeners. Probe is the component used in most tests; its
 * hooks and routines write short notes to the shared list heard, and a test compares that list
 * with the order it expects. Tests clear the list between steps, so each comparison covers what
 * happened since. Objects are made below Stage::Pages by default, and Frames moves time on where a
 * hook or routine needs it.
 */
#include "engine/controls/LayoutGroup.h"
#include "engine/text/Text.h"
#include "tests/engine/StageTest.h"

namespace engine {
namespace {

std::vector<std::string> heard;

class Probe : public Component {
  COMPONENT(Probe, Component)
 public:
  Ref<Probe> friendProbe;
  std::vector<Ref<SceneObject>> others;
  float speed = 0;
  std::string title;
  Touch mode = Touch::Normal;
  Action action;
  // Lets a test put its own code into the frame hook, even code that destroys this component.
  std::function<void()> onFrame;

  void Say(const char* what) { heard.push_back(Name() + " " + what); }
  void OnWake() override { Say("wake"); }
  void OnEnable() override { Say("enable"); }
  void OnStart() override { Say("start"); }
  void OnDisable() override { Say("disable"); }
  void OnDestroy() override { Say("destroy"); }
  void OnFrame() override {
    if (onFrame) onFrame();
  }
  int Add(int a, int b) { return a + b; }

  // Writes its first note as soon as it is started, the second a frame later and the third after a
  // further wait. The notes show how far it came before it was ended.
  Routine Count(std::string name) {
    heard.push_back(name + " 0");
    co_await NextFrame();
    heard.push_back(name + " 1");
    co_await Seconds(0.05);
    heard.push_back(name + " 2");
  }
  Routine Outer() {
    // Awaiting a routine gives true if it ran to its end and false if it was ended early.
    const bool whole = co_await Count("inner");
    heard.push_back(whole ? "outer whole" : "outer cut");
  }
  Routine AwaitOther(Ref<Probe> other) {
    // The inner routine belongs to the other probe although this one waits for it, so it ends when
    // the other is destroyed.
    const bool whole = co_await other->Count("other");
    heard.push_back(whole ? "whole" : "cut");
  }
  Routine Await(Routine one) { Say(co_await one ? "goes on" : "is cut"); }
  Routine HidesItself() {
    const std::string last = "was here";
    co_await Until([&] {
      // Switching off the owner ends this routine while its condition is still running. The local
      // string must live until the condition returns, and the last line of the routine is not
      // reached.
      SetActive(false);
      Say(last.c_str());
      return true;
    });
    Say("is still there");
  }
  Routine EndsFrame() {
    co_await EndOfFrame();
    heard.push_back("end of frame");
  }
};
// Members named here are the ones the test further down reads and sets through TypeInfo.
EXPOSE(Probe, friendProbe, others, speed, title, mode, action, Add)

class SceneTest : public StageTest {
 protected:
  void SetUp() override {
    StageTest::SetUp();
    heard.clear();
  }
  static Probe* Make(const char* name, SceneObject* parent = &Stage::Pages()) {
    return SceneObject::Create(name, parent)->Add<Probe>();
  }
};

using Heard = std::vector<std::string>;

TEST_F(SceneTest, HooksRunOnceInOrder) {
  Probe* a = Make("a");
  Make("b", &a->Host());
  Frames(2);
  // Wake and enable come at once when a component is added; start waits for a frame and is not
  // repeated in the second one.
  EXPECT_EQ(heard, (Heard{"a wake", "a enable", "b wake", "b enable", "a start", "b start"}));
  heard.clear();
  a->SetActive(false);
  a->SetActive(true);
  a->Host().Destroy();
  // Parents hear each hook before their children, and all are disabled before the first is
  // destroyed. Switching back on brings no second wake.
  EXPECT_EQ(heard, (Heard{"a disable", "b disable", "a enable", "b enable", "a disable",
                          "b disable", "a destroy", "b destroy"}));
  heard.clear();
  SceneObject* hidden = SceneObject::Create("hidden");
  hidden->SetActive(false);
  hidden->Add<Probe>();
  hidden->SetParent(&Stage::Pages());
  Frames(1);
  // A component added to an inactive object hears nothing, even after a frame. Its wake is kept
  // for the first time it becomes active.
  EXPECT_EQ(heard, Heard{});
  hidden->SetActive(true);
  EXPECT_EQ(heard, (Heard{"hidden wake", "hidden enable"}));
}

TEST_F(SceneTest, AHandlerMayDestroyItsOwnParent) {
  Probe* parent = Make("parent");
  const Ref<Probe> child = Make("child", &parent->Host());
  const Ref<Probe> next = Make("next");
  int after = 0;
  // The plain pointer is kept because the Ref turns empty as soon as the parent is destroyed.
  child->onFrame = [&, self = child.Get()] {
    parent->Host().Destroy();
    EXPECT_FALSE(child);
    EXPECT_EQ(Stage::Pages().Find("parent"), nullptr);
    EXPECT_EQ(self->Name(), "child");  // the memory is there until the frame ends
    throw std::runtime_error("expected by the test");
  };
  next->onFrame = [&] { ++after; };
  Frames(2);
  // The exception ends only the child's hook; the next probe still gets both of its frames.
  EXPECT_EQ(after, 2);
  EXPECT_THROW(child->Name(), EmptyRef);
}

TEST_F(SceneTest, WhatIsMissingIsNamed) {
  // Runs the code and gives back the message of what it throws, so that the wording can be
  // compared.
  const auto fault = [](auto use) -> std::string {
    try {
      use();
    } catch (const std::exception& thrown) {
      return thrown.what();
    }
    return "nothing";
  };
  SceneObject& list = Make("list")->Host();
  const Ref<Probe> row = SceneObject::Create("row", &list)->Add<Probe>();
  const Optional<Probe> unset;
  EXPECT_EQ(&list.Need<Probe>("row"), row.Get());
  EXPECT_EQ(fault([&] { list.Need<Text>("row"); }), "Pages/list/row has no Text");
  EXPECT_EQ(fault([&] { row->Need<Text>("label"); }), "there is no 'label' below Pages/list/row");
  EXPECT_EQ(fault([&] { unset->Name(); }), "a Ref<Probe> was never set (is its field in EXPOSE?)");
  list.Destroy();
  // A reference whose target was destroyed has another message than one that was never set.
  EXPECT_EQ(fault([&] { row->Name(); }), "the Probe is gone");
}

TEST_F(SceneTest, RoutinesEndWithTheirObjectOrTheirHost) {
  Probe* host = Make("host");
  Probe* member = Make("member");
  Probe* watcher = Make("watcher");
  Frames(1);
  heard.clear();
  // Started by one component but made by another, so either of them can end it.
  Routine foreign = host->Start(member->Count("foreign"));
  (void)watcher->Start(watcher->AwaitOther(member));
  (void)watcher->Start(watcher->Outer());
  (void)watcher->Start(watcher->EndsFrame());
  Frames(1);
  // The notes with 0 were written by Start itself. The frame brings those with 1, and the end of
  // the frame comes after them all.
  EXPECT_EQ(heard, (Heard{"foreign 0", "other 0", "inner 0", "foreign 1", "other 1", "inner 1",
                          "end of frame"}));
  heard.clear();
  member->Host().Destroy();
  Frames(10);
  // Without the member there is no "foreign 2" or "other 2". The watcher's own routine goes on and
  // learns that the one it waited for was cut.
  EXPECT_EQ(heard, (Heard{"member disable", "member destroy", "cut", "inner 2", "outer whole"}));
  EXPECT_FALSE(foreign.IsRunning());

  heard.clear();
  Routine hidden = host->Start(host->Count("hidden"));
  host->SetActive(false);
  // Started on an inactive host, it does not even take its first step, and switching the host on
  // again revives neither routine.
  Routine never = host->Start(host->Count("never"));
  host->SetActive(true);
  Frames(10);
  EXPECT_EQ(heard, (Heard{"hidden 0", "host disable", "host enable"}));
  EXPECT_FALSE(hidden.IsRunning() || never.IsRunning());
}

TEST_F(SceneTest, RoutinesMayShareAWaitAndEndInsideOne) {
  Probe* a = Make("a");
  Probe* b = Make("b");
  Frames(1);
  const Routine one = a->Start(a->Count("one"));
  for (Probe* waiter : {a, b}) (void)waiter->Start(waiter->Await(one));
  (void)a->Await(one);  // never started: its memory goes with it
  Frames(10);
  // Drops the hooks' notes and the counting, to leave what the two waiters said.
  heard.erase(heard.begin(), heard.end() - 2);
  EXPECT_EQ(heard, (Heard{"a goes on", "b goes on"}));
  heard.clear();
  Routine hidden = a->Start(a->HidesItself());
  Frames(2);
  EXPECT_EQ(heard, (Heard{"a disable", "a was here"}));
  EXPECT_FALSE(hidden.IsRunning());
}

TEST_F(SceneTest, PlacesAreRightWhenTheyAreRead) {
  SceneObject* a = SceneObject::Create("a", &Stage::Pages());
  a->SetSize({400, 200});
  a->SetOffset({100, 0});
  SceneObject* b = SceneObject::Create("b", a);
  b->Pin(10, 20, 30, NAN);
  b->SetHeight(50);
  EXPECT_EQ(b->Size(), (Vec2{370, 50}));
  // The first object has its centre at 640, 960, so its left side is at 440 and its top at 1060.
  // The pins put b 10 from the left and 30 below the top; 400 - 10 - 20 leaves it 370 wide. NAN
  // leaves the bottom free, so the height of 50 counts.
  EXPECT_EQ(b->WorldRect(), (Rect{450, 960 + 100 - 30 - 50, 370, 50}));
  a->SetWidth(600);
  EXPECT_EQ(b->Size(), (Vec2{570, 50}));

  // Kept on the screen while the parent changes, then turned with the new one.
  SceneObject* turned = SceneObject::Create("turned", &Stage::Pages());
  turned->SetAngles({180, 0, 0});
  const Vec2 before = b->WorldPosition();
  b->SetParent(turned, true);
  EXPECT_NEAR(Distance(b->WorldPosition(), before), 0, 0.01f);
  // Turning the parent back mirrors b about the middle of the screen at 960, which takes y to 1920
  // - y.
  turned->SetAngles({0, 0, 0});
  EXPECT_NEAR(b->WorldPosition().y, 1920 - before.y, 0.01f);

  // A piece that fills its cell is lifted out of it, and put back, in its own size.
  SceneObject* cell = Box("cell", {100, 100, 80, 60});
  SceneObject* piece = SceneObject::Create("piece", cell);
  piece->Fill();
  for (SceneObject* parent : {&Stage::Tips(), cell}) {
    piece->SetParent(parent, true);
    EXPECT_EQ(piece->WorldRect(), (Rect{100, 100, 80, 60}));
  }
  // The piece still fills its cell after the trip: it follows the new width and has not been left
  // with a fixed 80.
  cell->SetWidth(200);
  EXPECT_EQ(piece->Width(), 200);

  // A pinned side stays when the size follows the content; without one the pivot does.
  SceneObject* text = SceneObject::Create("text", &Stage::Pages());
  text->Pin(56, NAN, 40, NAN);
  text->SetSize({300, 80});
  EXPECT_EQ(text->WorldRect(), (Rect{56, 1920 - 40 - 80, 300, 80}));
  text->Pin(NAN, NAN, 40, NAN);
  text->SetPivot({0, 0});
  const Rect box = text->WorldRect();
  text->SetSize({500, 100});
  // The pivot at 0 keeps the left side in place. The pinned top outweighs it in height, so the box
  // grows downward.
  EXPECT_EQ(text->WorldRect(), (Rect{box.x, box.Top() - 100, 500, 100}));

  // Also when a layout still has to place it.
  SceneObject* row = SceneObject::Create("row", &Stage::Pages());
  row->Add<LayoutGroup>()->direction = LayoutGroup::Direction::Row;
  SceneObject* placed = SceneObject::Create("placed", row);
  placed->SetPosition({7, 8});
  EXPECT_EQ(placed->Position(), (Vec2{7, 8}));
}

TEST_F(SceneTest, CopiesPointIntoThemselves) {
  Probe* a = Make("a");
  Probe* inner = Make("inner", &a->Host());
  Probe* outside = Make("outside");
  a->friendProbe = inner;
  a->others = {&inner->Host(), &outside->Host()};
  a->speed = 3;
  Probe* copy = a->Host().Clone(&Stage::Pages())->Get<Probe>();
  ASSERT_TRUE(copy->friendProbe);
  // A reference to something inside the copied branch now leads to its copy, while one that leads
  // outside still names the same object.
  EXPECT_EQ(copy->friendProbe.Get(), copy->Host().Find("inner")->Get<Probe>());
  EXPECT_EQ(copy->others[1].Get(), &outside->Host());
  EXPECT_EQ(copy->speed, 3);
}

TEST_F(SceneTest, FieldsAndMethodsAreReachedByName) {
  const TypeInfo* type = TypeInfo::ByName("Probe");
  ASSERT_TRUE(type);
  Probe* probe = Make("probe");
  const auto set = [&](const char* name, const Value& value) {
    const Member* member = type->Find(name);
    // The member finds its field in the given object, and its kind converts the value: "2.5"
    // becomes a number and "Opaque" an enum value.
    member->kind->set(member->at(probe), value);
  };
  set("speed", "2.5");
  set("mode", "Opaque");
  set("title", "hello");
  EXPECT_EQ(probe->speed, 2.5f);
  EXPECT_EQ(probe->mode, Touch::Opaque);
  EXPECT_EQ(probe->title, "hello");
  EXPECT_THROW(set("speed", "fast"), BadValue);
  // The object given here has no Probe to refer to.
  EXPECT_THROW(set("friendProbe", &Stage::Pages()), BadValue);
  set("others", std::vector{&probe->Host()});
  EXPECT_THROW(set("others", std::vector{1, 2}), BadValue);
  // The refused list has left the earlier one as it was.
  EXPECT_EQ(probe->others.size(), 1u);
  const Value arguments[] = {2, "3"};
  // Arguments are converted like fields, so 2 and "3" add up to 5. Too few of them throw.
  EXPECT_EQ(type->Find("Add")->call(probe, arguments).AsInteger(), 5);
  EXPECT_THROW(type->Find("Add")->call(probe, {}), BadValue);
}

TEST_F(SceneTest, CallbacksAndListenersGoWithTheirOwner) {
  Probe* owner = Make("owner");
  Probe* other = Make("other");
  Event<int> event;
  int sum = 0;
  event.Add(owner, [&](int n) { sum += n; });
  event.Add(other, [&](int n) {
    sum += 10 * n;
    // The first event adds 1 and 10 and destroys the owner, the second adds just 10, which makes
    // 21. The late action is bound to the owner too, so it no longer runs and the sum does not
    // become -1.
    owner->Host().Destroy();
  });
  const Action late = Bind(owner, [&] { sum = -1; });
  event(1);
  event(1);
  late();
  EXPECT_EQ(sum, 21);
}

}  // namespace
}  // namespace engine
