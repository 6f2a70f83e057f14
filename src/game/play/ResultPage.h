#pragma once
#include <memory>

namespace wire {
class Msg_S2C;
class ReportGameDepthData_S2C;
}  // namespace wire

// What a play knows of the page with its result, which it opens by its name.
class ResultPage {
 public:
  // Without a reply after a test game. False when there is nothing to show: the page closes then.
  virtual bool Show(std::shared_ptr<const wire::Msg_S2C> reply) = 0;
  // The statistics have come back.
  virtual void ShowDepthData(const wire::ReportGameDepthData_S2C& data) = 0;

 protected:
  ~ResultPage() = default;
};
