/*
 * Decodes one row of a round table: first the columns common to all games, then those of the
 * game's own `RoundRow` type, found by name at run time.
 */
#include "game/GameRoundConfig.h"

#include "foundation/JsonData.h"

EXPOSE(RoundRow, TargetCount, Fault)
EXPOSE(GameRoundConfig, roundId, ClickRightScore, ClickWrongScore, roundSuccessScore, EndTime,
       UpScore, targetCount, currentRoundMaxWrongCount, GetRow, DecodeJsonData)

namespace {

std::unique_ptr<RoundRow> MakeRow(int gameId) {
  const std::string number = std::to_string(gameId), name = "Game" + number + "RoundConfig";
  const engine::TypeInfo* type = engine::TypeInfo::ByName(name, "game" + number);
  // Checked before the cast below. Otherwise a plain `RoundRow` stands in, which reads nothing and
  // asks for one answer.
  if (!type || !type->Is(RoundRow::typeInfo) || !type->create) {
    engine::Log::WarnOnce("there is no " + name);
    return std::make_unique<RoundRow>();
  }
  return std::unique_ptr<RoundRow>(static_cast<RoundRow*>(type->toObject(type->create(*type))));
}

}  // namespace

void GameRoundConfig::DecodeJsonData(int gameId, const JsonData& json, int id) {
  HOTFIX(gameId, json, id);
  roundId = id;
  // The object is reused, and an empty cell leaves its field alone, so the last round's scores
  // would otherwise carry over. `currentRoundMaxWrongCount` stays, as training sets it for the
  // whole play.
  ClickRightScore = ClickWrongScore = roundSuccessScore = EndTime = UpScore = 0;
  row = MakeRow(gameId);
  try {
    Columns columns(json);
    columns("ClickRightScore", ClickRightScore)("ClickWrongScore", ClickWrongScore);
    columns("PassCorrectScore", roundSuccessScore)("EndTime", EndTime)("UpScore", UpScore);
    row->Read(columns);
    if (const std::string fault = row->Fault(); !fault.empty()) throw std::runtime_error(fault);
  } catch (const std::exception& fault) {
    throw std::runtime_error("Game" + std::to_string(gameId) + "PassConfig, round " +
                             std::to_string(id) + ": " + fault.what());
  }
  // Asked only after `Read`, as a game's count may depend on its cells.
  targetCount = row->TargetCount();
}
