/*
 * Plays numbered tracks through a file in the device's audio folder. The file name is built from
 * the number in one place, so the test for a copy, the fetch and the playback agree on it. Playing
 * goes through the fetch, whose callback raises the event with the track's number.
 */
#include "rest/RestTracks.h"

#include "engine/services/Files.h"
#include "foundation/AudioManager.h"
#include "foundation/GlobalVariableUtils.h"
#include "foundation/MiscUtils.h"
#include "foundation/Settings.h"

EXPOSE_RECORD(RestTracks, IsCached, Play)

Event<int> RestTracks::cached;

namespace {
std::string FileOf(int track) { return std::to_string(track) + ".mp3"; }
}  // namespace

bool RestTracks::IsCached(int track) {
  return Files::Exists(GlobalVariableUtils::AudioFolderPath() + FileOf(track));
}

std::string RestTracks::AddressOf(const std::string& data) {
  // A value holding "://" counts as a full address; "music/a.mp3" gets the storage setting and a
  // slash in front.
  return data.find("://") == data.npos ? Settings::Get("storage") + "/" + data : data;
}

std::string RestTracks::Fetch(int track, const std::string& data) {
  // The callback hangs on the lasting stage, not on the screen that asked.
  return MiscUtils::CheckAudio(AddressOf(data), FileOf(track),
                               Bind(&Stage::Lasting(), [track] { cached(track); }));
}

void RestTracks::Play(int track, const std::string& data, bool isLooping) {
  HOTFIX_STATIC(track, data, isLooping);
  AudioManager::Instance().PlayMusicInBackground(Fetch(track, data), isLooping, "CommonResources",
                                                 MusicSourceMode::Stream);
}
