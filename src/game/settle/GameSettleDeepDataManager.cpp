/*
 * Turns a statistics message into an ordered list of lines by means of reflection. The game id
 * picks both the record inside the message and the rows of a table, and each row names a field,
 * the place of its line and its label. The charted history stays behind in `ListPots` and its
 * scale in `ListUnit`, for the caller to read after the call.
 */
#include "game/settle/GameSettleDeepDataManager.h"

#include "foundation/BundleManager.h"
#include "net/protocol/statistics.pb.h"

EXPOSE_RECORD(GameSettleDeepLineEntity, LanId, Val, ExtraParam)
EXPOSE_RECORD(GameSettleDeepDataManager, ListPots)

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

namespace {

// By the name that tables know it by.
const FieldDescriptor* FieldOf(const Message& record, const std::string& name) {
  const auto& type = *record.GetDescriptor();
  for (int i = 0; i < type.field_count(); ++i)
    if (type.field(i)->json_name() == name) return type.field(i);
  return nullptr;
}

float NumberIn(const Message& record, const FieldDescriptor& field) {
  const auto& fields = *record.GetReflection();
  switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_INT32:
      return static_cast<float>(fields.GetInt32(record, &field));
    case FieldDescriptor::CPPTYPE_INT64:
      return static_cast<float>(fields.GetInt64(record, &field));
    case FieldDescriptor::CPPTYPE_FLOAT:
      return fields.GetFloat(record, &field);
    case FieldDescriptor::CPPTYPE_DOUBLE:
      return static_cast<float>(fields.GetDouble(record, &field));
    default:
      // Other types, strings, bools and unsigned numbers among them, count as 0.
      return 0;
  }
}

}  // namespace

std::vector<GameSettleDeepLineEntity> GameSettleDeepDataManager::GetDepthDataById(
    const wire::ReportGameDepthData_S2C& rgdd) {
  const std::string id = std::to_string(rgdd.game_id());
  const Message& all = rgdd.game_depth_data();
  // For game 12 this looks for a field with the JSON name "game12DepthData".
  const FieldDescriptor* game = FieldOf(all, "game" + id + "DepthData");
  if (!game || !all.GetReflection()->HasField(all, game)) return {};
  const JsonData table = BundleManager::Instance().GetCommonJsonData(
      "GameSettleDepthDataSortConfig", "CommonResources");
  return GameSettle(table.FindRows("GameId", id), all.GetReflection()->GetMessage(all, game),
                    {rgdd.chat_data().begin(), rgdd.chat_data().end()});
}

std::vector<GameSettleDeepLineEntity> GameSettleDeepDataManager::GameSettle(
    const JsonData& sortData, const Message& data, const std::vector<float>& line) {
  ListPots.clear();
  ListUnit = 1;
  std::vector<GameSettleDeepLineEntity> places(sortData.Size());
  GameSettleDeepLineEntity heading;
  heading.Val = -1;
  for (const JsonData& row : sortData) {
    const FieldDescriptor* field = FieldOf(data, row.TryGetString("ParamName"));
    const int place = row.TryGetInt("SortId");
    // Places count from 1: with three rows, 1 to 3 fill the entries 0 to 2. A row with another
    // number or an unknown field is skipped.
    if (!field || place < 1 || place > static_cast<int>(places.size())) continue;
    GameSettleDeepLineEntity& entity = places[static_cast<size_t>(place) - 1];
    entity.LanId = row.TryGetString("LanguageId");
    if (row.TryGetInt("ShowTable") == 1) {
      // An empty history still gives one point of 0, so a charted row never leaves `ListPots`
      // empty. The line itself shows the newest value instead of the field's.
      ListPots = line.empty() ? std::vector<float>{0} : line;
      entity.Val = ListPots.back();
      heading.LanId = heading.ExtraParam = entity.LanId;
    } else {
      entity.Val = NumberIn(data, *field);
    }
    if (row.TryGetString("IsPercent") != "1") continue;
    // A share of 0.45 becomes 45. The history is scaled by the same factor below, so that chart
    // and line agree.
    entity.Val *= 100;
    entity.isPercent = true;
    if (row.TryGetInt("ShowTable") != 1) continue;
    ListUnit = 100;
    for (float& point : ListPots) point *= ListUnit;
  }
  // Entries that no row has filled have no label; dropping them closes the gaps in the order.
  std::erase_if(places, [](const auto& entity) { return entity.LanId.empty(); });
  if (!places.empty()) places.push_back(std::move(heading));
  return places;
}
