/*
 * Wires a page that leads to its application form and to an evaluation page, and a guide on
 * another page that opens it. Both buttons of the guide hide it, and OnDisable then records that
 * it was shown.
 */
#include "content/programmes/ProgramIntroduceNode.h"

#include "content/programmes/ApplyInfoPanl.h"
#include "engine/services/Preferences.h"
#include "foundation/ConstantUtils.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"

EXPOSE(ProgramIntroduceNode, jionBtn, appraisalBtn, applyInfoPanl)
EXPOSE(ApplyGuidePanl, applyBtn, closeBtn)

void ProgramIntroduceNode::Init() {
  HOTFIX();
  Node::Init();
  constexpr const char* kEvaluation = "DeepEvaluationNode";
  applyInfoPanl->Init();
  PointerListener::Get(jionBtn)->onClick.Add(this, [this] { applyInfoPanl->Open(); });
  // Looked up by name at run time: where no such type is known, the button is hidden.
  appraisalBtn->SetActive(TypeInfo::ByName(kEvaluation));
  PointerListener::Get(appraisalBtn)->onClick.Add(this, [] {
    NodeManager::Open(kEvaluation, false, false);
  });
}

void ApplyGuidePanl::OnWake() {
  const auto leave = [this] { Host().SetActive(false); };
  PointerListener::Get(closeBtn)->onClick.Add(this, leave);
  PointerListener::Get(applyBtn)->onClick.Add(this, [leave] {
    NodeManager::OpenNode<ProgramIntroduceNode>();
    leave();
  });
}

void ApplyGuidePanl::OnDisable() {
  Preferences::SetInt(ConstantUtils::isShowApplyGuide, 1);
  // Hidden only through its parent, the guide would itself still be active and return with it.
  Host().SetActive(false);
  // Else its place on the page would stay, empty.
  Host().Parent()->SetActive(false);
}
