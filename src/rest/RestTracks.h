#pragma once
#include <string>

#include "engine/Engine.h"

// The tracks to rest with, known by their numbers ("MapId"). They are played from the storage and
// kept on the device for the next time:
//
//   RestTracks::Play(2110, row["Data"].Text(), true);
//   RestTracks::cached.Add(this, [this](int track) { … });  // one has arrived
struct RestTracks {
  RECORD(RestTracks)

  static Event<int> cached;
  static bool IsCached(int track);
  // Begins to fetch it, unless it is there or on its way. What it returns can be played now.
  static std::string Fetch(int track, const std::string& data);
  static void Play(int track, const std::string& data, bool isLooping);
  // A path below the storage; a full address stays as it is.
  static std::string AddressOf(const std::string& data);
};
