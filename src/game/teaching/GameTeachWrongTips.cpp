/*
 * A hint passes through fixed phases: Show lets the frame grow from nothing, ShowEnd then opens it
 * for a tap, and the tap leads through OnClick to Hide, which shrinks it and runs the caller's
 * action at the very end. `isInput` is the gate between them, true only while the hint stands at
 * full size. The frame is measured anew whenever the words are set.
 */
#include "game/teaching/GameTeachWrongTips.h"

#include "foundation/MultilingualManager.h"
#include "foundation/MultilingualText.h"
#include "ui/CommonAnimation.h"
#include "ui/PointerListener.h"

EXPOSE(GameTeachWrongTips, ScaleAnim, farme, txt_content, _contrntID, isInput,
       (Show, const std::string&, Action), (Show, Action, const std::string&), ShowEnd, Hide,
       OnClick, SetContentID, RefushRectSize)
EXPOSE(GameTeachingTop, RestSize)

void GameTeachWrongTips::OnWake() {
  HOTFIX();
  if (!ScaleAnim) ScaleAnim = farme->Get<CommonAnimation>();
  if (!_contrntID.empty()) SetContentID(_contrntID);
  PointerListener::SetClick(&Host(), this, &GameTeachWrongTips::OnClick);
}

void GameTeachWrongTips::Show(const std::string& id, Action callBack) {
  HOTFIX(id, callBack);
  _contrntID = id;
  Show(std::move(callBack), "");
}

void GameTeachWrongTips::Show(Action callBack, const std::string& text) {
  HOTFIX(callBack, text);
  SetActive(true);
  farme->SetActive(true);
  // The words of the last id come first and a given text replaces them; with an empty text the
  // id's words stay.
  if (!_contrntID.empty()) SetContentID(_contrntID);
  if (!text.empty()) {
    txt_content->SetText(text);
    RefushRectSize();
  }
  farme->SetScale(0);
  isInput = false;
  ScaleAnim->PlayTo(true, Bind(this, [this, callBack] { ShowEnd(callBack); }));
}

void GameTeachWrongTips::ShowEnd(Action callBack) {
  HOTFIX(callBack);
  isInput = true;
  gone_ = std::move(callBack);
}

void GameTeachWrongTips::Hide() {
  HOTFIX();
  ScaleAnim->PlayTo(false, Bind(this, [this] {
                      farme->SetActive(false);
                      SetActive(false);
                      isInput = false;
                      // Taken out before it runs, and after the hint is switched off, so the
                      // action may show the hint again without losing the new one.
                      if (const Action action = std::exchange(gone_, nullptr)) action();
                    }));
}

void GameTeachWrongTips::OnClick() {
  HOTFIX();
  // Clears the gate at once, so a second tap during the shrinking does nothing.
  if (std::exchange(isInput, false)) Hide();
}

void GameTeachWrongTips::SetContentID(const std::string& id) {
  HOTFIX(id);
  txt_content->SetText(MultilingualManager::GetTextDescribeFromId(id));
  RefushRectSize();
}

void GameTeachWrongTips::RefushRectSize() {
  HOTFIX();
  const float width = txt_content->PreferredWidth(), font = txt_content->FontSize();
  // With a font of 40 the limit is 680: a text 500 wide gets a frame of 500 by 40, one 1500 wide
  // gets 680 by 3 * 40 plus the preferred height.
  const float limit = 17 * font;
  if (width < limit)
    farme->SetSize({width, font});
  else
    farme->SetSize({limit, font * std::ceil(width / limit) + txt_content->PreferredHeight(1e6f)});
}
