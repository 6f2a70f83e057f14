#pragma once
#include "engine/Engine.h"
#include "net/protocol/content.pb.h"

class HeadFrame;

// Somebody who has come by an invitation, and the points for it.
class InviteListItem : public Component {
  COMPONENT(InviteListItem, Component)
 public:
  Ref<HeadFrame> head;
  Ref<Text> nickName, points;

  void Init(const wire::InvitePointsPeoplesData& person);
};

// A prize that the points have bought.
class ExchangeRecordItem : public Component {
  COMPONENT(ExchangeRecordItem, Component)
 public:
  Ref<Text> amount, time;

  static std::string IdOf(const wire::PointsRedemptionData& record);
  void Init(const wire::PointsRedemptionData& record);
};
