#pragma once
#include <string_view>

#include "engine/text/Text.h"

// Words on one line: in this size, or smaller until they are no wider than that.
void ShowFitted(engine::Text& text, std::string_view words, float size, float width);
