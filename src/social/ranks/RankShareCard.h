#pragma once
#include "engine/Engine.h"

class RankInfoItem;
class RankPageItem;
class RowList;

// A list of ranks as a picture to share: what it is called, the rows that are in sight, as far as
// they are whole, and the user's own.
class RankShareCard : public Component {
  COMPONENT(RankShareCard, Component)
 public:
  Ref<Text> nameTxt;
  Ref<SceneObject> column, card, who;
  Ref<RowList> rows;
  Ref<RankInfoItem> own;

  // False as long as there is no list.
  bool Show(const std::string& name, const RankPageItem& page);
};
