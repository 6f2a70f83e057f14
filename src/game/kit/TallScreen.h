#pragma once

namespace engine {
class SceneObject;
}

// Games are drawn for a screen of 1920 units. On taller ones the board and all that lies below it
// move down together by half of what is left, towards the thumbs and the scenery; boards that a
// height limits get the other half. A game with a part that stretches from the task line down to
// the lower edge fills the screen by itself.
struct TallScreen {
  static void Share(engine::SceneObject& game);
  // The same for a page of questions: all that hangs from its upper edge moves down.
  static void Lower(engine::SceneObject& page);
  // Whether its parts move down here.
  static bool IsShared(const engine::SceneObject& game);
  // By how much the parts of that game move down.
  static float ShiftOf(const engine::SceneObject& game);
};
