/*
 * Wires the menu's buttons and switches to the running game. The current page of SingleGameManager
 * decides which buttons appear. Restarting, leaving and the tutorial share Go, which closes the
 * menu and asks first if the game has a question. Their actions are bound to objects other than
 * the menu, because it is closed before they run.
 */
#include "game/top/GameMenuNode.h"

#include "foundation/AudioManager.h"
#include "foundation/NetWorkConfigUtils.h"
#include "game/GameTutorial.h"
#include "game/play/SingleGameManager.h"
#include "game/play/SingleGameRootNode.h"
#include "share/RuntimeTool.h"
#include "ui/LoadingPnl.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/RadioButton.h"
#include "ui/TipManager.h"

EXPOSE(GameMenuNode, title, btnBack, btnReset, btnExit, btnHelp, btnPass, toggleSound, toggleMusic,
       ReflushState, BackGameBtnEvent, ResetGameBtnEvent, ExitGameBtnEvent, OnPlayGameTeaching,
       SetSoundToogleEvent, SetMusicToogleEvent)

void GameMenuNode::Init() {
  HOTFIX();
  Node::Init();
  // The switches get their stored state before their handlers are attached below, so filling them
  // in here can't call these.
  ReflushState();
  PointerListener::SetClick(btnBack, this, &GameMenuNode::BackGameBtnEvent);
  PointerListener::SetClick(btnReset, this, &GameMenuNode::ResetGameBtnEvent);
  PointerListener::SetClick(btnExit, this, &GameMenuNode::ExitGameBtnEvent);
  PointerListener::SetClick(btnHelp, this, &GameMenuNode::OnPlayGameTeaching);
  toggleSound->onValueChanged = Bind(this, &GameMenuNode::SetSoundToogleEvent);
  toggleMusic->onValueChanged = Bind(this, &GameMenuNode::SetMusicToogleEvent);

  const auto& page = SingleGameManager::Instance().singleGameRootNode;
  if (page && !page->HasClock()) title->SetText(SingleGameManager::GetGameName());
  // The page is tested first in each condition, so a menu opened without a running page hides
  // these buttons instead of reading through a null page.
  const bool canRestart = page && page->Model().gameConfig->Mode().canRestart;
  btnReset->SetActive(canRestart);
  btnHelp->SetActive(canRestart && GameTutorial::Exists(page->Common().gameId));
  const bool isTestServer =
      NetWorkConfigUtils::ipAndPort().find(NetWorkConfigUtils::IP()) != std::string::npos;
  btnPass->SetActive(page && !page->IsRelaxGame && RuntimeTool::IsTestChannel() && isTestServer);
  PointerListener::SetClick(btnPass, this, [this] {
    SingleGameManager::Instance().singleGameRootNode->GamePass();
    Close(true);
  });
}

void GameMenuNode::ReflushState() {
  HOTFIX();
  // The switches stand for sound that is on, while the manager keeps mute, hence the negation here
  // and in both handlers.
  toggleMusic->SetValue(!AudioManager::Instance().GetMusicMute());
  toggleSound->SetValue(!AudioManager::Instance().GetSoundMute());
}

void GameMenuNode::BackGameBtnEvent() {
  HOTFIX();
  Close(true);
}

void GameMenuNode::Go(std::string_view row, const Action& then) {
  // No game, or one without a question, means that `then` runs at once; otherwise it is handed to
  // the tip as its action.
  const auto& game = SingleGameManager::Instance().currentGame;
  const char* question = game ? game->LeaveQuestion() : nullptr;
  Close(true);
  if (!question) return then();
  TipManager::OpenTip(TipType::ChooseTip, question, 0, then);
  TipManager::NameSure(row);
  TipManager::NameCancel("game.menu.back");
}

void GameMenuNode::ResetGameBtnEvent() {
  HOTFIX();
  Go("game.menu.again", Bind(&Stage::Lasting(), [] {
       LoadingPnl::WaitFor(SingleGameManager::Instance().GameReset());
     }));
}

void GameMenuNode::ExitGameBtnEvent() {
  HOTFIX();
  Go("game.menu.leave",
     Bind(&Stage::Lasting(), [] { SingleGameManager::Instance().GameExit(true); }));
}

void GameMenuNode::OnPlayGameTeaching() {
  HOTFIX();
  const auto& page = SingleGameManager::Instance().singleGameRootNode;
  if (!page) return;
  Go("game.menu.tutorial", Bind(page.Get(), [page = page.Get()] {
       constexpr int kOrdinary = 0;
       const GameCommonConfig& common = page->Common();
       // The tutorial is opened before GameExit, since `common` is a reference into the page and
       // the exit may end it.
       NodeManager::Open("GameTeachingNode.OpenGameTeaching", common.gameId, common.gameMode,
                         common.gameType, false, kOrdinary, page->Model().trainId);
       SingleGameManager::Instance().GameExit(true);
     }));
}

void GameMenuNode::SetSoundToogleEvent(bool value) {
  HOTFIX(value);
  AudioManager::Instance().SetSoundMute(!value);
}

void GameMenuNode::SetMusicToogleEvent(bool value) {
  HOTFIX(value);
  AudioManager::Instance().SetMusicMute(!value);
}
