/*
 * Searches users by a text and lists them without the user's own entry. Find keeps the text and
 * starts the list, whose pages are requested by Ask and filled in by RefreshListOrNot.
 */
#include "social/friends/FriendSearchPnl.h"

#include "account/UserInfoModel.h"
#include "net/MessageProcessor.h"
#include "social/friends/FriendItem.h"

EXPOSE(FriendSearchPnl, results, card, Find)

void FriendSearchPnl::Find(const std::string& text) {
  HOTFIX(text);
  if (text == tempTxt) return;
  // An empty tempTxt stands for a closed panel: the first text opens it, later ones only replace
  // the results.
  if (std::exchange(tempTxt, text).empty()) Open();
  Empty();
  results->Start(this, &FriendSearchPnl::Ask);
}

Pending FriendSearchPnl::Ask(int page) {
  wire::FindFriend_C2S request;
  request.set_text(tempTxt);
  request.set_type(wire::FIND);
  request.set_page(page);
  request.set_page_count(PagedList::PageSize);
  return Request<wire::FindFriend_S2C>(this, request, &FriendSearchPnl::RefreshListOrNot);
}

void FriendSearchPnl::RefreshListOrNot(const wire::FindFriend_S2C& reply) {
  std::vector<wire::FriendlyInfo> others;
  for (const wire::FriendlyInfo& each : reply.user_info_list())
    if (each.user_id() != UserInfoModel::Instance().userId) others.push_back(each);
  results->AddPage(reply.page(), others, &wire::FriendlyInfo::user_id, &FriendItem::Show);
  card->SetActive(!results->Rows().empty());
}

void FriendSearchPnl::Close() {
  // Clearing the text makes a second Close do nothing, so cancelled fires once, and the same text
  // can be searched again later.
  if (std::exchange(tempTxt, "").empty()) return;
  PopUp::Close();
  cancelled();
}

void FriendSearchPnl::Closed() { Empty(); }

// Nothing is known yet, so nothing is said.
void FriendSearchPnl::Empty() {
  results->Clear();
  results->empty->SetActive(false);
  card->SetActive(false);
}
