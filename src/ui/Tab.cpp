/*
 * Shows a toggle's page while the toggle is on, and enters the chosen tab and its page in the
 * group above.
 */
#include "ui/Tab.h"

EXPOSE(Tab, targetPage, isChangeActive)
EXPOSE(TabGroup, pages, currentActivityPage, currentSelectTab)

void Tab::OnStart() {
  const auto* tabs = Host().GetAbove<TabGroup>();
  if (!targetPage && tabs && tabs->pages) targetPage = tabs->pages->Find(Name());
  onChanged.Add(this, &Tab::RefreshActive);
  // Brings the page in line with the state that the toggle starts in, before any change.
  RefreshActive();
}

void Tab::RefreshActive() {
  if (targetPage) targetPage->SetActive(IsOn());
  if (isChangeActive) {
    if (mark) mark->Host().SetActive(IsOn());
    if (off) off->Host().SetActive(!IsOn());
  }
  auto* tabs = Host().GetAbove<TabGroup>();
  if (!tabs || !IsOn()) return;
  tabs->currentSelectTab = this;
  tabs->currentActivityPage = targetPage;
}
