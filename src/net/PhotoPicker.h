#pragma once
#include <functional>
#include <string>

#include "engine/draw/Picture.h"
#include "engine/scene/Event.h"

// A photo from the user's own collection, for the picture slots.
class PhotoPicker {
 public:
  // The device's picker: gives the photo's path, or the empty text when the user cancels. Filled in
  // by the app.
  static std::function<void(engine::Callback<const std::string&>)> pick;

  // Reads it on a worker. No callback for what is no picture.
  static void Load(const std::string& path, engine::Callback<const engine::Picture&> done);
};
