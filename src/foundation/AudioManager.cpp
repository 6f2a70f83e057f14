/*
 * Plays sounds on one shared source or on a source per name, and music on a third kind of its own.
 * Clips come through GetClip, which remembers them by name, and volume and mute come from the
 * preferences. A music list is a routine that watches musicSource, so whoever starts or stops
 * other music has to stop list_ first. Background music goes past these sources to the device's
 * own player.
 */
#include "foundation/AudioManager.h"

#include "engine/services/Files.h"
#include "engine/services/Preferences.h"
#include "foundation/BundleManager.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/LogUtils.h"
#include "foundation/device/NativeMusicTools.h"

EXPOSE(AudioManager, Instance, soundSource, musicSource, tempAudioParent, GetSoundVolume,
       GetMusicVolume, SetSoundVolume, SetMusicVolume, GetSoundMute, GetMusicMute, SetSoundMute,
       SetMusicMute, SetAudioMute, IsPlayingSound, PlaySound, PlayTempSound, StopTargetTempSound,
       ClearAllTempAudio, IsPlayingMusic, PlayMusic, StopMusic, PauseMusic, ResumeMusic,
       PlayMusicList, PlayMusicInBackground, (PlaySound, std::string_view),
       (PlayTempSound, std::string_view))

namespace {
constexpr float kMusicFade = 0.4f;
// A note that the next one cuts doesn't click.
constexpr float kSoundFade = 0.05f;
}  // namespace

std::function<std::string()> AudioManager::currentDirectory;

void AudioManager::OnWake() {
  tempAudioParent = SceneObject::Create("AudioParent", &Host());
  soundSource = Host().Add<AudioSource>();
  musicSource = AddSource("BackgroundMusic", &Host());
  musicSource->fadeTime = kMusicFade;
  musicSource->SetLoop(true);
  // The sources know nothing of the preferences, so the stored values are handed to them here and
  // again at each change.
  soundSource->SetVolume(GetSoundVolume());
  soundSource->SetMute(GetSoundMute());
  musicSource->SetVolume(GetMusicVolume());
  musicSource->SetMute(GetMusicMute());
  // Opens the sound device now, so that the first tap need not wait for it.
  const AudioClipRef click = GetClip(GlobalVariableUtils::AudioBtnClick, {}, SoundType::Sound);
  if (click && !GetSoundMute()) click->Play({.volume = 0});
}

AudioSource* AudioManager::AddSource(std::string_view name, SceneObject* parent) {
  return SceneObject::Create(std::string(name), parent)->Add<AudioSource>();
}

// ---- What the user wants

float AudioManager::GetSoundVolume() const {
  return static_cast<float>(Preferences::GetFloat(soundVolumePrefKey, 1));
}
float AudioManager::GetMusicVolume() const {
  return static_cast<float>(Preferences::GetFloat(musicVolumePrefKey, 1));
}
bool AudioManager::GetSoundMute() const { return Preferences::GetInt(soundMutePrefKey, 0) == 1; }
bool AudioManager::GetMusicMute() const {
  // The default counts while nothing is stored: it is 1, muted, unless music is welcome. A stored
  // choice wins over isMusicWelcome either way.
  return Preferences::GetInt(musicMutePrefKey, !isMusicWelcome) == 1;
}

void AudioManager::SetSoundVolume(float volume) {
  Preferences::SetFloat(soundVolumePrefKey, volume);
  soundSource->SetVolume(volume);
}

void AudioManager::SetMusicVolume(float volume) {
  Preferences::SetFloat(musicVolumePrefKey, volume);
  musicSource->SetVolume(volume);
}

void AudioManager::SetSoundMute(bool isMute) {
  Preferences::SetInt(soundMutePrefKey, isMute);
  soundSource->SetMute(isMute);
  // Each named source carries its own mute, so those already playing have to be told one by one.
  for (AudioSource* source : tempAudioParent->GetAllBelow<AudioSource>()) source->SetMute(isMute);
}

void AudioManager::SetMusicMute(bool isMute) {
  Preferences::SetInt(musicMutePrefKey, isMute);
  musicSource->SetMute(isMute);
}

void AudioManager::SetAudioMute(bool isMute) {
  SetSoundMute(isMute);
  SetMusicMute(isMute);
}

// ---- Sound effects

AudioClipRef AudioManager::GetClip(std::string_view name, std::string_view directoryPath,
                                   SoundType type) {
  // Two dictionaries, so that a sound and a piece of music may share a name.
  Clips& clips = type == SoundType::Music ? musicClipDict_ : soundClipDict_;
  const std::string key(name);
  // The directory matters on the first request for a name. Later ones get the same clip, or the
  // same null, whatever directory they give.
  if (const auto known = clips.find(key); known != clips.end()) return known->second;
  const char* folder = type == SoundType::Music ? "Music" : "Sound";
  const std::string bytes = BundleManager::Instance().GetAudioClip(name, folder, directoryPath);
  // Missing music gives no warning here, since PlayPageMusic asks for pages that have none;
  // GetMusic logs it where it was expected.
  if (bytes.empty() && !key.empty() && type == SoundType::Sound)
    engine::Log::WarnOnce("there is no sound " + key);
  return clips[key] = AudioClip::Load(bytes, key);
}

void AudioManager::PlaySound(std::string_view soundName, std::string_view directoryPath,
                             bool isLoop) {
  const AudioClipRef clip = GetClip(soundName, directoryPath, SoundType::Sound);
  // Returns before Stop, so a missing sound leaves the one now playing alone.
  if (!clip) return LogUtils::Log("要播放的音效文件不存在：" + std::string(soundName), true);
  soundSource->Stop();
  soundSource->clip = clip;
  soundSource->SetLoop(isLoop);
  soundSource->Play();
}

AudioSource* AudioManager::PlayTempSound(std::string_view soundName, std::string_view directoryPath,
                                         bool isLoop, float pitch, float playTime) {
  // Callers must reckon with null for an empty name. A name without a file still gets a source,
  // with a null clip.
  if (soundName.empty()) return nullptr;
  // Held in a local string, because GetClip below gets a mere view of it.
  const std::string page = directoryPath.empty() && currentDirectory ? currentDirectory() : "";
  // The name of the object is the key: playing a name again cuts its earlier sound, while other
  // names go on.
  SceneObject* object = tempAudioParent->Find(soundName);
  AudioSource* source =
      object ? object->Get<AudioSource>() : AddSource(soundName, tempAudioParent.Get());
  source->fadeTime = kSoundFade;
  source->Stop();
  source->clip = GetClip(soundName, directoryPath.empty() ? page : directoryPath, SoundType::Sound);
  source->SetLoop(isLoop);
  source->SetPitch(pitch);
  // Read anew each time, as a source found by name may date from before the user changed them.
  source->SetVolume(GetSoundVolume());
  source->SetMute(GetSoundMute());
  // The play time counts for loops; other sounds get 0 whatever was asked.
  source->Play(isLoop ? playTime : 0);
  return source;
}

void AudioManager::StopTargetTempSound(std::string_view soundType) {
  if (soundType.empty()) return;
  // The source is stopped but kept, so pointers handed out by PlayTempSound stay good until
  // ClearAllTempAudio.
  if (SceneObject* object = tempAudioParent->Find(soundType)) object->Get<AudioSource>()->Stop();
}

void AudioManager::ClearAllTempAudio() {
  for (SceneObject* object : tempAudioParent->Children()) {
    // Forgets remembered misses too, so the next page can find the name in its own directory. It
    // comes before Destroy because it needs the object's name.
    soundClipDict_.erase(object->Name());
    object->Destroy();
  }
}

// ---- Music

AudioClipRef AudioManager::GetMusic(std::string_view name, std::string_view directoryPath) {
  AudioClipRef clip = GetClip(name, directoryPath, SoundType::Music);
  if (!clip) LogUtils::Log("要播放的音乐文件不存在：" + std::string(name), true);
  return clip;
}

AudioClipRef AudioManager::PlayMusic(std::string_view musicName, std::string_view directoryPath) {
  const AudioClipRef clip = GetMusic(musicName, directoryPath);
  if (!clip) return nullptr;
  // Otherwise the list would take the Stop below for the end of its piece and put its next one on
  // the source.
  list_.Stop();
  musicSource->Stop();
  musicSource->clip = clip;
  // A list before this may have switched looping off.
  musicSource->SetLoop(true);
  musicSource->Play();
  return clip;
}

AudioClipRef AudioManager::PlayPageMusic(std::string_view pageName,
                                         std::string_view directoryPath) {
  // Asks GetClip and not GetMusic, so that a page without music isn't logged as an error. The clip
  // is remembered, so PlayMusic doesn't load it again.
  const bool hasSome = GetClip(pageName, directoryPath, SoundType::Music) != nullptr;
  return hasSome ? PlayMusic(pageName, directoryPath) : nullptr;
}

void AudioManager::StopMusic() {
  list_.Stop();
  musicSource->Stop();
}
void AudioManager::PauseMusic() { musicSource->Pause(); }
void AudioManager::ResumeMusic() { musicSource->UnPause(); }

void AudioManager::PlayMusicList(std::vector<std::string> allMusicName, std::string directoryPath) {
  StopMusic();
  // An empty list just stops the music; in PlayList it would mean a remainder by zero.
  if (!allMusicName.empty())
    list_ = Start(PlayList(std::move(allMusicName), std::move(directoryPath)));
}

// The names are taken by value, as the routine lives on long after its caller has returned.
Routine AudioManager::PlayList(std::vector<std::string> names, std::string directoryPath) {
  // Three names go 0, 1, 2, 0 and so on, until list_ is stopped or a piece is missing.
  for (size_t i = 0;; i = (i + 1) % names.size()) {
    const AudioClipRef clip = GetMusic(names[i], directoryPath);
    if (!clip) co_return;
    musicSource->clip = clip;
    // A looping piece wouldn't end, and the wait below would last for good.
    musicSource->SetLoop(false);
    musicSource->Play();
    // Waits a frame before the first look, so each round yields even if a piece doesn't start. A
    // paused piece counts as unfinished, or PauseMusic would skip to the next.
    do {
      co_await NextFrame();
    } while (musicSource->IsPlaying() || musicSource->IsPaused());
  }
}

void AudioManager::PlayMusicInBackground(std::string musicName, bool isLoop,
                                         std::string_view directoryPath, MusicSourceMode srcMode) {
  if (musicName.empty()) return LogUtils::Log("播放音乐名不可为空：" + musicName, true);
  // A local file is copied out of the bundle first, as the player wants a path; in the other mode
  // the name is passed on as it is.
  if (srcMode == MusicSourceMode::LocalFile) {
    // Looked up as a sound, so it comes from the "Sound" folder and is remembered there.
    const AudioClipRef clip = GetClip(musicName, directoryPath, SoundType::Sound);
    const auto path = Files::Join(Files::DataFolder() + "/recordings", musicName + ".wav");
    if (!clip || !path) return LogUtils::Log("要播放的音乐文件不存在：" + musicName, true);
    // The player goes by what is inside, whatever the ending says.
    if (!Files::Exists(*path)) Files::Write(*path, clip->Bytes());
    // From here on the name is the path of the copy, which later calls with the same name use
    // again.
    musicName = *path;
  }
  NativeMusicTools& player = NativeMusicTools::Instance();
  player.PlayMusic(musicName);
  player.SetMusicLooping(isLoop);
}
