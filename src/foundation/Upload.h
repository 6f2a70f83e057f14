#pragma once
#include <string>

#include "engine/scene/Event.h"

// Puts bytes into the object storage under a key, without holding up the app. `done` gets the
// public address; `failed` is called when that came to nothing, and the reason is in the log.
// Whoever reports the address to the server should be a lasting manager: a panel may be gone by
// then.
void Upload(std::string bytes, const std::string& key, engine::Callback<std::string> done,
            engine::Action failed, const std::string& contentType = "application/octet-stream");
