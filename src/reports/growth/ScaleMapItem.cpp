/*
 * Draws how the players spread over the ranges of brain values and marks the user's own range with
 * a colour and a tip. The spread comes as the answer to Ask. The share of players surpassed comes
 * in another message, which is listened for and first filled from the last one kept.
 */
#include "reports/growth/ScaleMapItem.h"

#include <cmath>

#include "account/UserInfoModel.h"
#include "engine/motion/Tween.h"
#include "engine/template/Styles.h"
#include "foundation/MiscUtils.h"
#include "ui/GrowBar.h"
#include "ui/RowList.h"
#include "ui/TextUtils.h"

EXPOSE(ScaleMapItem, scaleMapParent, tipsItem, scoreTxt, xDataPar, ahead, newcomer, surpassTxt,
       RequestBrainDistributede, InitXValues)

void ScaleMapItem::OnWake() {
  HOTFIX();
  // PlaceTip also takes the inactive state as the sign that the tip has yet to pop up.
  tipsItem->SetActive(false);
  Listen<wire::GetBrainValue_S2C>(this, &ScaleMapItem::ShowSurpassed);
  wire::GetBrainValue_S2C known;
  if (LastReply::Read(known)) ShowSurpassed(known);
}

void ScaleMapItem::Ask() {
  AskFor(wire::RequestBrainDistribute_C2S(), &ScaleMapItem::RequestBrainDistributede);
}

void ScaleMapItem::ShowSurpassed(const wire::GetBrainValue_S2C& reply) {
  // The message can be about someone else, while this share is the signed-in user's.
  if (reply.user_id() != UserInfoModel::Instance().userId) return;
  const bool isNew = reply.brain_value().brain_value() <= 0;
  ahead->SetActive(!isNew);
  newcomer->SetActive(isNew);
  // The share comes as a fraction: 0.87 rolls up to 87%.
  TextUtils::NumRollAnimation(surpassTxt, 100 * reply.brain_value().brain_surpass(), "{0:F0}%");
}

void ScaleMapItem::RequestBrainDistributede(const wire::RequestBrainDistribute_S2C& reply) {
  HOTFIX(reply);
  const wire::BrainDistribute& own = reply.current_user();
  GrowBar* ownBar = nullptr;
  scaleMapParent->Show(reply.data(), &wire::BrainDistribute::min,
                       [&](GrowBar& bar, const wire::BrainDistribute& range) {
                         // One equal edge is enough. For an own range of 200 to 300, a bar from
                         // 200 to 400 matches, but the neighbour from 100 to 200 doesn't.
                         const bool isOwn = range.min() == own.min() || range.max() == own.max();
                         bar.SetTint(Styles::ColorOf(isOwn ? "main" : "others"));
                         bar.Grow(range.proportion());
                         if (!isOwn) return;
                         bar.bar->SetGradient(Styles::ColorOf("mainEnd"), 0);
                         ownBar = &bar;
                       });
  // Rounded down first, as the format alone would show 499.7 as 500.
  scoreTxt->SetText(MiscUtils::Format("{0:F0}", std::floor(reply.score())));
  // If no bar matches, the tip stays as it was.
  if (ownBar) PlaceTip(ownBar->Host(), own.proportion());
  InitXValues(reply.x_values());
}

void ScaleMapItem::PlaceTip(const SceneObject& bar, float part) {
  const Rect box = bar.LocalRect();
  // The bar's final height, not the one it has while growing: a box 200 high with a part of 0.4
  // puts the tip 80 above the lower edge.
  const Vec2 top{box.Center().x, box.y + box.height * part};
  tipsItem->SetPosition(bar.ToAbove(Host(), top));
  // A later reply moves the tip without popping it up again.
  if (tipsItem->ActiveSelf()) return;
  tipsItem->SetActive(true);
  Tween::Scale(*tipsItem, 1, 0.2f).From(0).With(Ease::OutBack).Delay(TextUtils::RollTime / 2);
}

void ScaleMapItem::InitXValues(const google::protobuf::RepeatedField<int>& values) {
  HOTFIX(values);
  // The number of labels is fixed in the layout; a reply with another number leaves the old texts.
  if (xDataPar->ChildCount() != values.size()) return;
  for (int i = 0; i < values.size(); ++i)
    xDataPar->Child(i)->Get<Text>()->SetText(std::to_string(values[i]));
}
