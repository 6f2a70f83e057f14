/*
 * Holds the one set of asset lookups, made on first use.
 */
#include "engine/template/Assets.h"

namespace engine {

Assets& Assets::Current() {
  static Assets assets;
  return assets;
}

}  // namespace engine
