#pragma once
#include <string>
#include <vector>

#include "engine/Engine.h"
#include "foundation/JsonData.h"
#include "net/protocol/content.pb.h"

class RowList;
class WaitingButton;

// Something to rest with: a meditation, a piece of music, a timer. A tap asks the server and opens
// its player.
class RestEntry : public Component {
  COMPONENT(RestEntry, Component)
 public:
  Ref<Image> icon;
  Ref<Text> nameTxt, txtSubname;
  // On this device already.
  Ref<SceneObject> cacheMark;
  Ref<WaitingButton> ground;

  void Init(const JsonData& row, wire::RestEnum kind);
  void OnWake() override;
  void OnEnable() override;

 private:
  void Click();
  void Play();
  void RefreshCacheStatu();

  wire::RestEnum kind_ = wire::MEDITATION;
  int id_ = 0, childId_ = 0;
  bool isAwaited_ = false;
};

// Entries of a kind under their title, which tells more about them.
class RestGroup : public Component {
  COMPONENT(RestGroup, Component)
 public:
  Ref<Text> txtTitle, txtSubtitle;
  Ref<SceneObject> heading;
  Ref<RowList> itemParent;

  struct Rows {
    std::string id;
    std::vector<JsonData> rows;
  };
  void Init(const Rows& group);
  void OnWake() override;

 private:
  std::string introduction_;
};

// A tab of the games list: all that there is of one kind. It draws itself wherever it stands:
//
//   <Use template="Prefab/Rest/GameListMusicPnl"/>
class RestList : public Component {
  COMPONENT(RestList, Component)
 public:
  // The name of a `RestEnum`, and of its table.
  std::string kind = "MEDITATION", jsonName = "MeditationConfig";
  // Few enough that each entry has a whole line.
  bool isWide = false;
  Ref<RowList> itemParent;

  // Another voice was chosen: other tracks stand behind the same entries.
  static Event<> voiceChanged;

  wire::RestEnum Kind() const;
  void RefreshGroup();
  void OnStart() override;
};
