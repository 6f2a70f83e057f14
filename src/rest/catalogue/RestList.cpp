/*
 * Builds a tab of things to rest with from a table and opens the player of the one that is tapped.
 * The list cuts the rows into groups, a group fills its entries, and an entry picks its track by
 * the stored voice. A tap may first ask for consent, then asks the server; the reply opens the
 * player, and a copy on the device stands in when no reply comes. A change of voice runs the same
 * build again.
 */
#include "rest/catalogue/RestList.h"

#include <algorithm>

#include "engine/controls/LayoutGroup.h"
#include "engine/services/Preferences.h"
#include "foundation/BundleManager.h"
#include "foundation/MultilingualManager.h"
#include "game/play/SingleGameManager.h"
#include "home/tabs/GameListPanl.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "rest/RestTracks.h"
#include "rest/player/RestRootNode.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

EXPOSE(RestEntry, icon, nameTxt, txtSubname, cacheMark, ground, Click)
EXPOSE(RestGroup, txtTitle, txtSubtitle, heading, itemParent, Init)
EXPOSE(RestList, kind, jsonName, isWide, itemParent, RefreshGroup)

Event<> RestList::voiceChanged;

namespace {

// A text that not every row has.
void Show(Text& text, const JsonData& row, std::string_view column) {
  const std::string& id = row[column].Text();
  text.SetActive(!id.empty());
  if (!id.empty()) text.SetTextId(id);
}

// One track, or one for each voice.
int ChildOf(const JsonData& row) {
  // With voice 1, "11,12" gives 12, while "11" has no second track and falls back to 11. An empty
  // cell gives -1. A negative setting turns into a huge size_t and so also takes the first.
  const std::vector<std::string> voices = Words(row["ChildId"].Text(), ",");
  if (voices.empty()) return -1;
  const auto chosen = static_cast<size_t>(Preferences::GetInt("voiceType"));
  return std::atoi(voices[chosen < voices.size() ? chosen : 0].c_str());
}

}  // namespace

// ---- An entry

void RestEntry::OnWake() {
  PointerListener::Get(ground)->onClick.Add(this, &RestEntry::Click);
  // The number that arrives is ignored: the entry looks for its own file again, whichever track
  // came.
  RestTracks::cached.Add(this, [this](int) { RefreshCacheStatu(); });
}

void RestEntry::OnEnable() { RefreshCacheStatu(); }

void RestEntry::Init(const JsonData& row, wire::RestEnum kind) {
  kind_ = kind;
  id_ = row.TryGetInt("Id", -1);
  // This must come before the icon and the cache mark, which both use the chosen track.
  childId_ = ChildOf(row);
  Show(*nameTxt, row, "Name");
  Show(*txtSubname, row, "Subname");
  const std::string& name = row["IconName"].Text();
  icon->SetSprite("Rest/Sprite/Catalogue/gamelist_" +
                  (name.empty() ? std::to_string(childId_) : name));
  RefreshCacheStatu();
}

void RestEntry::RefreshCacheStatu() { cacheMark->SetActive(RestTracks::IsCached(childId_)); }

void RestEntry::Click() {
  HOTFIX();
  // The name has to match the one RestTracks gives the file, or the hint would ask about another
  // file.
  if (SingleGameManager::GetNeedCacheHint(std::to_string(childId_) + ".mp3"))
    TipManager::OpenTip(TipType::ChooseTip, "463300010", 0, Bind(this, &RestEntry::Play));
  else
    Play();
}

// What is on this device also plays without the server; a reply that comes after the user was told
// that there is none opens nothing. Nor does any once they are elsewhere.
void RestEntry::Play() {
  const auto open = [this](const wire::RequestRestGameIsUse_S2C& reply) {
    // Taking the flag down here means that of two outstanding replies only the first opens a
    // player.
    if (std::exchange(isAwaited_, false) && NodeManager::IsInFront(Host()))
      RestRootNode::LoadRest(reply);
  };
  const auto none = [this](const wire::CommonResult_S2C* refusal) {
    isAwaited_ = false;
    // A refusal is told even if the track is on the device. Without one, the copy decides: if it
    // is there, the player opens with the entry's own numbers instead of those of a reply.
    if (refusal || !RestTracks::IsCached(childId_)) return ServerErrors::Tell(refusal);
    if (NodeManager::IsInFront(Host())) RestRootNode::OpenRest(kind_, id_, childId_);
  };
  isAwaited_ = true;
  wire::RequestRestGameIsUse_C2S request;
  request.set_type(kind_);
  request.set_rest_parent_id(id_);
  request.set_rest_child_id(childId_);
  ground->WaitFor(Request<wire::RequestRestGameIsUse_S2C>(this, request, open, none));
}

// ---- A group

void RestGroup::OnWake() {
  PointerListener::Get(heading)->onClick.Add(this, [this] {
    if (auto* games = Host().GetAbove<GameListPanl>())
      games->typeIntroducePanl->Show(introduction_);
  });
}

void RestGroup::Init(const Rows& group) {
  HOTFIX(group);
  // A group has to stand below a RestList, from which it takes kind and width. The first row is
  // there because RefreshGroup adds one as soon as it makes a group.
  const auto& list = *Host().GetAbove<RestList>();
  introduction_ = list.kind + group.id;
  Show(*txtTitle, group.rows[0], "TitleName");
  Show(*txtSubtitle, group.rows[0], "SubtitleName");
  auto& grid = *itemParent->Get<LayoutGroup>();
  // The cell is widened only when the columns really change, so filling the group again leaves the
  // layout alone.
  if (list.isWide && std::exchange(grid.columns, 1) != 1) {
    grid.cell.x = itemParent->Host().Size().x;
    grid.Changed();
  }
  // The key is the whole "ChildId" text, which stays the same when the voice changes; Init then
  // finds the track for the new voice.
  itemParent->Show(
      group.rows, [](const JsonData& row) { return row["ChildId"].Text(); },
      [&](RestEntry& entry, const JsonData& row) { entry.Init(row, list.Kind()); });
}

// ---- The list

wire::RestEnum RestList::Kind() const {
  wire::RestEnum found = wire::MEDITATION;
  // An unknown name leaves the value untouched, so the kind stays MEDITATION.
  wire::RestEnum_Parse(kind, &found);
  return found;
}

void RestList::OnStart() {
  voiceChanged.Add(this, &RestList::RefreshGroup);
  RefreshGroup();
}

// Rows of one number that follow each other are a group. The newest timers come first.
void RestList::RefreshGroup() {
  HOTFIX();
  std::vector<RestGroup::Rows> groups;
  for (const JsonData& row : BundleManager::Instance().GetCommonJsonData(jsonName, "Rest")) {
    const std::string& id = row["Id"].Text();
    // Ids 1, 1, 2 make two groups, but 1, 2, 1 would make three, so the table has to keep the rows
    // of one Id together.
    if (groups.empty() || groups.back().id != id) groups.push_back({id, {}});
    groups.back().rows.push_back(row);
  }
  // Only the groups change places; the rows inside each keep the table's order.
  if (Kind() == wire::POMODORO) std::ranges::reverse(groups);
  itemParent->Show(groups, &RestGroup::Rows::id, &RestGroup::Init);
}
