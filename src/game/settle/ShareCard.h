#pragma once
#include <string>

#include "engine/Engine.h"

// What friends get to see of a result: a picture, a line, a number, who it was, and a code that
// leads to the app. It covers the screen only while its picture is taken.
//
//   card->Share("ShareChallenge", "trophy", "Odd One - Lv.5", "1,840", "Better than 78%");
class ShareCard : public Component {
  COMPONENT(ShareCard, Component)
 public:
  Ref<Image> picture;
  Ref<Text> titleTxt, valueTxt, describeTxt;

  void Share(const std::string& component, const std::string& pictureName, const std::string& title,
             const std::string& value, const std::string& describe);
};
