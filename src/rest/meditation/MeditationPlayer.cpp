/*
 * Plays the tracks of a meditation and keeps the slider, the time and the icons in step with the
 * native player. Init reads the tracks and starts one; from then on OnFrame asks the player for
 * its position each frame and recognises the end, a failure or a new round. Buttons, slider and
 * list all end in Play, SeekTo or SetPlayStatu. The last position and the moment it was read are
 * shared by these, and each of them has to keep both up to date.
 */
#include "rest/meditation/MeditationPlayer.h"

#include <algorithm>

#include "engine/controls/Slider.h"
#include "engine/services/Preferences.h"
#include "foundation/device/NativeMusicTools.h"
#include "rest/player/RestClock.h"
#include "rest/player/RestMusicPnl.h"
#include "rest/player/RestRootNode.h"
#include "ui/PointerListener.h"
#include "ui/UIUtils.h"

EXPOSE(MeditationPlayer, musicSlider, alltimeTxt, nowTimeTxt, title, patternIcons, stopIcon,
       playIcon, SwichBtn, retreatBtn, speedBtn, patternBtn, musicListBtn, playType, OnSwich,
       OnChangePlan, OnPattern)

void MeditationPlayer::Init(wire::RestEnum type, int parentId, int childId) {
  HOTFIX(type, parentId, childId);
  RestBase::Init(type, parentId, childId);
  // Init runs again when the voice changes; binding twice would make one tap act twice.
  if (!std::exchange(isBound_, true)) BindButtons();
  tracks_ = RestTrack::Read(GetJsonData("Meditation" + std::to_string(parentId) + "DataConfig"),
                            static_cast<int>(Preferences::GetInt("voiceType")));
  if (tracks_.empty()) {
    TellNotLoaded();
    return restRootNode->Leave();
  }
  // A number that is not among the tracks is replaced by the first, since the methods below use
  // Now() without a check.
  if (!Now()) restChildId = tracks_[0].mapId;
  musicPnl->Fill(tracks_, restChildId);
  clock->Refhresh();
  // OnPattern steps on by one, from SINGLE to LIST, so playback begins in LIST with icons and
  // looping set the usual way. It has to run before Play, which hands the looping on.
  playType = PlayType::SINGLE;
  OnPattern();
  Play(IsSkipBegin());
}

void MeditationPlayer::BindButtons() {
  const auto bind = [this](const Ref<SceneObject>& button, auto action) {
    PointerListener::Get(button)->onClick.Add(this, action);
  };
  constexpr float kJump = 15;
  bind(SwichBtn, [this] { OnSwich(); });
  bind(retreatBtn, [this] { OnChangePlan(-kJump); });
  bind(speedBtn, [this] { OnChangePlan(kJump); });
  bind(patternBtn, [this] { OnPattern(); });
  bind(musicListBtn, [this] { musicPnl->Open(); });
  musicSlider->onChanged.Add(this, [this](float part) {
    // While the finger drags, OnFrame rests and ShowTime leaves the slider alone; only the time
    // text follows. The sound moves on release.
    isChange = true;
    ShowTime(part * Now()->allTime);
  });
  musicSlider->onDone.Add(this, [this] {
    isChange = false;
    SeekTo(musicSlider->Value() * Now()->allTime);
  });
}

const RestTrack* MeditationPlayer::Now() const {
  const auto found = std::ranges::find(tracks_, restChildId, &RestTrack::mapId);
  return found == tracks_.end() ? nullptr : &*found;
}

// ---- Tracks

void MeditationPlayer::ChooseMusic() {
  HOTFIX();
  Play(IsSkipBegin());
}

void MeditationPlayer::Play(bool isBehindBells) {
  const RestTrack& track = *Now();
  ShowGround(track.background);
  title->SetText(track.mapName);
  alltimeTxt->SetText(UIUtils::GetTimeStrToMS(static_cast<int>(track.allTime)));
  musicPnl->Refresh(track.mapId);
  // This has to be cleared before the SeekTo below, which would otherwise call Play again without
  // end.
  isAtEnd_ = false;
  heard_ = 0;
  PlayTrack(track, playType == PlayType::LOOP);
  SetPlayStatu(true);
  ShowTime(0);
  if (isBehindBells) SeekTo(track.beginTime);
}

void MeditationPlayer::PlayEnd() {
  // The current track must be in the list, or this would step beyond its end. After the last
  // track, and in the other modes, playback stops here.
  const auto next = std::ranges::find(tracks_, restChildId, &RestTrack::mapId) + 1;
  if (playType == PlayType::LIST && next != tracks_.end()) {
    restChildId = next->mapId;
    return Play(IsSkipBegin());
  }
  isAtEnd_ = true;
  // With this off, leaving after the end asks no question.
  isOn = false;
  heard_ = 0;
  SetPlayStatu(false);
  ShowTime(0);
}

// ---- The position

void MeditationPlayer::OnFrame() {
  if (!isPlaying || isChange) return;
  NativeMusicTools& music = NativeMusicTools::Instance();
  if (!music.IsPlaying()) {
    // What can't be loaded has not been heard to its end. While the phone was locked nobody looked.
    constexpr double kNearEnd = 3;
    // The time since the last look is added to the last position. For a track of 600 seconds last
    // heard at 300, silence after 298 more gives 598, above 597: it has ended. Silence 5 seconds
    // after the start gives 5: it was not loaded.
    if (heard_ + Clock::BootTime() - heardAt_ > Now()->allTime - kNearEnd) return PlayEnd();
    // Marked as ended, the track is started afresh by the next tap on play or the next seek, not
    // merely resumed.
    isAtEnd_ = true;
    SetPlayStatu(false);
    return TellNotLoaded();
  }
  const double position = music.GetMusicPosition();
  // A repeated track has begun again.
  const bool isAgain = playType == PlayType::LOOP && position + 1 < heard_;
  heard_ = position;
  heardAt_ = Clock::BootTime();
  if (isAgain && IsSkipBegin()) return SeekTo(Now()->beginTime);
  ShowTime(position);
}

// At most once a second: the screen stands still in between.
void MeditationPlayer::ShowTime(double seconds) {
  const int whole = static_cast<int>(seconds);
  if (whole == shown_) return;
  shown_ = whole;
  nowTimeTxt->SetText(UIUtils::GetTimeStrToMS(whole));
  if (!isChange) musicSlider->SetValue(static_cast<float>(seconds) / Now()->allTime, false);
}

void MeditationPlayer::SeekTo(double seconds) {
  // After the end the wanted position is dropped and the track starts over.
  if (isAtEnd_) return Play(IsSkipBegin());
  heard_ = seconds;
  // Seeking in a paused track also resumes it.
  if (!isPlaying) SetPlayStatu(true);
  NativeMusicTools::Instance().SeekToPosition(static_cast<int>(seconds * 1000));
  ShowTime(seconds);
}

// ---- Buttons

void MeditationPlayer::OnSwich() {
  HOTFIX();
  if (isAtEnd_) return Play(IsSkipBegin());
  SetPlayStatu(!isPlaying);
}

void MeditationPlayer::SetPlayStatu(bool isPlay) {
  isPlaying = isPlay;
  // Starting the count anew keeps a pause from being taken for time heard.
  heardAt_ = Clock::BootTime();
  stopIcon->SetActive(!isPlay);
  playIcon->SetActive(isPlay);
  NativeMusicTools& music = NativeMusicTools::Instance();
  if (isPlay)
    music.ContinuePlay();
  else
    music.PauseMusic();
}

void MeditationPlayer::OnChangePlan(float seconds) {
  HOTFIX(seconds);
  // Half a second is left so that a jump can't land on the end: in 600 seconds, 590 plus 15
  // becomes 599.5, and 5 minus 15 becomes 0.
  SeekTo(std::clamp<double>(heard_ + seconds, 0, Now()->allTime - 0.5));
}

void MeditationPlayer::OnPattern() {
  HOTFIX();
  constexpr int kTypes = 3;
  playType = static_cast<PlayType>((static_cast<int>(playType) + 1) % kTypes);
  NativeMusicTools::Instance().SetMusicLooping(playType == PlayType::LOOP);
  // The icons must stand in the order of the enum: LOOP, SINGLE, LIST.
  for (size_t i = 0; i < patternIcons.size(); ++i)
    patternIcons[i]->SetActive(i == static_cast<size_t>(playType));
}
