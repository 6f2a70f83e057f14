#include "game/teaching/BaseTeaching.h"
#include "games/game20/Game20Node.h"

namespace game20 {

// Teaches to plant each digit once in every row, column and field.
class Game20Teaching : public TeachingOf<Game20Node> {
  COMPONENT(Game20Teaching, BaseTeaching)
 public:
  Routine Teach() override;

 protected:
  std::string TextOf(const std::string& id) const override;

 private:
  // One after the other, for as long as it is read what a field is.
  Routine ShowFields();
};

EXPOSE(Game20Teaching)

namespace {
constexpr const char* kHint = "game20.hint";
constexpr double kField = 0.7;  // seconds
}  // namespace

Routine Game20Teaching::Teach() {
  HOTFIX_ROUTINE();
  Practice(901);
  co_await ShowHow({game->board}, 2);
  if (!game->HasBlank()) Practice(901);  // with two thumbs, some have filled it already
  Routine showing = Start(ShowFields());
  co_await Say("game20.fields", {game->board}, kField * game->board->Columns());
  showing.Stop();
  game->ShowField(-1);
  game->PlantClash();
  game->SetTask("game20.wrong");
  co_await Follow([this] { return !game->HasClash(); }, {game->board, game->tools});
  game->SetTask(game->task);
  if (game->HasBlank()) co_await ShowHow({game->board, game->tools});
  Practice(902);
  co_await Try(kHint);
}

// Where one clashes, others may seem to be missing.
std::string Game20Teaching::TextOf(const std::string& id) const {
  return BaseTeaching::TextOf(id == kHint && game->HasClash() ? "game20.clash" : id);
}

Routine Game20Teaching::ShowFields() {
  for (int field = 0;; field = (field + 1) % game->board->Columns()) {
    game->ShowField(field);
    co_await Seconds(kField);
  }
}

}  // namespace game20
