/*
 * Clones a pattern text once for each value of a date or time unit and keeps the clones in
 * textList. InitItemWithType picks the range and has to run first, as SetMumute and ShowDayItem
 * work on that list. UpdateDay gives the day count that ShowDayItem takes.
 */
#include "ui/DataContral.h"

#include "foundation/DateTime.h"
#include "foundation/MiscUtils.h"

EXPOSE(DataContral, _itemtype, conentRect, textList, InitItemWithType, InstantiateData, SetMumute,
       UpdateDay, ShowDayItem)

void DataContral::InitItemWithType() {
  HOTFIX();
  constexpr int kFirstYear = 1900;
  switch (_itemtype) {
    case ItemType::_year: {
      // In 2024 this asks for 124 items up to 2023, so the first is 1900.
      const int year = DateTime::Now().Year();
      InstantiateData(year - kFirstYear, year - 1);
      break;
    }
    case ItemType::_month:
      InstantiateData(12, 12);
      break;
    case ItemType::_day:
      InstantiateData(31, 31);
      break;
    case ItemType::_hour:
      InstantiateData(24, 24);
      break;
    case ItemType::_mimute:
      InstantiateData(60, 60);
      SetMumute(_itemtype);
      break;
  }
}

void DataContral::InstantiateData(int itemNum, int dat) {
  HOTFIX(itemNum, dat);
  SceneObject* pattern = conentRect->Find("Text");
  if (!pattern) return;  // filled already
  // 12 items up to 12 run from 1 to 12, labelled "01" to "12".
  for (int value = dat - itemNum + 1; value <= dat; ++value) {
    const std::string name = MiscUtils::Format("{0:D2}", value);
    SceneObject* item = pattern->Clone(conentRect.Get());
    item->SetName(name);
    auto* text = item->Get<Text>();
    text->SetText(name);
    textList.emplace_back(text);
  }
  // With the pattern gone, a later call finds no "Text" and adds nothing, as the clones bear their
  // values as names.
  pattern->Destroy();
}

void DataContral::SetMumute(ItemType itemType) {
  HOTFIX(itemType);
  if (itemType != ItemType::_mimute) return;
  for (const Ref<Text>& text : textList) {
    if (text->GetText() != "60") continue;
    text->Host().SetName("00");
    text->SetText("00");
  }
}

int DataContral::UpdateDay(int year, int month) {
  HOTFIX_RESULT(year, month);
  switch (month) {
    case 1:
    case 3:
    case 5:
    case 7:
    case 8:
    case 10:
    case 12:
      return 31;
    case 2:
      // 2024 and 2000 have 29 days, 1900 and 2023 have 28.
      return (year % 4 == 0 && year % 100 != 0) || year % 400 == 0 ? 29 : 28;
    default:
      return 30;
  }
}

void DataContral::ShowDayItem(int dayCount) {
  HOTFIX(dayCount);
  // For 29, the indices 0 to 28 stay and the 30th and 31st are hidden. A count outside 28 to 30
  // shows all items.
  const bool isShort = dayCount >= 28 && dayCount <= 30;
  for (size_t i = 0; i < textList.size(); ++i)
    textList[i]->Host().SetActive(!isShort || i < static_cast<size_t>(dayCount));
}
