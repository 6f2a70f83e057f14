/*
 * Sets lamps along the edge of its host and lets a light pattern run round them. OnWake clones the
 * template for each position, and Run dims and lights the clones by their child order, so that
 * order has to follow the edge.
 */
#include "games/game11/Game11Bulbs.h"

namespace game11 {

EXPOSE(Game11Bulbs)

namespace {
constexpr float kInset = 32;
constexpr int kAcross = 12, kDown = 13;  // steps from corner to corner
constexpr float kPace = 0.35f;
}  // namespace

// Clockwise from the upper left corner, as copies of the one in the template.
void Game11Bulbs::OnWake() {
  const Rect board = Host().LocalRect();
  const float width = board.width - 2 * kInset, height = board.height - 2 * kInset;
  const auto add = [&](float x, float y) {
    Host().Child(0)->Clone(&Host())->SetPosition(
        {board.x + kInset + x * width, board.Top() - kInset - y * height});
  };
  const auto part = [](int step, int count) {
    return static_cast<float>(step) / static_cast<float>(count);
  };
  // Each side leaves out its last corner, with which the next side begins. No corner gets two
  // lamps, and there are 12 + 13 + 12 + 13 = 50.
  for (int i = 0; i < kAcross; ++i) add(part(i, kAcross), 0);
  for (int i = 0; i < kDown; ++i) add(1, part(i, kDown));
  for (int i = kAcross; i > 0; --i) add(part(i, kAcross), 1);
  for (int i = kDown; i > 0; --i) add(0, part(i, kDown));
  // The template goes last, since every clone is taken from it.
  Host().Child(0)->Destroy();
}

Routine Game11Bulbs::Run() {
  for (int turn = 0;; ++turn) {
    // A negative difference works too: lamp 1 at turn 5 gives -4, whose remainder is 0.
    for (int i = 0; i < Host().ChildCount(); ++i)
      Host().Child(i)->SetOpacity((i - turn) % 4 == 0 ? 1 : 0.45f);
    co_await Seconds(kPace);
  }
}

}  // namespace game11
