/*
 * Passes messages on to whoever has filled `show`; while it is empty, Alert logs its text and
 * drops `again` uncalled.
 */
#include "foundation/Notice.h"

#include "foundation/LogUtils.h"

std::function<void(std::string_view, bool, engine::Action)> Notice::show;

void Notice::Tip(std::string_view textId) {
  if (show)
    show(textId, false, nullptr);
  else
    LogUtils::Log(textId, true);
}

void Notice::Alert(std::string_view textId, engine::Action again) {
  if (show)
    show(textId, true, std::move(again));
  else
    LogUtils::Log(textId, true);
}
