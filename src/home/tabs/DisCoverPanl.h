#pragma once
#include <string>

#include "home/TabPanl.h"
#include "net/protocol/training.pb.h"
#include "ui/WaitingPage.h"

class RowList;

// A card that the server recommends: a game, or a page of the web.
class NewGameItem : public Component {
  COMPONENT(NewGameItem, Component)
 public:
  Ref<Image> ground, gameIcon;
  Ref<Text> gameName;
  Ref<SceneObject> caption;

  void InitData(const wire::Banner& banner);
  void ToGameReady();
  void OnWake() override;

  // The part in braces becomes the user's shown number.
  static std::string GetH5Url(const std::string& url, const std::string& displayUserId);

 private:
  void ShowPicture(const SpriteRef& picture);
  wire::Banner banner_;
};

// The tab that leads to articles, the question of the day, matches and programmes.
class DisCoverPanl : public TabPanl {
  COMPONENT(DisCoverPanl, TabPanl)
 public:
  Ref<RowList> newGameItemPar;
  Ref<SceneObject> matchActiveBtn, dailyTopicBtn, browsingHistoryBtn, inviteNewItem, speedReadyBtn,
      logicBtn, programIntroduceItem, helpActivityItem, battleBtn, inviteFriendBtn;
  // Hold what the articles and the activities bring.
  Ref<SceneObject> articleList, applyGuidePanl, entries;
  // The cards' place, and what stands there until the server has told them once.
  Ref<SceneObject> banners;
  Ref<WaitingPage> silence;
  // The newest articles, for the cards that show them.
  Event<const wire::RequestFindPageInfo_S2C&> articles;

  void OnWake() override;
  void SendRequest() override;

 private:
  void AskForArticles();
  Pending AskForBanners();
  void TakeBanners(const wire::RequestBannerList_S2C& reply);
  void ShowBanners(const wire::RequestBannerList_S2C& reply);
  void ShowApplyGuide();
  bool areBannersKnown_ = false;
};
