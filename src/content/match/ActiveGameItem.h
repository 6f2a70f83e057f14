#pragma once
#include "net/protocol/content.pb.h"
#include "ui/RowList.h"

// A day of the match: its game, and whether that is over, on, or to come. The server says so, since
// this clock may be wrong.
class ActiveGameItem : public Component {
  COMPONENT(ActiveGameItem, Component)
 public:
  Ref<Image> tile, gameIcon;
  Ref<Text> matchDay, gameName, matchStatus;
  Ref<SceneObject> today;

  // `isEnabled`: false while the whole match is paused. `isToday`: the one that counts as today's.
  void Init(const wire::ActiveGame& game, bool isEnabled, bool isToday);
  // "On now"; the colour is a style.
  static std::string StatusOf(const wire::ActiveGame& game, int64_t now, std::string& style);
};
