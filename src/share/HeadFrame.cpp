/*
 * Shows a user's head picture and, for ranks 1 to 10, a ring with a medal. SetHeadFrame either
 * loads the picture at once or sets isWaiting_ and asks for a redraw, whose Build then posts Load.
 * The request waits in sex_ and url_ meanwhile, so the latest one counts.
 */
#include "share/HeadFrame.h"

#include "engine/services/Jobs.h"
#include "share/HeadPictures.h"
#include "share/RuntimeTool.h"

EXPOSE(HeadFrame, headImg, headFrame, headIcon, goldColor, sliverColor, copperColor, SetHeadFrame)

void HeadFrame::SetHeadFrame(int matchScore, wire::SEX sex, const std::string& headImgUrl) {
  HOTFIX(matchScore, sex, headImgUrl);
  sex_ = sex;
  url_ = headImgUrl;
  // A picture in use elsewhere, or a user without an address, needs no download and isn't put off.
  isWaiting_ = IsRunning() && !url_.empty() && !HeadPictures::Instance().IsShown(url_);
  isWaiting_ ? Redraw() : Load();
  constexpr int kLast = 10;
  constexpr float kRing = 6;
  // Rank 0 and rank 11 both go without a ring.
  const bool isRanked = matchScore >= 1 && matchScore <= kLast;
  headFrame->SetActive(isRanked);
  if (!isRanked) return;
  const bool isFirst = matchScore == 1, isNext = matchScore <= 3;
  headIcon->SetSprite(isFirst  ? "Common/OtherSprite/gold_star"
                      : isNext ? "Common/OtherSprite/silver_star"
                               : "Common/OtherSprite/bronze_star");
  // On the ring, however large that is.
  constexpr float kUsual = 100;
  // A head 150 wide gets a medal 1.5 times as large.
  headIcon->Host().SetScale(Host().Width() / kUsual);
  headFrame->SetBorder(kRing, isFirst ? goldColor : isNext ? sliverColor : copperColor);
}

void HeadFrame::Build(Shape&) {
  // The scene stands still while it is drawn.
  if (std::exchange(isWaiting_, false)) Jobs::Post(Bind(this, &HeadFrame::Load));
}

void HeadFrame::Load() { RuntimeTool::LoadHeadbySexOrUrl(sex_, url_, headImg.Get()); }
