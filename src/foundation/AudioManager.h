#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "foundation/AudioSource.h"

// The name is also that of the folder.
enum class SoundType { Music = 0, Sound = 1 };
enum class MusicSourceMode { Stream = 0, LocalFile = 1 };

// The app's sound effects and its music, and how loud the user wants them:
//
//   AudioManager::Instance().PlayTempSound("GameRight");
//
// Sounds come from "<directory>/Audio/Sound" or "…/Music", else from the common resources.
class AudioManager : public Component {
  COMPONENT(AudioManager, Component)
 public:
  MANAGER(AudioManager)

  static constexpr const char* soundVolumePrefKey = "soundVolume";
  static constexpr const char* musicVolumePrefKey = "musicVolume";
  static constexpr const char* soundMutePrefKey = "soundMute";
  static constexpr const char* musicMutePrefKey = "musicMute";

  // Filled in by the pages' room: where the sounds of the current page lie.
  static std::function<std::string()> currentDirectory;

  // Sounds that replace each other, and the music.
  Ref<AudioSource> soundSource, musicSource;
  // One source a name, for sounds that play side by side.
  Ref<SceneObject> tempAudioParent;

  // ---- What the user wants, kept for the next start. Music is off until it is turned on; where it
  // belongs to what one does, it may be on for that long.
  bool isMusicWelcome = false;
  float GetSoundVolume() const;
  float GetMusicVolume() const;
  void SetSoundVolume(float volume);
  void SetMusicVolume(float volume);
  bool GetSoundMute() const;
  bool GetMusicMute() const;
  void SetSoundMute(bool isMute);
  void SetMusicMute(bool isMute);
  void SetAudioMute(bool isMute);

  // ---- Sound effects
  bool IsPlayingSound() const { return soundSource->IsPlaying(); }
  void PlaySound(std::string_view soundName, std::string_view directoryPath = {},
                 bool isLoop = false);
  // Without a directory the current page's. A loop can stop by itself after `playTime` seconds.
  // The source stays the same for a name: it can be stopped and played again.
  AudioSource* PlayTempSound(std::string_view soundName, std::string_view directoryPath = {},
                             bool isLoop = false, float pitch = 1, float playTime = 0);
  void StopTargetTempSound(std::string_view soundType);
  void ClearAllTempAudio();

  // ---- Music; what played before fades away.
  bool IsPlayingMusic() const { return musicSource->IsPlaying(); }
  AudioClipRef PlayMusic(std::string_view musicName, std::string_view directoryPath = {});
  // A page's own, where it has some: most have none.
  AudioClipRef PlayPageMusic(std::string_view pageName, std::string_view directoryPath);
  void StopMusic();
  void PauseMusic();
  void ResumeMusic();
  // One after the other, over and over.
  void PlayMusicList(std::vector<std::string> allMusicName, std::string directoryPath);
  // Goes on while the app is put aside.
  void PlayMusicInBackground(std::string musicName, bool isLoop, std::string_view directoryPath,
                             MusicSourceMode srcMode);

  void OnWake() override;

 private:
  using Clips = std::unordered_map<std::string, AudioClipRef>;

  AudioClipRef GetClip(std::string_view name, std::string_view directoryPath, SoundType type);
  AudioClipRef GetMusic(std::string_view name, std::string_view directoryPath);
  AudioSource* AddSource(std::string_view name, SceneObject* parent);
  Routine PlayList(std::vector<std::string> names, std::string directoryPath);

  // By name alone, also what was found missing.
  Clips soundClipDict_, musicClipDict_;
  Routine list_;
};
