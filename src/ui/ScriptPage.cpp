/*
 * Each override puts `HOTFIX` ahead of the `Page` method it overrides.
 */
#include "ui/ScriptPage.h"

EXPOSE(ScriptPage, Init, Open, Close)

void ScriptPage::Init() {
  HOTFIX();
  Page::Init();
}

void ScriptPage::Open() {
  HOTFIX();
  Page::Open();
}

void ScriptPage::Close() {
  HOTFIX();
  Page::Close();
}
