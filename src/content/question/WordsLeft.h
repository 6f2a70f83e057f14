#pragma once
#include "engine/Engine.h"
#include "engine/controls/TextField.h"

// Says on its text how much still fits into a field. With `most`, that many Chinese characters or
// twice as many Latin letters: nothing is cut off then, but whoever has written too much reads
// `tooLong` on leaving the field.
class WordsLeft : public Component {
  COMPONENT(WordsLeft, Component)
 public:
  Ref<TextField> field;
  int most = 0;
  std::string tooLong;
  void OnStart() override;

 private:
  // In the widths of Latin letters.
  int Left() const;
  void Refresh();
};
