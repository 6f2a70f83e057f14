#pragma once
#include "net/protocol/social.pb.h"
#include "share/UserRow.h"

// A place in a list: the first three have a medal.
class RankInfoItem : public UserRow {
  COMPONENT(RankInfoItem, UserRow)
 public:
  Ref<Text> rankNumTxt, score;
  Ref<Image> rankNumImg;
  // Behind the user's own row.
  Optional<SceneObject> own;

  void Init(const wire::RankInfo& info, wire::RankType rankType);
  // What stands in its place; empty for none.
  static std::string PlaceText(const wire::RankInfo& info, wire::RankType rankType, bool isOwn);
  static std::string ScoreText(const wire::RankInfo& info, wire::RankType rankType);
};
