/*
 * Connects the breathing figure with the wheels that set its times, and plays music beside it.
 * InitGameDataAndPnl passes the row's times on, and RoundStart resets both parts before it starts
 * the breathing. PlayMusic then runs alongside and follows the mute switch until the game closes.
 */
#include "games/game38/Game38Node.h"

#include "foundation/AudioManager.h"
#include "foundation/MiscUtils.h"
#include "foundation/Settings.h"
#include "foundation/device/NativeMusicTools.h"

namespace game38 {

EXPOSE(Game38Node, caManeger, operation, path)

void Game38Node::InitGameDataAndPnl() {
  HOTFIX();
  const JsonData row = Chosen();
  // The row counts its times in phase order, but Init takes both breaths before both holds. Times
  // 4, 7, 8, 0 mean inhale 4, hold 7, exhale 8 and no second hold.
  caManeger->Init(row.TryGetInt("Time1"), row.TryGetInt("Time3"), row.TryGetInt("Time2"),
                  row.TryGetInt("Time4"));
  // Comes after the call above, because the wheels take their first numbers from caManeger.
  operation->Init(*caManeger);
}

void Game38Node::RoundStart() {
  HOTFIX();
  caManeger->Refresh();
  operation->Refresh();
  (void)Start(caManeger->Breathe());
  if (currentGamePage) (void)Start(PlayMusic());
}

// The switch in the menu silences it, too.
Routine Game38Node::PlayMusic() {
  const auto isMute = [] { return AudioManager::Instance().GetMusicMute(); };
  const auto isLoud = [] { return !AudioManager::Instance().GetMusicMute(); };
  // Without a word from the user there is music here: it helps.
  AudioManager::Instance().isMusicWelcome = true;
  NativeMusicTools::Instance().StopMusic(true);
  co_await RealSeconds(0.2);
  co_await Until(isLoud);
  const std::string music =
      MiscUtils::CheckAudio(Settings::Get("storage") + "/" + path, "game38Bg.mp3");
  AudioManager::Instance().PlayMusicInBackground(music, true, "CommonResources",
                                                 MusicSourceMode::Stream);
  while (true) {
    co_await Until(isMute);
    NativeMusicTools::Instance().PauseMusic();
    co_await Until(isLoud);
    NativeMusicTools::Instance().ContinuePlay();
  }
}

void Game38Node::Close() {
  HOTFIX();
  NativeMusicTools::Instance().StopMusic(true);
  // Takes back what PlayMusic set, so the welcome for music ends with this game.
  AudioManager::Instance().isMusicWelcome = false;
  RelaxGame::Close();
}

Gesture Game38Node::Answer(bool right) {
  if (operation->IsShown()) {
    SceneObject& wheel = operation->items.front()->Host();
    const float up = caManeger->inhaleTime > 1 ? 40 : -40;  // where there is a number left
    return Gesture::Stroke({{wheel, {0, -up}}, {wheel, {0, up}}}, 1, 0.5f);
  }
  if (operation->onSet) return {*operation->clickParent, 0.5f};  // a wheel is to be turned
  // The count is captured when the gesture is made, so the wait ends at the next breath and not at
  // the one already running.
  return Gesture::Wait(*this, [this, now = caManeger->num] { return caManeger->num > now; });
}

}  // namespace game38
