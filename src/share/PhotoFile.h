#pragma once
#include <string>

#include "engine/draw/Picture.h"
#include "engine/scene/Event.h"

// Reads a photo that the user picked, on a worker; none for what is no picture. No callback without
// a path. With `square` its middle, at most so many pixels wide.
void LoadPhoto(const std::string& path, engine::Callback<const engine::Picture&> done,
               int square = 0);
