/*
 * Fills one tab with a name and, when there is one, a picture on its tile, and marks the tab when
 * it is chosen.
 */
#include "social/ranks/RankGameItem.h"

#include "engine/template/Styles.h"

EXPOSE(RankGameItem, tile, icon, label, mark, gameRankId, Select)

void RankGameItem::SetSpriteAndName(const SpriteRef& picture, const std::string& name) {
  tile->SetActive(static_cast<bool>(picture));
  if (picture) icon->SetSprite(picture);
  label->SetText(name);
}

void RankGameItem::Select(bool isSelect) {
  mark->SetActive(isSelect);
  label->SetColor(isSelect ? Color(1, 1, 1, 1) : Styles::ColorOf("ink"));
}
