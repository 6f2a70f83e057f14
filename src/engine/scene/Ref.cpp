/*
 * Words the error for an empty reference, cutting the type's name out of the compiler's function
 * signature.
 */
#include "engine/scene/Ref.h"

#include <string>

namespace engine {

EmptyRef::EmptyRef(std::string_view type, Why why)
    : std::logic_error(why == Why::Gone ? "the " + std::string(type) + " is gone"
                                        : "a Ref<" + std::string(type) +
                                              "> was never set (is its field in EXPOSE?)") {}

// "T &engine::Ref<engine::Text>::operator*() const [T = engine::Text]"
void EmptyRef::Throw(std::string_view function, Why why) {
  // Without the closing bracket, the name follows the last colon or space: "[T = engine::Text]"
  // gives "Text".
  function.remove_suffix(1);
  throw EmptyRef(function.substr(function.find_last_of(" :") + 1), why);
}

}  // namespace engine
