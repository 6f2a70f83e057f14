#pragma once
#include "ui/Pending.h"

// Stands in the place of what a page shows until the server has told it: a ring, and after silence
// or an error a word on that, with a button that asks at once. It also asks again by itself, less
// and less often, until the page says that all is there; not after a refusal.
//
//   <Use name="silence" template="Prefab/Common/Silence"/>
//
//   silence->Start(this, &ArticleNode::Ask);
//
//   Pending ArticleNode::Ask() {
//     …
//     return Request<wire::Article_S2C>(this, request, &ArticleNode::Show);
//   }
//   void ArticleNode::Show(const wire::Article_S2C& reply) {
//     silence->End();
//     …
//   }
class WaitingPage : public Component {
  COMPONENT(WaitingPage, Component)
 public:
  Ref<SceneObject> ring, words, btnAgain;
  Ref<Image> sign;
  Ref<Text> reason;

  // `isKnown`: the page shows what it knew before, so nothing is seen of this.
  template <class T>
  void Start(T* owner, Pending (T::*ask)(), bool isKnown = false) {
    owner_ = owner;
    ask_ = [owner = Ref<T>(owner), ask] { return ((*owner).*ask)(); };
    answer_.Drop();
    answer_ = {};
    Begin(isKnown);
  }
  // All is there. What is still on its way goes nowhere, as after another `Start`.
  void End();

  void OnWake() override;
  void OnEnable() override;

 private:
  void Begin(bool isKnown);
  Routine AskOn(bool isKnown);
  void Explain(const std::string& refusal);

  Ref<Component> owner_;
  std::function<Pending()> ask_;
  Pending answer_;
  Routine asking_;
};
