#pragma once
#include <vector>

#include "engine/Engine.h"

// One column of a date or time picker: fills its wheel with a text for each value, named and
// labelled by it in two digits, and hides the days that a month doesn't have.
// It sits on a wheel:
//
//   <Use name="day" template="Prefab/Common/Wheel"><With><DataContral
//   _itemtype="_day"/></With></Use>
//
//   day->InitItemWithType();
//   day->ShowDayItem(day->UpdateDay(2024, 2));
//   day->Get<ScrollRectChildCenter>()->SetCenter("29");
class DataContral : public Component {
  COMPONENT(DataContral, Component)
 public:
  enum class ItemType { _year = 0, _month = 1, _day = 2, _hour = 3, _mimute = 4 };

  ItemType _itemtype = ItemType::_year;
  // Holds one text named "Text", the pattern of all items.
  Ref<SceneObject> conentRect;
  std::vector<Ref<Text>> textList;

  void InitItemWithType();
  // The values up to `dat`, so many of them.
  void InstantiateData(int itemNum, int dat);
  // The sixtieth minute is "00".
  void SetMumute(ItemType itemType);
  int UpdateDay(int year, int month);
  void ShowDayItem(int dayCount);
};
