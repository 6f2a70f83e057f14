#pragma once
#include <map>
#include <string>

#include "net/protocol/social.pb.h"
#include "ui/Pending.h"
#include "ui/RowList.h"

// The lists of one kind of ranks, side by side: abilities, games, the days or the weeks of the
// match. Coming back to a kind finds what was chosen there.
//
//   ranks->chosen.Add(this, [this](wire::RankType type, int id) { page->Init(type, id); });
//   ranks->Show(wire::GAME_FRIENDS);
class RankClassifyPage : public Component {
  COMPONENT(RankClassifyPage, Component)
 public:
  Ref<RowList> tabs;
  Event<wire::RankType, int> chosen;
  // Which lists there are isn't known yet, and `AskForGames` is to be called for it.
  Event<> asking;

  void Show(wire::RankType rankType);
  Pending AskForGames();
  // Of the list that is chosen.
  std::string ChosenName() const;
  // The days with matches, Monday being 1.
  static constexpr int kFirstMatchDay = 3, kLastMatchDay = 7;

 private:
  void RefreshGameItemList(const wire::GetGameIdList_S2C& reply);
  void ShowTabs(const std::vector<int>& ids);
  void Choose(int id, bool slides = false);

  wire::RankType rankType_ = wire::BRAIN_WORLD;
  std::map<int, int> dic;  // what was chosen of each kind
  std::map<int, std::vector<int>> games_;
};
