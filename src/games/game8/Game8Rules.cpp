/*
 * Reads and checks the rows of the slide game, works out where slides and fences go, and draws the
 * colours of rings. Fault guards what the other code relies on: three values in PlusSpeed and a
 * bar high enough for the rings' speed.
 */
#include "games/game8/Game8Rules.h"

#include "foundation/JsonData.h"
#include "foundation/MiscUtils.h"

namespace game8 {

EXPOSE(Game8RoundConfig, TrackCnt, PlusSpeed, AckHight, AckPosY, FanceScal, AckRightScore)

void Game8RoundConfig::Read(Columns& row) {
  row("TrackCnt", TrackCnt)("PlusSpeed", PlusSpeed)("AckHight", AckHight)("AckPosY", AckPosY);
  row("FanceScal", FanceScal)("AckRightScore", AckRightScore);
  // The field's default of 0 wouldn't tell a missing cell from a real zero, so the cell itself is
  // asked for.
  if (!row.Cell("AckRightScore")) throw std::runtime_error("AckRightScore is missing");
}

std::string Game8RoundConfig::Fault() const {
  if (TrackCnt < 2 || TrackCnt > 4) return "there are two to four slides";
  // Has to come before the checks below, which read all three entries.
  if (PlusSpeed.size() != 3) return "PlusSpeed is a speed and two intervals";
  if (MoveSpeed() < 400) return "one waits too long for the first ring";
  if (PlusSpeed[1] < 0.5f || PlusSpeed[1] > PlusSpeed[2]) return "nobody can follow this pace";
  // A frame takes a tenth of a second at most.
  if (AckHight < MoveSpeed() / 10) return "rings could jump over the bar";
  return {};
}

std::vector<Game8Color> ReadColors(const JsonData& table) {
  std::vector<Game8Color> colors;
  for (const JsonData& row : table)
    colors.push_back({row.TryGetInt("TrackID"),
                      MiscUtils::StrToColor(row["TrackColor"].Text(), ','),
                      MiscUtils::StrToColor(row["BulletColor"].Text(), ',')});
  return colors;
}

Game8Layout LayOut(float width, int tracks, float fenceScale) {
  const auto count = static_cast<float>(tracks);
  Game8Layout layout;
  // There is one more fence than slides. A width of 1000 with 3 slides and a scale of 0.5 gives
  // 1000 / 5, so slides are 200 wide and fences 100.
  layout.track = width / (fenceScale * (count + 1) + count);
  layout.fence = layout.track * fenceScale;
  float x = -width / 2 + layout.fence / 2;
  // In that example the fences lie at -450, -150, 150 and 450, the slides at -300, 0 and 300.
  for (int i = 0; i <= tracks; ++i, x += layout.track + layout.fence) {
    layout.fences.push_back(x);
    if (i < tracks) layout.tracks.push_back(x + (layout.track + layout.fence) / 2);
  }
  return layout;
}

// The result refers into colors and is valid only as long as that vector is unchanged. Without a
// value in passes the whole table takes part, even colours that no slide has.
const Game8Color& DrawRing(const std::vector<Game8Color>& colors, int trackId,
                           std::optional<bool> passes, engine::Random& chance) {
  std::vector<const Game8Color*> pool;
  for (const Game8Color& color : colors)
    if (!passes || *passes == (color.TrackID == trackId)) pool.push_back(&color);
  return *pool.at(static_cast<size_t>(chance.Range(0, static_cast<int>(pool.size()))));
}

}  // namespace game8
