/*
 * Draws the state of the day's plan as figures, a ring and a finished mark. Init can be called
 * again for each answer; the ring's fill and isFinished_ carry over, so that a new answer animates
 * from the previous one.
 */
#include "home/train/MainPageTrainItem.h"

#include "foundation/MultilingualManager.h"
#include "net/protocol/training.pb.h"
#include "ui/TextUtils.h"

EXPOSE(MainPageTrainItem, StateTxt, startBtnText, countTxt, ring, HeadCa, finishAnim,
       btnOpenTrainInfo, Init, IsFinished)

void MainPageTrainItem::Init(const wire::TrainingListItem& item, bool isNew) {
  HOTFIX(item, isNew);
  // The old state is needed at the end, where only the step from unfinished to finished makes the
  // mark pop up.
  const bool wasFinished = std::exchange(isFinished_, item.train_process() == 1);
  HeadCa->SetActive(!isFinished_);
  finishAnim->SetActive(isFinished_);
  // Five games with two remaining give "3/5".
  countTxt->SetText(
      MiscUtils::Format("{0}/{1}", int64_t{item.count()} - item.remaining_games(), item.count()));
  if (isFinished_)
    StateTxt->SetTextId("461900030");
  else
    StateTxt->SetText(MultilingualManager::Format("home.train.left", item.remaining_games()));
  startBtnText->SetTextId(isFinished_ ? "461900040" : "700100118");
  btnOpenTrainInfo->SetActive(true);

  // A tween still running would overwrite the fill that is set next.
  growing_.Stop();
  if (!isNew) return ring->SetFillAmount(item.train_process());
  growing_ = Tween::Number(ring->FillAmount(), item.train_process(), TextUtils::RollTime,
                           Bind(this, [this](float part) { ring->SetFillAmount(part); }))
                 .With(Ease::OutCubic);
  if (isFinished_ && !wasFinished)
    Tween::Scale(*finishAnim, 1, 0.4f).From(0).With(Ease::OutBack).Delay(TextUtils::RollTime / 2);
}
