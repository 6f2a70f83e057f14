#pragma once
#include <string>
#include <vector>

#include "engine/controls/ScrollView.h"
#include "home/TabPanl.h"
#include "net/protocol/training.pb.h"
#include "ui/PopUp.h"
#include "ui/WaitingPage.h"

class RowList;

// A game among all games: its picture on its ability's ground, and how many play it.
class GameListItem : public Component {
  COMPONENT(GameListItem, Component)
 public:
  Ref<Image> ground, gameIconImg;
  Ref<Text> gameNameTxt, gamePlayPeopleNumTxt;
  Ref<SceneObject> newMark, words;

  void Init(const wire::GameInfo& gameInfo, wire::GameMode gameMode, wire::GameType gameType);
  void OnWake() override;
  // One that is wider than the others has its words beside the picture.
  void SetWidth(float width);
  // It needs a second line below the picture.
  bool HasLongName() const;

 private:
  wire::GameInfo curGameInfo;
  wire::GameMode gameMode = wire::CHALLENGE;
  wire::GameType gameType = wire::GAME_TYPE_NORMAL;
};

// What an ability is good for, one page each.
class TypeIntroducePanl : public PopUp {
  COMPONENT(TypeIntroducePanl, PopUp)
 public:
  // The pages, each named by the key of its group.
  Ref<SceneObject> contentParent;
  void Show(const std::string& targetIntroduceName);
};

// The games of one ability, or those to relax with.
class GameListTypeViewItem : public Component {
  COMPONENT(GameListTypeViewItem, Component)
 public:
  Ref<Text> gameTypeNameTxt;
  Ref<Image> icon;
  Ref<SceneObject> heading, more;
  Ref<RowList> gameParent;

  struct Group {
    int key = 0;
    std::string name;
    std::vector<wire::GameInfo> games;
    wire::GameType type = wire::GAME_TYPE_NORMAL;
  };
  void Init(const Group& group);
  void OnWake() override;

 private:
  void Arrange();
  int key_ = 0;
  bool isIntroduced_ = false;
};

// The tab with all games.
class GameListPanl : public TabPanl {
  COMPONENT(GameListPanl, TabPanl)
 public:
  Ref<RowList> challengePnlParent;
  Ref<TypeIntroducePanl> typeIntroducePanl;
  Ref<SceneObject> rankBtn, tips, lastTipGuide, IKnowBtn;
  // Games, or one of the lists of what one can rest with.
  Ref<SceneObject> kinds, tabs, allGames, rest;
  // Among the games, and below them: what is told once, and a game for research.
  Ref<SceneObject> notice, research;
  Ref<ScrollView> view;
  // In the place of the games, until the server has told them once.
  Ref<WaitingPage> silence;

  void OnWake() override;
  void SendRequest() override;
  void ShowGuide(bool isShow) override;

 private:
  Pending Ask();
  void ReceiveRefreshGameList(const wire::GetGameInfoList_S2C& reply);
  void ShowAsNew(const wire::UnlockGamePopup_S2C& notice);
  void ShowGames(const wire::GetGameInfoList_S2C& reply);
  void ShowGroups();
  void ShowKind(const std::string& name);
  void ShowNotice();

  std::vector<GameListTypeViewItem::Group> groups_;
  bool isGuided_ = false;
};
