/*
 * Fills the tab that leads to articles, matches, programmes and recommended cards, and runs the
 * cards themselves. OnWake wires the buttons, shows the last kept banner reply and listens for new
 * ones. SendRequest asks for articles and banners while isNeedRefresh is set. Banner replies go
 * through TakeBanners, which clears that flag, ends the waiting page, keeps the reply and passes
 * it to ShowBanners. That filters the banners and gives one to each card by NewGameItem::InitData,
 * and the card holds it until a click opens a game or a web page.
 */
#include "home/tabs/DisCoverPanl.h"

#include <algorithm>

#include "account/Birthday.h"
#include "account/UserInfoModel.h"
#include "engine/services/Preferences.h"
#include "engine/template/Template.h"
#include "foundation/ConstantUtils.h"
#include "foundation/EternalGameObject.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/device/NativeMarketTools.h"
#include "game/play/SingleGameManager.h"
#include "game/ready/GameReadyNode.h"
#include "home/LastReply.h"
#include "home/result/MoreTrainInfoNode.h"
#include "net/MessageProcessor.h"
#include "share/Ability.h"
#include "share/RuntimeTool.h"
#include "share/ShareNode.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"

EXPOSE(NewGameItem, ground, gameIcon, gameName, caption, InitData, ToGameReady, GetH5Url)
EXPOSE(DisCoverPanl, newGameItemPar, matchActiveBtn, dailyTopicBtn, browsingHistoryBtn,
       inviteNewItem, speedReadyBtn, logicBtn, programIntroduceItem, helpActivityItem, battleBtn,
       inviteFriendBtn, articleList, applyGuidePanl, entries, banners, silence, articles,
       ShowBanners)

namespace {

// A game that this app knows, or a page.
bool CanBeShown(const wire::Banner& banner) {
  // Any type but a game counts as a page and needs its h5 part. A game needs its own part and a
  // row in SingleGameManager, since the card takes its name, icon and colours from there.
  if (banner.type() != wire::BANNER_TYPE_GAME) return banner.has_h5();
  return banner.has_game() && !SingleGameManager::GameRow(banner.game().game_id()).IsNone();
}

}  // namespace

// ---- A card

void NewGameItem::OnWake() {
  // The whole card is the button. The handler reads banner_ at the click, so it follows whatever
  // InitData stored last.
  PointerListener::Get(this)->onClick.Add(this, &NewGameItem::ToGameReady);
}

// The first pair of braces decides what is replaced, and each repeat of exactly that text goes
// too. With user 42, "a?u={id}&v={id}" becomes "a?u=42&v=42", while a "{x}" after them would stay.
std::string NewGameItem::GetH5Url(const std::string& url, const std::string& displayUserId) {
  const size_t begin = url.find('{'), end = url.find('}', begin);
  // Without an opening brace, or a closing one after it, the address is returned as it came.
  if (begin == url.npos || end == url.npos) return url;
  const std::string place = url.substr(begin, end - begin + 1);
  std::string filled = url;
  for (size_t at; (at = filled.find(place)) != filled.npos;)
    filled.replace(at, place.size(), displayUserId);
  return filled;
}

void NewGameItem::InitData(const wire::Banner& banner) {
  HOTFIX(banner);
  // A copy, because ToGameReady needs the banner long after the reply is gone.
  banner_ = banner;
  const bool isGame = banner.type() == wire::BANNER_TYPE_GAME;
  caption->SetActive(isGame);
  // A page has only a picture, which arrives later through ShowPicture. The steps below read the
  // game's part and are left out.
  if (!isGame) {
    // Also while another tab is open.
    StartOn(Stage::Lasting(), MiscUtils::DownloadImage(banner.h5().icon_url(),
                                                       Bind(this, &NewGameItem::ShowPicture)));
    return;
  }
  const int game = banner.game().game_id();
  const Ability& ability = SingleGameManager::GetAbility(game);
  ground->SetColor(ability.Ground());
  ground->SetGradient(ability.boardBottom, 115);
  gameIcon->SetSprite(SingleGameManager::GetGameIcon(game));
  gameName->SetText(MultilingualManager::Format("351200005", SingleGameManager::GetGameName(game)));
}

void NewGameItem::ShowPicture(const SpriteRef& picture) {
  // Without a picture the card keeps the look it had.
  if (!picture) return;
  ground->SetSprite(picture);
  // White, so that no colour set earlier tints the picture.
  ground->SetColor({1, 1, 1, 1});
}

void NewGameItem::ToGameReady() {
  HOTFIX();
  // A page leaves the app for the browser, with the user's shown number put into its address. What
  // follows is for games.
  if (banner_.type() == wire::BANNER_TYPE_H5)
    return (void)NativeMarketTools::Instance().OpenUrlWithBrowser(
        GetH5Url(banner_.h5().url(), UserInfoModel::Instance().displayUserId));
  const int game = banner_.game().game_id();
  // The type of game handed to the ready panel comes from the game's own table, not from the
  // banner.
  const bool isRelax = SingleGameManager::GetGameIsMeditationType(game);
  GameReadyNode::OpenGameReadyNode(wire::CHALLENGE,
                                   isRelax ? wire::GAME_TYPE_RELAX_GAME : wire::GAME_TYPE_NORMAL,
                                   game, wire::TRAIN_SCHEME_ENUM_UNKNOWN, nullptr, true);
}

// ---- The tab

void DisCoverPanl::OnWake() {
  // The rows refer to the buttons and live only as long as OnWake. The click handlers therefore
  // copy the panel's name, a literal that lasts as long as the program.
  const struct {
    const Ref<SceneObject>& button;
    const char* panel;
  } ways[] = {
      {matchActiveBtn, "MatchActiviteNode"},           {dailyTopicBtn, "DailyTopicNode"},
      {browsingHistoryBtn, "DailyArticleHistoryNode"}, {inviteNewItem, "InviteRewardsNode"},
      {programIntroduceItem, "ProgramIntroduceNode"},  {helpActivityItem, "HelpActivityNode"}};
  for (const auto& way : ways) {
    // A button is shown only if the class of its panel is known by name, so none leads to a panel
    // that this build lacks.
    way.button->SetActive(TypeInfo::ByName(way.panel));
    PointerListener::Get(way.button)->onClick.Add(this, [panel = way.panel] {
      NodeManager::OpenNode(panel);
    });
  }
  constexpr const char* kBattle = "BattleMatchingNode";
  // Apart from the table above, because this panel is opened through a method with an argument.
  battleBtn->SetActive(TypeInfo::ByName(kBattle));
  PointerListener::Get(battleBtn)->onClick.Add(
      this, [] { NodeManager::Open("BattleMatchingNode.OpenBattleMatching", 1); });
  const auto shown = entries->Children();
  // Reads each child's own flag, so the buttons above must be switched first. With no child left
  // on, the whole block disappears.
  entries->SetActive(std::ranges::any_of(shown, &SceneObject::ActiveSelf));
  const auto programme = [this](const Ref<SceneObject>& button, wire::TrainSchemeEnum scheme) {
    PointerListener::Get(button)->onClick.Add(
        this, [scheme] { MoreTrainInfoNode::OpenTrainInfoNode(scheme); });
  };
  programme(speedReadyBtn, wire::SPEED_READING);
  programme(logicBtn, wire::TRAINING_LOGIC);
  // The programme for speed reading is offered only if at least one known game is of that type.
  const auto games = SingleGameManager::GetGameIds();
  speedReadyBtn->SetActive(std::ranges::any_of(games, &SingleGameManager::GetGameIsSpeedReadType));
  PointerListener::Get(inviteFriendBtn)->onClick.Add(this, [] {
    ShareNode::OpenSharePanelForUrl("ShareFriendInviteNode", "450200020", ConstantUtils::WebAdd(),
                                    "450200021");
  });
  // The cards are built from a template only if their class exists. They get their content from
  // the articles event that AskForArticles raises.
  if (TypeInfo::ByName("DailyArticlePreviewItem"))
    Template::Create("Prefab/Content/ArticleCards", articleList.Get());
  ShowApplyGuide();
  // Coming back to the app asks again only while this tab is open, and SendRequest still does
  // nothing once isNeedRefresh is off.
  EternalGameObject::Instance().onApplicationFocusListener.Add(this, [this](bool isFocus) {
    if (isFocus && IsActive()) SendRequest();
  });
  Listen<wire::RequestBannerList_S2C>(this, &DisCoverPanl::TakeBanners);
  // Shows the kept banners before the server answers. ShowBanners is called directly and not
  // TakeBanners, so isNeedRefresh stays as it is and the first visit still asks.
  wire::RequestBannerList_S2C last;
  if (LastReply::Read(last)) ShowBanners(last);
}

// The application for a class is for the young, until they have closed it.
void DisCoverPanl::ShowApplyGuide() {
  constexpr const char* kGuide = "ApplyGuidePanl";
  const int64_t birthday = UserInfoModel::Instance().birthday;
  // A birthday of 0 means that none is known, and then no age can be worked out.
  if (!birthday || !TypeInfo::ByName(kGuide)) return;
  const int age = RuntimeTool::GetAgeByNow(Birthday::ToDate(birthday));
  // The guide needs a stored value of 0. A missing key counts as closed, just like any other
  // number.
  const bool isClosed = !Preferences::Has(ConstantUtils::isShowApplyGuide) ||
                        Preferences::GetInt(ConstantUtils::isShowApplyGuide);
  // Both ends belong to it: 12 and 18 see the guide, 11 and 19 don't.
  if (age < 12 || age > 18 || isClosed) return;
  applyGuidePanl->SetActive(true);
  Template::Create("Prefab/Content/ApplyGuidePanl", applyGuidePanl.Get());
}

void DisCoverPanl::SendRequest() {
  HOTFIX();
  // The banners' reply clears this flag, not the articles' reply. Until banners have come, each
  // call asks for both again.
  if (!isNeedRefresh) return;
  AskForArticles();
  // The waiting page makes the request through AskForBanners and is told whether banners have been
  // shown before, be it only the kept ones.
  silence->Start(this, &DisCoverPanl::AskForBanners, areBannersKnown_);
}

Pending DisCoverPanl::AskForBanners() {
  return Request<wire::RequestBannerList_S2C>(this, wire::RequestBannerList_C2S(),
                                              &DisCoverPanl::TakeBanners);
}

void DisCoverPanl::AskForArticles() {
  Request<wire::RequestFindPageInfo_S2C>(
      this, wire::RequestFindPageInfo_C2S(),
      [this](const wire::RequestFindPageInfo_S2C& reply) {
        // Kept first, then handed to the cards that listen to the event.
        LastReply::Keep(reply);
        articles(reply);
      },
      Patient([this](const wire::CommonResult_S2C* refusal) {
        // A refusal is an answer, so it is not asked again. Without one the request is repeated at
        // once if the tab is open, or else left to the next SendRequest by setting the flag.
        if (refusal) return;
        // While nobody looks, the next visit is soon enough.
        Host().IsActive() ? AskForArticles() : void(isNeedRefresh = true);
      }));
}

void DisCoverPanl::TakeBanners(const wire::RequestBannerList_S2C& reply) {
  // Both the answer to a request and a list that the server sends unasked end up in this method,
  // so either one ends the waiting.
  isNeedRefresh = false;
  silence->End();
  LastReply::Keep(reply);
  ShowBanners(reply);
}

void DisCoverPanl::ShowBanners(const wire::RequestBannerList_S2C& reply) {
  HOTFIX(reply);
  areBannersKnown_ = true;
  std::vector<wire::Banner> shown;
  std::ranges::copy_if(reply.banners(), std::back_inserter(shown), CanBeShown);
  // If no banner can be shown, the whole place is hidden rather than left empty.
  banners->SetActive(!shown.empty());
  // A card of its own for each: a web page doesn't take over the colours of a game.
  int place = 0;
  // The id begins with the position, so the same game listed twice still gets two ids. Games 7 and
  // 7 become "0 7" and "1 7", and a page has its address in place of the number.
  const auto idOf = [&](const wire::Banner& banner) {
    const bool isGame = banner.type() == wire::BANNER_TYPE_GAME;
    return std::to_string(place++) + " " +
           (isGame ? std::to_string(banner.game().game_id()) : banner.h5().url());
  };
  newGameItemPar->Show(shown, idOf, &NewGameItem::InitData);
}
