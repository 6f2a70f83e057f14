/*
 * Shows all games in groups by ability, with the games to relax with as the last group, and beside
 * them the lists of the room of rest. Replies from the server are merged into groups_, which
 * ShowGroups hands to one GameListTypeViewItem per group, and that in turn to one GameListItem per
 * game. The kept reply fills the list on waking, before a new one is asked for. A group arranges
 * its tiles after filling them, because their widths and the common height depend on the number of
 * games and on their names.
 */
#include "home/tabs/GameListPanl.h"

#include <algorithm>

#include "engine/controls/LayoutGroup.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/services/Preferences.h"
#include "engine/template/Template.h"
#include "foundation/ConstantUtils.h"
#include "foundation/EternalGameObject.h"
#include "foundation/MultilingualManager.h"
#include "foundation/Written.h"
#include "game/GameEvents.h"
#include "game/play/SingleGameManager.h"
#include "game/ready/GameReadyNode.h"
#include "game/teaching/NewGuideManager.h"
#include "home/LastReply.h"
#include "net/MessageProcessor.h"
#include "share/Ability.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"
#include "ui/UIEvents.h"

EXPOSE(GameListItem, ground, gameIconImg, gameNameTxt, gamePlayPeopleNumTxt, newMark, words, Init)
EXPOSE(TypeIntroducePanl, contentParent, Show)
EXPOSE(GameListTypeViewItem, gameTypeNameTxt, icon, heading, more, gameParent)
EXPOSE(GameListPanl, challengePnlParent, typeIntroducePanl, rankBtn, tips, lastTipGuide, IKnowBtn,
       kinds, tabs, allGames, notice, research, rest, view, silence, ShowKind,
       ReceiveRefreshGameList, ShowAsNew)

namespace {
constexpr const char* kRanks = "RankNode";
// The group to relax with; no ability has this number.
constexpr int kRelax = 0;
// Of a game's tile, without and with a second line for its name.
constexpr float kWidth = 304, kPictureHeight = 232, kHeight = 388, kLongHeight = 436;
}  // namespace

// ---- A game

void GameListItem::OnWake() {
  // The fields are read at the click, so a tile that Init has filled anew opens its present game.
  PointerListener::Get(this)->onClick.Add(this, [this] {
    GameReadyNode::OpenGameReadyNode(gameMode, gameType, curGameInfo.game_id(),
                                     wire::TRAIN_SCHEME_ENUM_UNKNOWN, &curGameInfo, true);
  });
}

void GameListItem::Init(const wire::GameInfo& gameInfo, wire::GameMode mode, wire::GameType type) {
  HOTFIX(gameInfo, mode, type);
  curGameInfo = gameInfo;
  gameMode = mode;
  gameType = type;
  const int game = gameInfo.game_id();
  SingleGameManager::ShowPicture(*ground, *gameIconImg, game);
  gameNameTxt->SetText(SingleGameManager::GetGameName(game));
  newMark->SetActive(gameInfo.new_game());
  // Games to relax with show no number of players.
  gamePlayPeopleNumTxt->SetActive(type != wire::GAME_TYPE_RELAX_GAME);
  // Millions have room beside the name, too.
  gamePlayPeopleNumTxt->SetText(MultilingualManager::Format(
      "700100114", Written::Count(gameInfo.play_people_num(), 10'000, 1)));
}

// Pin takes the distances from left, right, top and bottom, and NAN leaves a side free, so that
// the width or height set next decides it. At a width of 640 the picture is 288 wide and the words
// begin at 16 + 288 + 48 = 352. A plain tile has them 248 below its top, which leaves 128 of the
// 388 for them, or 176 in the taller tile.
void GameListItem::SetWidth(float width) {
  constexpr float kEdge = 16, kPart = 0.45f, kBeside = 48, kBelow = 12;
  constexpr float kLarger = 1.3f, kName = 36, kLargeName = 46;
  // Both branches set the same things, and so do the lines after them, because a tile can be wide
  // for one list and plain for the next.
  const bool isWide = width > kWidth;
  SceneObject& picture = ground->Host();
  if (isWide) {
    picture.Pin(kEdge, NAN, kEdge, kEdge);
    picture.SetWidth(width * kPart);
    words->Pin(kEdge + width * kPart + kBeside, kEdge, 0, 0);
  } else {
    picture.Pin(kEdge, kEdge, kEdge, NAN);
    picture.SetHeight(kPictureHeight);
    words->Pin(kBelow, kBelow, kEdge + kPictureHeight, kBelow);
  }
  gameIconImg->Host().SetScale(isWide ? kLarger : 1);
  gameNameTxt->SetFontSize(isWide ? kLargeName : kName);
  for (const Ref<Text>& text : {gameNameTxt, gamePlayPeopleNumTxt})
    text->SetAlign(isWide ? Text::Align::Left : Text::Align::Center);
}

// Compares the width that the text would like with the width it has. The name, its font size and
// the tile's width must be set before, so Arrange calls SetWidth first.
bool GameListItem::HasLongName() const {
  return gameNameTxt->PreferredWidth() > gameNameTxt->Host().Width();
}

// ---- A group

void TypeIntroducePanl::Show(const std::string& targetIntroduceName) {
  HOTFIX(targetIntroduceName);
  Open();
  // Pages are found by name only. If none has the name, the panel opens with all of them hidden.
  for (SceneObject* page : contentParent->Children()) {
    page->SetActive(page->Name() == targetIntroduceName);
    // Back to the start, so that a page scrolled earlier is read from its beginning.
    if (auto* view = page->GetBelow<ScrollView>()) view->SetPosition({0, 1});
  }
}

void GameListTypeViewItem::OnWake() {
  PointerListener::Get(heading)->onClick.Add(this, [this] {
    // The group to relax with has no page, so a click on its heading does nothing. Ability 3 opens
    // the page named "3".
    if (isIntroduced_)
      Host().GetAbove<GameListPanl>()->typeIntroducePanl->Show(std::to_string(key_));
  });
}

void GameListTypeViewItem::Init(const Group& group) {
  key_ = group.key;
  // This also guards the look-up of the ability below, which has nothing for kRelax.
  isIntroduced_ = group.key != kRelax;
  gameTypeNameTxt->SetText(group.name);
  icon->SetActive(isIntroduced_);
  if (isIntroduced_) {
    const Ability& ability = Ability::Of(group.key);
    icon->SetSprite(std::string("Common/Icon/ability_") + ability.style);
    icon->SetColor(ability.color);
  }
  more->SetActive(isIntroduced_);
  // The rows are told apart by game id, so an id must not occur twice within one group. ShowGames
  // sees to that.
  gameParent->Show(group.games, &wire::GameInfo::game_id,
                   [&](GameListItem& item, const wire::GameInfo& game) {
                     item.Init(game, wire::CHALLENGE, group.type);
                   });
  // Last, because it measures the names that the rows have just been given.
  Arrange();
}

// The first game fills what the last row would leave empty.
void GameListTypeViewItem::Arrange() {
  // The column count divides below and so must not be 0. With 3 columns and 7 games, 1 is left
  // over, so the first tile takes 2 more cells, and 3 + 6 cells fill three rows. With 8 games it
  // takes 1 more, and with 6 none.
  auto& grid = *gameParent->Get<LayoutGroup>();
  const auto games = gameParent->Rows();
  const int rest = static_cast<int>(games.size()) % grid.columns;
  const int wide = rest ? grid.columns - rest : 0;
  bool hasLong = false;
  for (SceneObject* each : games) {
    auto& game = *each->Get<GameListItem>();
    const float more = each == games.front() ? static_cast<float>(wide) : 0;
    // Each further cell adds the gap before it as well. With a gap of 16, 2 more cells make 304 +
    // 2 * 320 = 944.
    game.SetWidth(kWidth + more * (kWidth + grid.spacing.x));
    // A widened tile has its name beside the picture, so its length doesn't make the others
    // taller.
    hasLong |= more == 0 && game.HasLongName();
  }
  // The grid has one cell height, so a single long name makes all tiles of the group taller.
  grid.cell.y = hasLong ? kLongHeight : kHeight;
  grid.Changed();
}

// ---- The tab

void GameListPanl::OnWake() {
  Listen<wire::GetGameInfoList_S2C>(this, &GameListPanl::ReceiveRefreshGameList);
  Listen<wire::UnlockGamePopup_S2C>(this, &GameListPanl::ShowAsNew);
  EternalGameObject::Instance().onApplicationFocusListener.Add(this, [this](bool isFocus) {
    if (isFocus) SendRequest();
  });
  // What has been played meanwhile is not new any more.
  const auto askAnew = [this] {
    if (IsActive()) SendRequest();
  };
  // The lambda is copied into the handler, because askAnew itself ends with OnWake.
  UIEvents::panelOnTopAgain.Add(this, [askAnew](Node& top) {
    if (top.IsMainPanel()) askAnew();
  });
  GameEvents::settledLate.Add(this, askAnew);
  PointerListener::Get(rankBtn)->onClick.Add(this, [] { NodeManager::OpenNode(kRanks); });
  rankBtn->SetActive(TypeInfo::ByName(kRanks));
  PointerListener::Get(IKnowBtn)->onClick.Add(
      this, [] { NewGuideManager::Instance().GuideOver(wire::GUID_GAME_LIST_I_KNOW); });
  kinds->SetActive(TypeInfo::ByName("RestRootNode"));
  // A change of tab tells the one switched off as well as the one switched on, and only the latter
  // shows its list.
  for (Toggle* tab : tabs->GetAllBelow<Toggle>())
    tab->onChanged.Add(this, [this, name = tab->Name()](bool isOn) {
      if (isOn) ShowKind(name);
    });
  // Goes to ShowGames directly, so an old list neither ends the waiting page nor is kept a second
  // time.
  wire::GetGameInfoList_S2C last;
  if (LastReply::Read(last)) ShowGames(last);
}

void GameListPanl::ShowNotice() {
  constexpr const char* kTip = "HelpActivityTipPanl";
  // It needs a stored value of 0. A missing key counts as already seen.
  const bool isNew = Preferences::Has(ConstantUtils::isShowHelpActivity) &&
                     !Preferences::GetInt(ConstantUtils::isShowHelpActivity);
  notice->SetActive(isNew && TypeInfo::ByName(kTip));
  // Each call that shows the notice builds its content, so ShowGames calls this only when the
  // notice moves to another row.
  if (notice->ActiveSelf()) Template::Create("Prefab/Content/HelpActivityTipPanl", notice.Get());
}

// The tabs are named like the templates that the room of rest brings.
void GameListPanl::ShowKind(const std::string& name) {
  HOTFIX(name);
  const bool isGames = name == "games";
  allGames->SetActive(isGames);
  rest->SetActive(!isGames);
  // The guide depends on whether the games are visible, which has just changed, so it is worked
  // out again from the remembered wish.
  ShowGuide(isGuided_);
  // A list is built at its first visit and given the tab's name, by which Find meets it the next
  // time. If the template can't be made, nothing is added and no list is shown.
  if (!isGames && !rest->Find(name))
    if (SceneObject* made = Template::Create("Prefab/Rest/" + name, rest.Get()))
      made->SetName(name);
  // Comes after the building, so that the new list is switched along with the older ones.
  for (SceneObject* list : rest->Children()) list->SetActive(list->Name() == name);
  view->SetPosition({0, 1});
}

void GameListPanl::SendRequest() {
  HOTFIX();
  // Unlike the other tabs this one asks at each call, without a look at isNeedRefresh. The waiting
  // page is told whether there are groups to look at already.
  silence->Start(this, &GameListPanl::Ask, !groups_.empty());
}

Pending GameListPanl::Ask() {
  return Request<wire::GetGameInfoList_S2C>(this, wire::GetGameInfoList_C2S(),
                                            &GameListPanl::ReceiveRefreshGameList);
}

// It tells of abilities, which the other lists don't have.
void GameListPanl::ShowGuide(bool isShow) {
  // The wish is remembered even while another list is open, so ShowKind can bring the guide back
  // with the games.
  isGuided_ = isShow;
  lastTipGuide->SetActive(isShow && allGames->ActiveSelf());
}

void GameListPanl::ReceiveRefreshGameList(const wire::GetGameInfoList_S2C& reply) {
  HOTFIX(reply);
  // A reply that doesn't hold the whole list is ignored: it neither ends the waiting nor replaces
  // the kept list.
  if (!reply.is_all_record()) return;
  silence->End();
  ShowGames(reply);
  LastReply::Keep(reply);
}

// It can be played now. One that the list lacks comes with the next list.
void GameListPanl::ShowAsNew(const wire::UnlockGamePopup_S2C& notice) {
  HOTFIX(notice);
  // Changes the entries in groups_ and not the kept reply. All groups are searched, and if none
  // has the game, the same rows are simply shown again.
  for (GameListTypeViewItem::Group& group : groups_)
    for (wire::GameInfo& game : group.games) {
      if (game.game_id() != notice.game_id()) continue;
      game.set_new_game(true);
      game.clear_unlock_condition_without_extra();
    }
  ShowGroups();
}

// Groups and games stay in the order in which they first came, and those that a later list lacks
// keep their entry, so nothing jumps under the finger.
void GameListPanl::ShowGames(const wire::GetGameInfoList_S2C& reply) {
  // Puts one game into its group and makes the group if it is new. A known game is overwritten
  // where it stands, so its place stays while its data is fresh.
  const auto put = [this](const wire::GameInfo& game, int key, wire::GameType type) {
    auto group = std::ranges::find(groups_, key, &GameListTypeViewItem::Group::key);
    if (group == groups_.end()) {
      // The games to relax with always close the list.
      const bool hasRelax = !groups_.empty() && groups_.back().key == kRelax;
      const std::string name = MultilingualManager::GetTextDescribeFromId(
          key == kRelax ? "351000776" : Ability::Of(key).nameId);
      // A new ability goes before the group to relax with: keys 3, 5, 0 and a new 2 give 3, 5, 2,
      // 0. The insertion makes older iterators invalid, so group takes the one it returns.
      group = groups_.insert(groups_.end() - hasRelax, {key, name, {}, type});
    }
    const auto known =
        std::find_if(group->games.begin(), group->games.end(),
                     [&](const wire::GameInfo& each) { return each.game_id() == game.game_id(); });
    if (known == group->games.end())
      group->games.push_back(game);
    else
      *known = game;
  };
  for (const wire::GameInfo& game : reply.game_info())
    put(game, game.game_type_id(), wire::GAME_TYPE_NORMAL);
  for (const wire::GameInfo& game : reply.relax_game_list())
    put(game, kRelax, wire::GAME_TYPE_RELAX_GAME);
  // Must come before the notice is placed, as the rows are made by this call.
  ShowGroups();
  // Below the first group, and not before it, or it would jump away from the finger.
  const auto rows = challengePnlParent->Rows();
  // The parent is compared so that a refresh with the same first group leaves the notice alone.
  if (!rows.empty() && notice->Parent() != rows.front()) {
    notice->SetParent(rows.front());
    ShowNotice();
  }
  tips->SetActive(!groups_.empty());
  research->SetActive(!groups_.empty());
}

void GameListPanl::ShowGroups() {
  // Rows are matched by the group's key, which ShowGames keeps unique, and each is filled by Init.
  challengePnlParent->Show(groups_, &GameListTypeViewItem::Group::key, &GameListTypeViewItem::Init);
}
