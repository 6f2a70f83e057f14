// Pieces that are dragged into places, from a tray and from a stock.
#include "game/kit/DragPlaces.h"
#include "tests/game/SmallGameTest.h"

namespace {

// Fill makes one such piece for each letter, and the letter later tells which piece lies in a
// place.
class TestDragPiece : public DragPiece {
  COMPONENT(TestDragPiece, DragPiece)
 public:
  char letter = 0;
  void Show(char model) { letter = model; }
};
EXPOSE(TestDragPiece)

class DragGame : public SingleGameBase {
  COMPONENT(DragGame, SingleGameBase)
 public:
  Ref<DragTray> tray;
  std::vector<Ref<DragPlace>> places;
  DragPlaces kept;
  void LoadRoundScene() override {
    tray->Fill(std::vector<char>{'a', 'b', 'c'}, &DragGame::Aim, &DragGame::Drop);
    std::vector<DragPlace*> all;
    for (const auto& place : places) all.push_back(place.Get());
    kept.Begin(*tray, all);
  }
  // Both callbacks only pass on to the places, so these tests exercise the rules of DragPlaces and
  // of the tray, not of a game.
  std::optional<Vec2> Aim(TestDragPiece& piece) { return kept.Aim(piece); }
  void Drop(TestDragPiece& piece, bool isPlaced) { kept.Drop(piece, isPlaced); }
};
EXPOSE(DragGame, tray, places)

class DragTest : public SmallGameTest, public testing::WithParamInterface<bool> {
 protected:
  void SetUp() override {
    SmallGameTest::SetUp();
    tables["Game990Config"] = Table("Level|SceneType|PassRound|GameTime|ErrorTimes\n1|1|1|60|-1");
    tables["Game990PassConfig"] = Table("RoundId|SceneType\n1|1");
    // The places are 200 wide and their centres 300 apart, which leaves gaps of 100. The test
    // parameter decides whether the tray is a stock.
    templates["Game/SingleGame/SingleGame990/Prefab/SingleGame990"] =
        std::string(R"(<DragGame><Group name="places" top="300" width="900" height="200">
          <DragPlace name="0" size="200 200" x="-300"/><DragPlace name="1" size="200 200"/>
          <DragPlace name="2" size="200 200" x="300"/></Group>
          <DragTray name="tray" top="900" height="300" hasPlates="false" isStock=")") +
        (GetParam() ? "true" : "false") + R"("/></DragGame>)";
    templates["Game/SingleGame/SingleGame990/Prefab/TestDragPiece"] =
        R"(<TestDragPiece size="150 150"><Image size="150 150"/></TestDragPiece>)";
    ASSERT_TRUE(Start(wire::CHALLENGE));
    AwaitRound();
    Pass(0.5);
  }
  static DragGame& Game() {
    return static_cast<DragGame&>(*SingleGameManager::Instance().currentGame);
  }
  static Vec2 Stocked(int index) {
    return Game().tray->All<TestDragPiece>()[static_cast<size_t>(index)]->Host().WorldPosition();
  }
  static Vec2 Place(int index) { return Game().kept.PlaceAt(index).Host().WorldRect().Center(); }
  static void Drag(Vec2 from, Vec2 to) {
    Down(from);
    Pass(0.1);
    Move(to);
    Pass(0.2);
    Up(to);
    // Gives a dropped piece time to glide to its place before Kept measures where it lies.
    Pass(0.4);
  }
  // One letter for each place and a dot for an empty one, so "a.b" means that the middle is free.
  // It also checks that a piece rests in the centre of its place, so call it only when nothing
  // moves.
  static std::string Kept() {
    std::string all;
    for (int i = 0; i < 3; ++i) {
      auto* piece = Game().kept.At<TestDragPiece>(i);
      all += piece ? piece->letter : '.';
      if (piece) EXPECT_LT(Distance(piece->Host().WorldPosition(), Place(i)), 1) << i;
    }
    return all;
  }
};

TEST_P(DragTest, PiecesFallIntoPlacesAndSwap) {
  const bool isStock = GetParam();
  Drag(Stocked(0), Place(0));
  EXPECT_EQ(Kept(), "a..");
  // 60 off the centre is still inside the place, whose half width is 100, and the piece settles in
  // the middle.
  Drag(Stocked(1), Place(2) + Vec2{60, -60});
  EXPECT_EQ(Kept(), "a.b");
  // Dropping onto a taken place swaps the two when the piece comes from another place.
  Drag(Place(0), Place(2));
  EXPECT_EQ(Kept(), "b.a");
  Drag(Place(0), Place(1));
  EXPECT_EQ(Kept(), ".ba");
  Drag(Stocked(2), Place(1));  // whoever lay there goes back
  EXPECT_EQ(Kept(), ".ca");
  Drag(Place(2), {30, 30});
  EXPECT_EQ(Kept(), ".c.");
  Drag(Stocked(0), Place(0));
  // A stock gives the same letter again, while a tray has only one of each, so there the second
  // piece is taken.
  Drag(Stocked(isStock ? 0 : 1), Place(2));
  EXPECT_EQ(Kept(), isStock ? "aca" : "acb");
  EXPECT_TRUE(Game().kept.IsFull());
  EXPECT_EQ(Game().tray->All<TestDragPiece>().size(), 3);
}

TEST_P(DragTest, ASecondFingerTakesNothing) {
  Drag(Stocked(0), Place(0));
  Down(Place(0));
  Pass(0.1);
  Move(Place(1));
  Down(Stocked(1), 1);
  Move(Place(1), 1);
  Pass(0.1);
  // The lifted piece has left its place, and the second finger has brought nothing.
  EXPECT_EQ(Kept(), "...");
  EXPECT_TRUE(Game().tray->IsHolding());
  Up(Place(1), 1);
  // The first finger lets go at place 2 without having moved there, so the point of release
  // decides.
  Up(Place(2));
  Pass(0.3);
  EXPECT_EQ(Kept(), "..a");
}

INSTANTIATE_TEST_SUITE_P(TrayAndStock, DragTest, testing::Bool());

}  // namespace
