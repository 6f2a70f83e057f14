#pragma once
#include "engine/script/ScriptComponent.h"
#include "ui/Page.h"

// The page behind a script's class: Class("GiftPage", "Page").
class ScriptPage : public Page {
  SCRIPT_BASE(ScriptPage, Page)
 public:
  void Init() override;
  void Open() override;
  void Close() override;
};
