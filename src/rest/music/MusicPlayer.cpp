/*
 * Plays pieces of music in a loop until the user steps on, chooses another or leaves. Init, the
 * arrows and the list all set the current number and go through ChooseMusic, which resets the
 * counters and lines and starts the sound. OnFrame then shows due lines and the position, and
 * notices when the player has fallen silent. Controls differ between templates, so many parts are
 * tested before use.
 */
#include "rest/music/MusicPlayer.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "foundation/device/NativeMusicTools.h"
#include "rest/player/RestClock.h"
#include "rest/player/RestMusicPnl.h"
#include "rest/player/RestRootNode.h"
#include "ui/PointerListener.h"
#include "ui/UIUtils.h"

EXPOSE(MusicPlayer, title, nextBtn, lastBtn, nowTime, allTime, tip, btnPlay, openIcon, stopIcon,
       musicListBtn, ChangeMusic, SwichStute)

void MusicPlayer::Init(wire::RestEnum type, int parentId, int childId) {
  HOTFIX(type, parentId, childId);
  RestBase::Init(type, parentId, childId);
  if (!std::exchange(isBound_, true)) BindButtons();
  tracks_ = RestTrack::Read(GetJsonData("Music" + std::to_string(parentId) + "DataConfig"));
  if (tracks_.empty()) {
    TellNotLoaded();
    return restRootNode->Leave();
  }
  // An unknown number becomes the first piece; ChooseMusic uses the place as an index and needs
  // one that exists.
  if (Place() < 0) restChildId = tracks_[0].mapId;
  if (musicPnl) musicPnl->Fill(tracks_, restChildId);
  clock->Refhresh();
  ChooseMusic();
}

void MusicPlayer::BindButtons() {
  // Where meditations have their settings.
  clock->btnSwich->Pin(NAN, 56, 104, NAN);
  PointerListener::SetClick(nextBtn, this, [this] { ChangeMusic(true); });
  PointerListener::SetClick(lastBtn, this, [this] { ChangeMusic(false); });
  PointerListener::SetClick(btnPlay, this, [this] { SwichStute(); });
  PointerListener::SetClick(musicListBtn, this, [this] { musicPnl->Open(); });
}

int MusicPlayer::Place() const {
  const auto found = std::ranges::find(tracks_, restChildId, &RestTrack::mapId);
  return found == tracks_.end() ? -1 : static_cast<int>(found - tracks_.begin());
}

// From one end to the other, too.
void MusicPlayer::ChangeMusic(bool isNext) {
  HOTFIX(isNext);
  const int count = static_cast<int>(tracks_.size());
  // Going back adds count - 1, because % would give a negative result for -1. With five pieces,
  // back from place 0 is (0 + 4) % 5 = 4, and on from 4 is 0.
  const int place = (Place() + (isNext ? 1 : count - 1)) % count;
  restChildId = tracks_[static_cast<size_t>(place)].mapId;
  ChooseMusic();
}

void MusicPlayer::ChooseMusic() {
  HOTFIX();
  const RestTrack& track = tracks_[static_cast<size_t>(Place())];
  ShowGround(track.background);
  title->SetText(track.mapName);
  if (allTime) allTime->SetText("/" + UIUtils::GetTimeStrToMS(static_cast<int>(track.allTime)));
  gameTime_ = 0;
  shown_ = -1;
  lines_.clear();
  if (tip) {
    tip->Host().SetOpacity(0);
    // The lines belong to the template's number, not to the piece, and start over with each piece.
    // They are taken from the front, so the table must be sorted by "AppearTime".
    for (const JsonData& row : GetJsonData("Music" + std::to_string(id) + "TipsConfig"))
      lines_.push_back({row.TryGetFloat("AppearTime"), row.TryGetString("LanguageId")});
  }
  // A retry still waiting would start the new piece a second time. Clearing isTold_ lets a failure
  // of this piece be told again.
  trying_.Stop();
  isTold_ = false;
  PlayTrack(track, true);
  ShowPlaying(true);
}

// Where no button plays.
Routine MusicPlayer::TryAgain() {
  constexpr double kBetween = 10;
  co_await RealSeconds(kBetween);
  PlayTrack(tracks_[static_cast<size_t>(Place())], true);
  ShowPlaying(true);
}

void MusicPlayer::SwichStute() {
  HOTFIX();
  NativeMusicTools& music = NativeMusicTools::Instance();
  if (isPlaying_)
    music.PauseMusic();
  else
    music.ContinuePlay();
  ShowPlaying(!isPlaying_);
}

void MusicPlayer::ShowPlaying(bool isPlaying) {
  isPlaying_ = isPlaying;
  // A pause doesn't clear isOn, so leaving still asks; TellNotLoaded clears it after a failure.
  isOn |= isPlaying;
  if (openIcon) openIcon->SetActive(isPlaying);
  if (stopIcon) stopIcon->SetActive(!isPlaying);
}

void MusicPlayer::OnFrame() {
  if (!isPlaying_) return;
  NativeMusicTools& music = NativeMusicTools::Instance();
  // A loop has no end: it couldn't be loaded.
  if (!music.IsPlaying()) {
    ShowPlaying(false);
    if (!btnPlay) trying_ = Start(TryAgain());
    // The exchange gives false the first time, so the message appears once and repeated tries stay
    // silent.
    return TellNotLoaded(!std::exchange(isTold_, true));
  }
  // Counted from frames while playing, not taken from the position, which falls back to 0 with
  // each round; so the lines come once and wait during a pause.
  gameTime_ += Clock::Delta();
  ShowTip();
  // At most once a second: the screen stands still in between.
  const int seconds = static_cast<int>(music.GetMusicPosition());
  if (!nowTime || seconds == shown_) return;
  shown_ = seconds;
  nowTime->SetText(UIUtils::GetTimeStrToMS(seconds));
}

void MusicPlayer::ShowTip() {
  constexpr float kStands = 6, kFade = 0.8f;
  if (lines_.empty() || lines_.front().showTime >= gameTime_) return;
  tip->SetTextId(lines_.front().textId);
  lines_.erase(lines_.begin());
  // A line takes 0.8 seconds to appear, stands for 6 - 1.6 = 4.4 and fades in 0.8, six in all.
  Tween::Opacity(tip->Host(), 1, kFade)
      .From(0.f)
      .Then(Tween::Opacity(tip->Host(), 0, kFade).Delay(kStands - 2 * kFade));
}
