#include "share/HeadFrame.h"

#include "share/RuntimeTool.h"

EXPOSE(HeadFrame, headImg, headFrame, headIcon, goldColor, sliverColor, copperColor, SetHeadFrame)

void HeadFrame::SetHeadFrame(int matchScore, wire::SEX sex, const std::string& headImgUrl) {
  HOTFIX(matchScore, sex, headImgUrl);
  RuntimeTool::LoadHeadbySexOrUrl(sex, headImgUrl, headImg.Get());
  constexpr int kLast = 10;
  constexpr float kRing = 6;
  const bool isRanked = matchScore >= 1 && matchScore <= kLast;
  headFrame->SetActive(isRanked);
  if (!isRanked) return;
  const bool isFirst = matchScore == 1, isNext = matchScore <= 3;
  headIcon->SetSprite(isFirst  ? "Common/OtherSprite/gold"
                      : isNext ? "Common/OtherSprite/silver"
                               : "Common/OtherSprite/bronze");
  headFrame->SetBorder(kRing, isFirst ? goldColor : isNext ? sliverColor : copperColor);
}
