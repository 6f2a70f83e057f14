#pragma once
#include <string_view>

#include "ui/Node.h"

// A long text to read: the user agreement, the privacy policy, the rules of an activity.
class AgreementNode : public Node {
  COMPONENT(AgreementNode, Node)
 public:
  Ref<Text> title, agreementContentTxt;

  // Both are text ids.
  static void ShowAgreement(std::string_view title, std::string_view contentId);
};
