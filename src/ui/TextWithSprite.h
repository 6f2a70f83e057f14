#pragma once
#include <string>

#include "engine/Engine.h"

// A text with an optional picture below it. The element grows with both.
class TextWithSprite : public Component {
  COMPONENT(TextWithSprite, Component)
 public:
  // Else the children "Image" and "Text".
  Optional<Image> _image;
  Optional<Text> _text;
  int _textImageSpace = 40;

  // `isAutoResize` false only fills both and leaves their places alone.
  void SetData(std::string_view textStr, SpriteRef image, bool isAutoResize = true);
  void RefreshView();

  void OnWake() override;

 private:
  std::string _textStr;
  SpriteRef _imageSpr;
  bool _isAutoResize = true, _isHasImage = true;
};
