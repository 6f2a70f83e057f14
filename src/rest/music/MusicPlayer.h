#pragma once
#include <string>
#include <vector>

#include "rest/player/RestBase.h"

// Music that goes on until somebody has had enough. One template steps from piece to piece and
// shows a line now and then; the other has a list, and can be paused.
class MusicPlayer : public RestBase {
  COMPONENT(MusicPlayer, RestBase)
 public:
  Ref<Text> title;
  Optional<SceneObject> nextBtn, lastBtn;
  Optional<Text> nowTime, allTime, tip;
  Optional<SceneObject> btnPlay, openIcon, stopIcon, musicListBtn;

  void Init(wire::RestEnum type, int parentId, int childId) override;
  void ChooseMusic() override;
  void ChangeMusic(bool isNext);
  void SwichStute();
  void OnFrame() override;

 private:
  // A line that comes so many seconds after the piece has begun.
  struct Line {
    float showTime = 0;
    std::string textId;
  };
  void BindButtons();
  // -1 when there is no such piece.
  int Place() const;
  void ShowPlaying(bool isPlaying);
  void ShowTip();
  Routine TryAgain();

  std::vector<RestTrack> tracks_;
  std::vector<Line> lines_;  // those that are still to come
  bool isBound_ = false, isPlaying_ = false, isTold_ = false;
  double gameTime_ = 0;  // since the piece has begun
  int shown_ = -1;       // the position, in seconds
  Routine trying_;
};
