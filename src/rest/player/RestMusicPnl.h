#pragma once
#include <string>

#include "rest/player/RestTrack.h"
#include "ui/PopUp.h"
#include "ui/RowList.h"

// A track in the list: its number, or a sign while it plays, and whether it is on this device.
class RestMusicItem : public Component {
  COMPONENT(RestMusicItem, Component)
 public:
  Ref<SceneObject> carshTip, idIcon;
  Ref<Text> idTxt, nameTxt, musicTimeTxt;
  int mapId = 0;

  void Init(const RestTrack& track, int number);
  void Refresh(int playing);
};

// The tracks of a player, over its lower half. Chosen on a phone's own data, a track that would
// have to be fetched is asked about first. The list closes by itself.
class RestMusicPnl : public PopUp {
  COMPONENT(RestMusicPnl, PopUp)
 public:
  Ref<Text> countText;
  Ref<RowList> musicItemParent;
  Event<int> chosen;

  void Fill(const std::vector<RestTrack>& tracks, int playing);
  void Refresh(int playing);
  void Open() override;

 private:
  void Choose(RestMusicItem& item);
  Routine CloseSoon();
  int playing_ = 0;
  Routine closing_;
};
