#pragma once
#include "engine/scene/Component.h"
#include "engine/script/Hotfix.h"

// What a script's class can extend. Class("Clock", "Component") in a script makes objects of
// `ScriptComponent`, Class("ShopNode", "Node") those of `ScriptNode`:
//
//   class ScriptNode : public Node {
//     SCRIPT_BASE(ScriptNode, Node)
//    public:
//     void Init() override { HOTFIX(); Node::Init(); }
//     ...
//   };
//   EXPOSE(ScriptNode)
//
// What the script doesn't write is that of the base class.
#define SCRIPT_BASE(Class, BaseClass)                                   \
 public:                                                                \
  using Self = Class;                                                   \
  using Super = BaseClass;                                              \
  static const engine::TypeInfo typeInfo;                               \
  const engine::TypeInfo& Type() const override { return *type_; }      \
  void SetType(const engine::TypeInfo& type) { type_ = &type; }         \
  void OnWake() override { SCRIPT_STEP(OnWake, ) }                      \
  void OnEnable() override { SCRIPT_STEP(OnEnable, ) }                  \
  void OnDisable() override { SCRIPT_STEP(OnDisable, ) }                \
  void OnStart() override { SCRIPT_STEP(OnStart, ) }                    \
  void OnFrame() override { SCRIPT_STEP(OnFrame, ) }                    \
  void OnFixedStep() override { SCRIPT_STEP(OnFixedStep, ) }            \
  void OnAnimate() override { SCRIPT_STEP(OnAnimate, ) }                \
  void OnFocus(bool focused) override { SCRIPT_STEP(OnFocus, focused) } \
  void OnDestroy() override { SCRIPT_STEP(OnDestroy, ) }                \
                                                                        \
 private:                                                               \
  static const engine::Member exposed_[];                               \
  const engine::TypeInfo* type_ = &typeInfo;
#define SCRIPT_STEP(name, argument) \
  HOTFIX(argument);                 \
  Super::name(argument);

namespace engine {

class ScriptComponent : public Component {
  SCRIPT_BASE(ScriptComponent, Component)
};

}  // namespace engine
