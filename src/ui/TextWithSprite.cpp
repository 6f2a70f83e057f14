/*
 * Fills a text and an optional picture and, if asked to, sizes the element to hold both. SetData
 * stores the values and RefreshView applies them, so it can be called again without new data.
 */
#include "ui/TextWithSprite.h"

EXPOSE(TextWithSprite, _image, _text, _textImageSpace, RefreshView,
       (SetData, std::string_view, SpriteRef), (SetData, std::string_view, SpriteRef, bool))

namespace {
constexpr float kBelow = 30;
}

void TextWithSprite::OnWake() {
  HOTFIX();
  if (!_text) _text = Find<Text>("Text");
  if (!_image) _image = Find<Image>("Image");
}

void TextWithSprite::SetData(std::string_view textStr, SpriteRef image, bool isAutoResize) {
  HOTFIX(textStr, image, isAutoResize);
  _textStr = textStr;
  _isHasImage = image != nullptr;
  _imageSpr = std::move(image);
  _isAutoResize = isAutoResize;
  RefreshView();
}

void TextWithSprite::RefreshView() {
  HOTFIX();
  OnWake();  // it may be filled before it is shown
  _text->SetText(_textStr);
  if (_imageSpr && _image) _image->SetSprite(_imageSpr);
  if (!_isAutoResize) return;
  float height =
      _text->PreferredHeight(_text->Host().Width()) + static_cast<float>(_textImageSpace) + kBelow;
  if (_image) {
    SceneObject& picture = _image->Host();
    picture.SetActive(_isHasImage);
    if (_isHasImage) {
      // Comes before the placing, which needs the picture's final height.
      _image->SetNativeSize();
      picture.SetAnchors({picture.AnchorLow().x, 1}, {picture.AnchorHigh().x, 1});
      // The offset is that of the pivot, so its distance from the picture's top is added: at a
      // height of 190, a picture 100 tall with its pivot at 0.5 gets -240.
      picture.SetOffset({picture.Offset().x, -height - (1 - picture.Pivot().y) * picture.Height()});
      height += picture.Height();
    }
  }
  Host().SetHeight(height);
}
