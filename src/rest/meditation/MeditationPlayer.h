#pragma once
#include <vector>

#include "rest/player/RestBase.h"

namespace engine {
class Slider;
}

// Guided meditations: the tracks of the chosen voice, one after the other, once, or again and
// again. The position is that of the sound itself.
class MeditationPlayer : public RestBase {
  COMPONENT(MeditationPlayer, RestBase)
 public:
  enum class PlayType { LOOP = 0, SINGLE = 1, LIST = 2 };

  Ref<Slider> musicSlider;
  Ref<Text> alltimeTxt, nowTimeTxt, title;
  // One for each way to play.
  std::vector<Ref<SceneObject>> patternIcons;
  Ref<SceneObject> stopIcon, playIcon;
  Ref<SceneObject> SwichBtn, retreatBtn, speedBtn, patternBtn, musicListBtn;
  PlayType playType = PlayType::LIST;

  void Init(wire::RestEnum type, int parentId, int childId) override;
  void ChooseMusic() override;
  void OnSwich();
  void OnChangePlan(float seconds);
  void OnPattern();
  void OnFrame() override;

 private:
  void BindButtons();
  const RestTrack* Now() const;
  // From the beginning, or from behind the bells: they call, and would wake whom the last track has
  // sent to sleep.
  void Play(bool isBehindBells);
  void PlayEnd();
  void SetPlayStatu(bool isPlay);
  void SeekTo(double seconds);
  void ShowTime(double seconds);

  std::vector<RestTrack> tracks_;
  bool isPlaying = false, isAtEnd_ = false, isChange = false, isBound_ = false;
  double heard_ = 0;    // the last position
  double heardAt_ = 0;  // when that was
  int shown_ = -1;      // in seconds
};
