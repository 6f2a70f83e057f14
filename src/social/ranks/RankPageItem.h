#pragma once
#include <map>

#include "net/protocol/social.pb.h"
#include "ui/RowList.h"
#include "ui/WaitingPage.h"

class RankClassifyPage;
class RankInfoItem;

// One list of ranks at a time, with the user's own row below it. Each is asked for once; those of
// the match, which move, whenever they are shown.
//
//   <Use name="rankPageItem" template="Prefab/Social/RankPage" top="480" bottom="0"/>
//
//   rankPageItem->Init(wire::BRAIN_WORLD, wire::MEMORY);
class RankPageItem : public Component {
  COMPONENT(RankPageItem, Component)
 public:
  Ref<RowList> rankListParent;
  Ref<RankInfoItem> selfRankItem;
  Ref<SceneObject> view, card, foot, noRank, btnFriends;
  Ref<WaitingPage> silence;
  Ref<Text> noRankTxt;
  // The owner's: only a list that is there can be shared.
  Optional<SceneObject> btnShare;

  static bool IsMatch(wire::RankType type) { return type >= wire::BRAIN_ACTIVE_TODAY; }
  static bool IsAmongFriends(wire::RankType type) {
    return type == wire::BRAIN_FRIENDS || type == wire::GAME_FRIENDS;
  }
  static bool IsOfGames(wire::RankType type) {
    return type == wire::GAME_WORLD || type == wire::GAME_FRIENDS;
  }

  // Of games, 0 is an empty list: none has one yet.
  void Init(wire::RankType rankType, int rankId);
  // Until these know which list comes next.
  void WaitFor(RankClassifyPage& lists);
  // Null until it has come.
  const wire::RankList_S2C* List() const;
  // Its place in the list; only whole rows count.
  int FirstInSight() const;
  void OnWake() override;

 private:
  void SendMessageRankList();
  Pending Ask();
  void RefreshRankList(const wire::RankList_S2C& reply);
  void ShowRows(const wire::RankList_S2C& list);
  void ShowOnly(SceneObject* shown);

  wire::RankType rankType_ = wire::BRAIN_WORLD;
  int rankId_ = 0;  // -1: not known yet
  std::map<std::pair<int, int>, wire::RankList_S2C> known_;
};
