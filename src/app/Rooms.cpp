#include "app/Rooms.h"

#include "foundation/AudioManager.h"
#include "ui/UIEvents.h"

namespace {

void ConnectSound(AudioManager& audio) {
  UIEvents::clickSound.Add(&audio, [&audio](const std::string& name) {
    if (!audio.IsPlayingSound()) audio.PlaySound(name);
  });
  UIEvents::pageMusic.Add(&audio, [&audio](const std::string& name, const std::string& folder) {
    audio.PlayMusic(name, folder);
  });
  UIEvents::pageClosed.Add(&audio, [&audio] {
    audio.StopMusic();
    audio.ClearAllTempAudio();
  });
}

}  // namespace

void ConnectRooms() { ConnectSound(AudioManager::Instance()); }
