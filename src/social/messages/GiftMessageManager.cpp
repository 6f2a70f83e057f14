/*
 * Looks gifts up in the giftconfig table and shows them in a view item. SetData gets texts and
 * picture through GetGiftByGiftId, while whether the gift is over comes from the message itself.
 */
#include "social/messages/GiftMessageManager.h"

#include "engine/template/Styles.h"
#include "foundation/BundleManager.h"
#include "foundation/CommonConfigManager.h"
#include "foundation/MultilingualManager.h"

EXPOSE_RECORD(GiftMessageManager)
EXPOSE(GiftMessageViewItem, GiftTitleTxt, GiftIntroductionTxt, GiftIconSpr, SetData)

SpriteRef GiftMessageManager::GetIcon(const std::string& name) {
  // The sheet is fetched at the first call and kept for later ones; an empty name gives an empty
  // sprite.
  static BundleRef sheet;
  BundleManager& bundles = BundleManager::Instance();
  if (!sheet) sheet = bundles.GetSpriteBundle("SystemMessageNoticeNode", "CommonResources");
  return name.empty() ? SpriteRef() : bundles.GetSprite(name, sheet);
}

GiftMessageData GiftMessageManager::GetGiftByGiftId(int id) {
  const JsonData& row =
      CommonConfigManager::GetCacheData("giftconfig").FindRow(0, std::to_string(id));
  // A gift without a row comes back with Id 0, value 0 and no texts or picture, so callers need no
  // check before they add up values.
  if (!row) return {};
  const std::string& icon = row["IconName"].Text();
  return {.Id = id,
          .GiftType = row.TryGetInt("Type", 1),
          .GiftValue = row.TryGetInt("Value"),
          .TitleLanId = row["TitleLanguageId"].Text(),
          .IntroLanId = row["DescriptionLanguageId"].Text(),
          .IconAssetName = icon,
          .IconSprite = GetIcon(icon)};
}

void GiftMessageViewItem::SetData(const wire::Gift& gift) {
  HOTFIX(gift);
  const GiftMessageData data = GiftMessageManager::GetGiftByGiftId(gift.id());
  const std::vector<std::string> values(gift.language_params().begin(),
                                        gift.language_params().end());
  // Only the title is filled with the values that the server sent along; the introduction is shown
  // as the table has it.
  GiftTitleTxt->SetText(MiscUtils::Fill(MultilingualManager::GetTextDescribeFromId(data.TitleLanId),
                                        values.data(), values.size()));
  GiftIntroductionTxt->SetText(MultilingualManager::GetTextDescribeFromId(data.IntroLanId));
  // Without a sprite the picture that is already there stays.
  if (data.IconSprite) GiftIconSpr->SetSprite(data.IconSprite);
  constexpr float kPale = 0.55f;
  const bool isOver = gift.received() || gift.expired();
  GiftIconSpr->Host().SetOpacity(isOver ? kPale : 1);
  GiftTitleTxt->SetColor(Styles::ColorOf(isOver ? "soft" : "ink"));
}
