#pragma once
#include <unordered_map>

#include "net/MessageProcessor.h"

// Many requests are answered only by a shared result: done or refused, and why. This manager says
// so to the user where that is all there is to do, and passes the result to those who wait for it:
//
//   ListenResult<wire::PostDailyQuestion_C2S>(this, &SetQuestionPanl::OnPosted);
//   void SetQuestionPanl::OnPosted(const wire::CommonResult_S2C& result) { … }
class CommonOperateResultManager : public Component {
  COMPONENT(CommonOperateResultManager, Component)
 public:
  MANAGER(CommonOperateResultManager)

  // Once, at the start of the app.
  void Init() { BindListener(); }
  void BindListener();

  // By the id of the answered request.
  Event<const wire::CommonResult_S2C&>& ResultOf(wire::ProtoId request) {
    return results_[request];
  }

 private:
  void CommonOpResultS2C(const wire::CommonResult_S2C& result);
  std::unordered_map<int, Event<const wire::CommonResult_S2C&>> results_;
};

// Hears the results of such requests for as long as the owner lives.
template <class Request, class T, class F>
void ListenResult(T* owner, F handler) {
  CommonOperateResultManager::Instance().ResultOf(wire::IdOf<Request>()).Add(owner, handler);
}
