/*
 * Checks how lists turn records into rows and how a paged list asks for more of them. A row
 * belongs to the id of its record, so a record that comes again changes its row instead of adding
 * one. FriendPanl plays the server: it notes each page asked for and keeps the reply, while the
 * test delivers the page through Come, refuses the reply, ends it or lets time run out. Pull and
 * Turn are the two ways to ask for the next page.
 */
#include "tests/ui/UiTest.h"
#include "ui/PagedList.h"
#include "ui/ScrollRectPaged.h"
#include "ui/WaitingPage.h"

namespace {

struct Friend {
  int id = 0;
  std::string name;
};

class FriendRow : public Component {
  COMPONENT(FriendRow, Component)
 public:
  Ref<Text> nameTxt;
  void Show(const Friend& shown) { nameTxt->SetText(shown.name); }
};
EXPOSE(FriendRow, nameTxt)

// Asks for pages.
class FriendPanl : public Component {
  COMPONENT(FriendPanl, Component)
 public:
  std::vector<int> asked;
  Pending reply;
  Pending Ask(int page) {
    asked.push_back(page);
    // Only the newest reply is kept, so Refuse and End in the tests act on the last question
    // asked.
    return reply = Pending(this);
  }
};
EXPOSE(FriendPanl)

class ListTest : public UiTest {
 protected:
  void SetUp() override {
    UiTest::SetUp();
    // The row and the empty text are patterns at first: neither is seen until Show has told the
    // list what there is. Rows take the place of the row between title and foot.
    SceneObject* made = Template::CreateFrom(R"(
      <Group size="900 1000" layout="column"><With><RowList/></With>
        <Text name="title" text="Friends"/>
        <FriendRow name="row" size="900 100"><Text name="nameTxt"/></FriendRow>
        <Text name="empty" text="Nobody yet"/>
        <Text name="foot" text="Find more"/>
      </Group>)",
                                             "friends", &Stage::Pages());
    list = made->Get<RowList>();
  }
  // What people read, from top to bottom.
  std::string Seen() const {
    std::string seen;
    for (SceneObject* child : list->Host().Children())
      if (child->ActiveSelf()) seen += child->GetBelow<Text>()->GetText() + " ";
    return seen;
  }
  void Show(const std::vector<Friend>& friends) {
    list->Show(friends, &Friend::id, &FriendRow::Show);
  }

  RowList* list = nullptr;
};

TEST_F(ListTest, RowsFollowTheirRecords) {
  EXPECT_EQ(Seen(), "Friends Find more ") << "not known yet";
  Show({});
  EXPECT_EQ(Seen(), "Friends Nobody yet Find more ");
  Show({{1, "Ann"}, {2, "Bo"}, {3, "Cy"}});
  EXPECT_EQ(Seen(), "Friends Ann Bo Cy Find more ");

  const Ref<SceneObject> ann = list->Find("1"), bo = list->Find("2"), cy = list->Find("3");
  // Record 3 comes twice but gets one row, at its first place. Rows 3 and 1 keep their objects
  // under new order and text, and row 2 is destroyed, which empties bo.
  Show({{3, "Cyd"}, {4, "Di"}, {1, "Ann"}, {3, "Cyd"}});
  EXPECT_EQ(Seen(), "Friends Cyd Di Ann Find more ");
  EXPECT_EQ(list->Find("3"), cy.Get());
  EXPECT_EQ(list->Find("1"), ann.Get());
  EXPECT_FALSE(bo);

  // More of them, one of which had come already.
  const auto fill = [](FriendRow& row, const Friend& shown) { row.Show(shown); };
  list->Add(std::vector<Friend>{{1, "Anna"}, {5, "Ed"}, {6, "Flo"}}, &Friend::id, fill);
  EXPECT_EQ(Seen(), "Friends Cyd Di Anna Ed Flo Find more ");
  // With true each record goes to the very top in its turn, so 7 and then 8 end up as Hu, Gil.
  list->Add(std::vector<Friend>{{7, "Gil"}, {8, "Hu"}}, &Friend::id, fill, true);
  EXPECT_EQ(Seen(), "Friends Hu Gil Cyd Di Anna Ed Flo Find more ");
  list->PutFirst(Friend{5, "Ed"}, &Friend::id, fill);
  list->PutLast(Friend{9, "Ida"}, &Friend::id, fill);
  list->Remove("4");
  EXPECT_EQ(Seen(), "Friends Ed Hu Gil Cyd Anna Flo Ida Find more ");
  EXPECT_EQ(list->Rows().size(), 7u);
  // Clear means known to be empty, so the empty text shows, unlike before the first Show.
  list->Clear();
  EXPECT_EQ(Seen(), "Friends Nobody yet Find more ");
}

class PagedListTest : public ListTest {
 protected:
  // Upwards, the content hangs at the bottom, the mark stands above the rows and the threshold is
  // positive; downwards, all three are the other way round. The frame before Start lets the layout
  // settle, and Start asks for page 1 at once.
  void Make(bool isUpwards) {
    SceneObject* made = Template::CreateFrom(
        std::string("<FriendPanl size='900 1000'><ScrollRectPaged name='list' clip='true'"
                    " refreshThreshold='") +
            (isUpwards ? "100" : "-100") +
            "'><With><PagedList/></With><Group name='content' left='0'" +
            " right='0' layout='column' fit='height' " + (isUpwards ? "bottom='0'>" : "top='0'>") +
            (isUpwards ? "<Use name='mark' template='Prefab/Common/PageMark'/>" : "") + R"(
            <FriendRow name="row" size="900 100"><Text name="nameTxt"/></FriendRow>)" +
            (isUpwards ? "" : "<Use name='mark' template='Prefab/Common/PageMark'/>") +
            "</Group></ScrollRectPaged></FriendPanl>",
        "panel", &Stage::Pages());
    panel = made->Get<FriendPanl>();
    pages = made->GetBelow<PagedList>();
    list = pages;
    Frames(1);
    pages->Start(panel, &FriendPanl::Ask);
  }
  void Come(int page, int from, int to) {
    std::vector<Friend> friends;
    // Both ends are included, so Come(3, 1, 0) delivers an empty page.
    for (int i = from; i <= to; ++i) friends.push_back({i, std::to_string(i)});
    pages->AddPage(page, friends, &Friend::id, &FriendRow::Show);
    Frames(1);
  }
  // Past the end, and lets go.
  void Pull(float way = 500) {
    const Vec2 from = pages->Host().WorldRect().Center();
    Drag(from, from + Vec2{0, way});
    Up(from + Vec2{0, way});
  }
  // The wheel, or two fingers on a touchpad, in so many steps.
  void Turn(float notches, int steps = 1) {
    for (int i = 0; i < steps; ++i) {
      // The notches are shared out over the steps: Turn(20, 500) turns as far as Turn(20, 20), but
      // in more and smaller events.
      Pointers::Wheel(pages->Host().WorldRect().Center(), {0, notches / steps});
      Frames(1);
    }
    Pass(0.5);
  }
  std::string Asked() {
    std::string all;
    // Reading empties the record, so each check sees only the pages asked for since the last one.
    for (const int page : std::exchange(panel->asked, {})) all += std::to_string(page) + " ";
    return all;
  }
  // In the place of the rows.
  bool IsExplained() const {
    const auto* waiting = pages->Host().GetBelow<WaitingPage>();
    return waiting && waiting->words->IsActive();
  }
  // The first row, the last one and how many there are.
  std::string Ends() const {
    const auto rows = pages->Rows();
    return rows.empty() ? ""
                        : rows.front()->Name() + " " + rows.back()->Name() + " " +
                              std::to_string(rows.size());
  }
  FriendPanl* panel = nullptr;
  PagedList* pages = nullptr;
};

TEST_F(PagedListTest, PagesComeOneAfterTheOther) {
  Make(false);
  EXPECT_EQ(Asked(), "1 ");
  // No answer came, so page 1 is asked for a second time without a pull.
  Pass(11.5);
  EXPECT_EQ(Asked(), "1 ") << "there is nothing to pull at yet";
  EXPECT_TRUE(IsExplained());
  Come(1, 1, 20);
  EXPECT_FALSE(IsExplained());
  Come(1, 1, 20);  // the lost one was only late
  EXPECT_EQ(Ends(), "1 20 20");
  Pass(11);
  EXPECT_EQ(Asked(), "");

  pages->Get<ScrollRectPaged>()->SetPosition({0, 0});
  Frames(1);
  EXPECT_FALSE(pages->mark->IsActive());
  Pull();
  EXPECT_EQ(Asked(), "2 ");
  EXPECT_TRUE(pages->mark->IsActive());
  Pass(1);
  EXPECT_NEAR(pages->mark->WorldRect().y, pages->Host().WorldRect().y, 1) << "in sight";
  Pull();
  EXPECT_EQ(Asked(), "");
  Pass(10);
  EXPECT_FALSE(pages->mark->IsActive());
  Pull();
  EXPECT_EQ(Asked(), "2 ") << "it never came";
  // Rows 18 to 20 are there already and only get filled again: 20 + 20 - 3 = 37.
  Come(2, 18, 37);  // three new ones have pushed the others on
  EXPECT_EQ(Ends(), "1 37 37");

  pages->Get<ScrollRectPaged>()->SetPosition({0, 0});
  Pull();
  // Page 2 comes a second time while page 3 is on its way; it must neither add rows nor count as
  // the answer to page 3.
  Come(2, 18, 37);
  EXPECT_EQ(Asked(), "3 ");
  Come(3, 1, 0);
  EXPECT_EQ(Ends(), "1 37 37");
  Pass(1);
  Pull();
  EXPECT_EQ(Asked(), "") << "that was all";

  // The old rows stay until the new page 1 comes and replaces them.
  pages->Restart();
  EXPECT_EQ(Ends(), "1 37 37");
  Come(1, 100, 101);
  EXPECT_EQ(Ends(), "100 101 2");
}

TEST_F(PagedListTest, ARefusedOrEmptyListAsksAnewWhenPulled) {
  Make(false);
  panel->reply.Refuse("because");
  // A refusal is an answer: unlike a lost question it isn't repeated by itself, so the only 1
  // noted is the one from Start.
  Pass(30);
  EXPECT_EQ(Asked(), "1 ");
  EXPECT_TRUE(IsExplained());
  Pull();
  EXPECT_EQ(Asked(), "1 ");
  Come(1, 1, 0);
  Pass(1);
  Pull();
  EXPECT_EQ(Asked(), "1 ");
}

// It can't pull past the end, but turns on and on.
TEST_F(PagedListTest, AWheelThatIsTurnedOnAtTheEndAsksOnce) {
  for (const bool isUpwards : {false, true}) {
    SCOPED_TRACE(isUpwards);
    const float on = isUpwards ? 20 : -20;
    Make(isUpwards);
    // Five rows of 100 fit into the height of 1000, so there is no end to turn past.
    Come(1, 1, 5);
    Turn(on, 20);
    EXPECT_EQ(Asked(), "1 ") << "all can be seen";
    pages->Restart();
    Come(1, 1, 20);
    // Drops the question that Restart has just asked, so that the next check starts from nothing.
    Asked();
    Turn(-on, 20);
    EXPECT_EQ(Asked(), "") << "at the other end";
    Turn(on, 500);
    Turn(on, 20);
    EXPECT_EQ(Asked(), "2 ") << "it is on its way";
    Pass(10);
    Turn(on, 20);
    EXPECT_EQ(Asked(), "2 ") << "it never came";
    Pass(1);
    // Two replies end without a page and the wheel turns after each, yet only one new question may
    // go out.
    for (int i = 0; i < 2; ++i) {
      panel->reply.End();
      Turn(on);
    }
    EXPECT_EQ(Asked(), "2 ") << "a server in trouble isn't asked at each notch";
    Pass(1);
    // After a refusal the wheel asks no more, but a pull with the finger still does.
    panel->reply.Refuse("because");
    Turn(on, 20);
    EXPECT_EQ(Asked(), "");
    Pull(isUpwards ? -500 : 500);
    EXPECT_EQ(Asked(), "2 ");
    Come(2, 21, 40);
    Turn(on, 20);
    EXPECT_EQ(Asked(), "3 ");
    Come(3, 1, 0);
    Turn(on, 20);
    EXPECT_EQ(Asked(), "") << "that was all";
    panel->Host().Destroy();
  }
}

TEST_F(PagedListTest, OlderMessagesGoOnTop) {
  Make(true);
  Come(1, 1, 20);  // the newest first
  EXPECT_EQ(Ends(), "20 1 20");
  const auto placeOf = [&](const char* id) { return list->Find(id)->WorldRect().y; };
  EXPECT_EQ(placeOf("1"), pages->Host().WorldRect().y) << "it opens at the newest one";
  pages->Get<ScrollRectPaged>()->SetPosition({0, 1});
  Pull(-500);
  Pass(1);
  EXPECT_EQ(Asked(), "1 2 ");
  // Taken after the pull has settled, or the spring back would count as a shift caused by the new
  // rows.
  const float before = placeOf("20");
  Come(2, 21, 40);
  EXPECT_EQ(Ends(), "40 1 40");
  EXPECT_NEAR(placeOf("20"), before, 1) << "what people read stays in its place";
}

}  // namespace
