/*
 * Turns a row of JSON into a `Game37Model`, mostly by splitting texts into colours and numbers.
 * `SpritId` sets the count: `Pos`, `Size` and `Angle` are read by its indices. A text with too few
 * numbers throws from `at`, and further ones are ignored.
 */
#include "game/kit/Game37Model.h"

#include <algorithm>

#include "foundation/JsonData.h"
#include "foundation/MiscUtils.h"
#include "game/Columns.h"

namespace {

// `Columns` reads cells of a row, so the text is wrapped as the only cell of one.
std::vector<float> Numbers(std::string_view text) {
  std::vector<float> numbers;
  JsonData cell = JsonData::NewObject();
  cell.Set("numbers", text);
  Columns columns(cell);
  columns("numbers", numbers);
  return numbers;
}

std::vector<engine::Color> Colors(const JsonData& list) {
  std::vector<engine::Color> colors;
  for (const JsonData& color : list) colors.push_back(MiscUtils::StrToColor(color.Text(), ','));
  return colors;
}

}  // namespace

Game37Model::Game37Model(const JsonData& row)
    : MapId(row.TryGetInt("MapId")),
      MapName(row["MapName"].Text()),
      ItemColors(Colors(row["ItemColors"])),
      MoreColors(Colors(row["MoreColors"])) {
  // An empty cell leaves the colour that the model has by default.
  if (!row["BgColor"].Text().empty()) BgColor = MiscUtils::StrToColor(row["BgColor"].Text(), ',');
  for (const JsonData& sprite : row["SpritId"]) SpritId.push_back(std::stoi(sprite.Text()));
  for (size_t i = 0; i < SpritId.size(); ++i) {
    const auto pos = Numbers(row["Pos"][i].Text()), size = Numbers(row["Size"][i].Text()),
               angle = Numbers(row["Angle"][i].Text());
    Pos.push_back({pos.at(0), pos.at(1)});
    Size.push_back({size.at(0), size.at(1)});
    Angle.push_back({angle.at(0), angle.at(1), angle.at(2)});
  }
  for (const JsonData& part : row["Parts"]) {
    const std::string& text = part.Text();
    const size_t comma = text.find(',');
    const auto box = Numbers(std::string_view(text).substr(comma + 1));
    // The name ends at the first comma; of the four numbers behind it, two make each pair.
    Parts.push_back({text.substr(0, comma), {box.at(0), box.at(1)}, {box.at(2), box.at(3)}});
  }
}
