#include "engine/template/Assets.h"

// Stands in until the template reader is part of the engine, which then takes its place.
__attribute__((weak)) engine::SceneObject* engine::Template::Create(std::string_view path,
                                                                    SceneObject* parent) {
  return nullptr;
}
__attribute__((weak)) void engine::Template::LoadStyles(std::string_view source) {}
__attribute__((weak)) void engine::Template::ForgetAll() {}
