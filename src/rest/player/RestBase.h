#pragma once
#include "net/protocol/content.pb.h"
#include "rest/player/RestTrack.h"
#include "ui/Pending.h"

class RestClock;
class RestCrash;
class RestMusicPnl;
class RestRootNode;
class Trailing;

// The base of what plays in the rest host. It knows its item and its tables, starts tracks, keeps a
// copy of them, and has what all players share: the landscape, the controls that a tap hides, the
// sleep clock and the list of tracks. A player overrides `Init` and calls this one first; it may be
// initialised again.
class RestBase : public Component {
  COMPONENT(RestBase, Component)
 public:
  Optional<RestRootNode> restRootNode;
  wire::RestEnum restType = wire::MEDITATION;
  int id = 0;           // of the player's template
  int restChildId = 0;  // of the track that plays

  Optional<Image> bg;
  Optional<SceneObject> opGo;
  Optional<Trailing> trailing;
  Optional<RestClock> clock;
  Optional<RestMusicPnl> musicPnl;
  Optional<RestCrash> crash;

  virtual void Init(wire::RestEnum type, int parentId, int childId);
  // The host goes, and the music has gone: that is no fault to be told.
  virtual void Close() { SetEnabled(false); }
  // What to ask before all ends: a text, and none while nothing has begun.
  virtual const char* LeaveQuestion() const { return isOn ? "rest.leave" : nullptr; }
  // The user has chosen `restChildId` in the list.
  virtual void ChooseMusic() {}
  // A table of the player's own folder.
  JsonData GetJsonData(std::string_view jsonName) const;
  // Whether tracks begin after what is the same in all of them.
  static bool IsSkipBegin();

 protected:
  // From the device, or from the web while it is fetched.
  void PlayTrack(const RestTrack& track, bool isLooping);
  // It came to nothing: the user is told, once.
  void TellNotLoaded(bool isNew = true);
  void ShowGround(int background);
  void SetOpShow();
  bool isOn = false;  // a track plays, or pauses

 private:
  void ShowCached();
  int playing_ = 0;  // the number of its track
  bool IsShow = true, isBound_ = false;
};
