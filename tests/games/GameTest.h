#pragma once
#include "engine/services/Services.h"
#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "tests/engine/services/TempData.h"
#include "tests/ui/UiTest.h"
#include "tools/play/Games.h"

// Plays of real games with their own tables, and without a server.
class GameTest : public UiTest {
 protected:
  TempFolder folder;  // for plays that nobody has settled

  void SetUp() override {
    UiTest::SetUp();
    Stage::Outside().jobs = Services::Frame;
    SingleGameManager::Instance().Init();
    // Whatever a game asks for is there: texts, pictures, sounds.
    Log::SetListener([](Log::Level, std::string_view text) {
      if (text.starts_with("there is no ")) ADD_FAILURE() << text;
    });
  }
  void TearDown() override {
    Log::SetListener({});
    SingleGamePlayerManager::ClearAllGamePlayer();
    UiTest::TearDown();
  }
  static SingleGameManager& Manager() { return SingleGameManager::Instance(); }
  static SingleGameRootNode& Root() { return *Manager().singleGameRootNode; }
  // Up to the moment from which on touches count.
  static void Open() {
    const auto& game = Manager().currentGame;
    for (int i = 0; i < 500 && !game->IsOpen(); ++i) Stage::Frame(0.02);
    ASSERT_TRUE(game->IsOpen());
  }
  static void Play(int game, int level) {
    ASSERT_TRUE(Games::Start(game, level, wire::CHALLENGE));
    Open();
  }
};

// The same for one game.
template <class Node>
class GameTestOf : public GameTest {
 protected:
  static Node& Game() { return static_cast<Node&>(*SingleGameManager::Instance().currentGame); }
};
