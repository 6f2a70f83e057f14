#pragma once
#include "engine/Engine.h"
#include "home/LastReply.h"
#include "net/MessageProcessor.h"
#include "net/protocol/reports.pb.h"

// The base of what a report shows of one answer of the server. It shows what was known last, asks
// whenever it comes into view, and until it has been told; a subclass says what it asks and how it
// looks:
//
//   void GameevolveItem::Ask() { AskFor(wire::GameProcess_C2S(), &GameevolveItem::Show); }
class ReportSection : public Component {
  COMPONENT(ReportSection, Component)
 public:
  // Whose report; empty for the signed-in user's own.
  std::string userId;

  bool IsOwn() const;

  void OnStart() override;
  void OnEnable() override;
  void Changed() override;

 protected:
  virtual void Ask() {}

  // `isKept`: for the next time, when it is the signed-in user's.
  template <class Reply, class T>
  void AskFor(const google::protobuf::Message& request, void (T::*show)(const Reply&),
              bool isKept = true) {
    T* section = static_cast<T*>(this);
    Reply known;
    if (!std::exchange(isFilled_, true) && IsOwn() && LastReply::Read(known))
      (section->*show)(known);
    const auto take = [section, show, isKept, user = userId](const Reply& reply) {
      if (section->userId != user) return;
      if (isKept && section->IsOwn()) LastReply::Keep(reply);
      (section->*show)(reply);
    };
    Request<Reply>(section, request, take, Patient(&ReportSection::AskAgain));
  }

  // Silence, a broken line and an error of the server pass; a refusal doesn't.
  void AskAgain(const wire::CommonResult_S2C* refusal);
  // There won't be anything to show: whatever turns meanwhile ends.
  virtual void Refused() {}

 private:
  bool isStarted_ = false, isFilled_ = false;
  std::string shown_;
};
