/*
 * Runs the window of one chat. OpenNode finds or makes the window, and Begin sets the other
 * person, takes up the draft and starts the list of messages. Newer messages come through Hear or
 * a repeated first page; both add them within Follow, which keeps the reading position, and pass
 * them to CheckArrival, which recognises the text being sent. While the reader is away from the
 * end, news_ counts what has come; messages are marked read when it is zero.
 */
#include "social/chat/PrivateChatNode.h"

#include <algorithm>
#include <functional>

#include "account/Draft.h"
#include "account/UserInfoModel.h"
#include "engine/Words.h"
#include "engine/controls/Characters.h"
#include "foundation/DelegateManager.h"
#include "foundation/EternalGameObject.h"
#include "foundation/MultilingualManager.h"
#include "foundation/device/Device.h"
#include "home/profile/PersonWindows.h"
#include "net/MessageProcessor.h"
#include "net/ServerErrors.h"
#include "net/SocketClient.h"
#include "share/FriendManager.h"
#include "share/RuntimeTool.h"
#include "social/chat/ChatItem.h"
#include "social/chat/SystemChatMessageManager.h"
#include "ui/NodeManager.h"
#include "ui/PagedList.h"
#include "ui/PointerListener.h"
#include "ui/ScrollRectPaged.h"
#include "ui/TipManager.h"
#include "ui/WaitingButton.h"

EXPOSE(PrivateChatNode, inputField, inputText, titleText, sendBtn, moreBtn, CloseKeyBoardMask,
       ManageFriendPanel, scrollRectPaged, _transParent, _transBottom, newsBtn, newsTxt, blockedTip,
       OpenNode, Send, OnPage, Hear)

namespace {
// What was sent last and hasn't been seen in a chat yet, perhaps since that was left.
struct {
  // Outlives the window: Begin takes it up again if the chat with the same person still has this
  // text in its field. An arrival or a refusal clears it.
  std::string to, text;
} onItsWay;

constexpr int kLongestText = 500;
// Closer to the newest message than this is at the end.
constexpr float kAtEnd = 80;
constexpr const char* kTooLong = "150500390";

// Messages have no number of their own. Pages shift when others come in between, so what is there
// already must be known.
std::string IdOf(const wire::IMMessage& message) {
  // A message from user 7 at 1000 gives 7-1000- and the hash of its text. The hash tells apart two
  // messages of one sender in the same millisecond; with equal texts they count as one.
  return message.user().user_id() + "-" + std::to_string(message.send_time()) + "-" +
         std::to_string(std::hash<std::string>()(message.content()));
}

}  // namespace

void PrivateChatNode::OpenNode(const std::string& userId) {
  HOTFIX_STATIC(userId);
  if (userId.empty() || userId == UserInfoModel::Instance().userId) return;
  auto* open = NodeManager::GetNode<PrivateChatNode>();
  // A window already open for this person keeps its rows and isn't begun again. One for somebody
  // else is closed first, so that two chats don't mix.
  const bool isKnown = open && open->userInfo_.user_id() == userId;
  if (open && !isKnown) open->Close(false);
  auto* node = NodeManager::OpenFloatNode<PrivateChatNode>();
  if (node && !isKnown) node->Begin(userId);
}

void PrivateChatNode::Init() {
  HOTFIX();
  Node::Init();
  // Taken before Grow first changes the height, since later heights are reckoned from it.
  lowestBar_ = _transBottom->Height();
  inputField->onChanged.Add(this, &PrivateChatNode::Grow);
  inputField->onDone.Add(this, [](const std::string& text) {
    // This is just a warning on leaving the field; Send makes the same check and refuses.
    if (Characters::Units(text) > kLongestText) TipManager::Toast(kTooLong);
  });
  PointerListener::Get(sendBtn)->onClick.Add(this, &PrivateChatNode::Send);
  PointerListener::Get(moreBtn)->onClick.Add(
      this, [this] { ManageFriendPanel->Manage(userInfo_, false); });
  PointerListener::Get(CloseKeyBoardMask)->onClick.Add(this, [this] { inputField->LeaveFocus(); });
  PointerListener::Get(newsBtn)->onClick.Add(this, &PrivateChatNode::ScrollToBottom);
  scrollRectPaged->Get<ScrollRectPaged>()->onChanged.Add(this, [this](Vec2) {
    // Scrolling to within 80 of the end counts as having seen the news, and ShowNews(0) then marks
    // them read.
    if (news_ > 0 && DistanceToEnd() < kAtEnd) ShowNews(0);
  });
  SystemChatMessageManager::Instance().messageCame.Add(this, &PrivateChatNode::Hear);
  FriendManager::Instance().friendshipChanged.Add(this,
                                                  [this](const std::string& userId, bool isFriend) {
                                                    if (userId == userInfo_.user_id())
                                                      userInfo_.set_is_friends(isFriend);
                                                  });
  Listen<wire::RequestIMMessageUserOption_S2C>(
      this, [this](const wire::RequestIMMessageUserOption_S2C& option) {
        // The option carries the id as a number and userInfo_ as text, hence the conversion.
        // Options for other people are passed over.
        if (std::to_string(option.user_id()) != userInfo_.user_id()) return;
        userInfo_.set_is_shield(option.is_shield());
        blockedTip->SetActive(option.is_shield());
      });
  DelegateManager::AddDelegate(EternalGameObject::Instance().onApplicationFocusListener, this,
                               [this](bool isFocus) {
                                 // Set before the page is asked for, because MarkRead does nothing
                                 // while it is false.
                                 isInFront_ = isFocus;
                                 if (isFocus && !userInfo_.user_id().empty()) GetPage(1);
                               });
  Grow();
}

// Opened for nobody.
void PrivateChatNode::RequestData() {
  if (userInfo_.user_id().empty()) Close();
}

// ---- Who it is

void PrivateChatNode::Begin(const std::string& userId) {
  // Set before the rest: ShowPeer compares with it, and PageRequest sends it.
  userInfo_.set_user_id(userId);
  // The menu works on userInfo_, so its button waits until ShowPeer has filled that.
  moreBtn->SetActive(false);
  if (const wire::UserInfo* known = SystemChatMessageManager::Instance().KnownPeer(userId)) {
    ShowPeer(*known);
  } else {
    if (const auto* info = FriendManager::Instance().GetFriendInfoByUserId(userId))
      ShowName(info->nick());
    wire::GetOtherUserInfo_C2S request;
    request.set_user_id(userId);
    Request<wire::GetOtherUserInfo_S2C>(
        this, request,
        [this](const wire::GetOtherUserInfo_S2C& reply) { ShowPeer(reply.user_info()); },
        UntilAnswered([this] { Close(false); }));  // their account has gone, as an alert says
  }
  Draft::Keep(*inputField, "chat." + userId);
  // Comes after Draft::Keep, which may put the old text back into the field, and before the list
  // starts. The first page can then show that the text did arrive, and CheckArrival takes it out
  // of the field.
  if (onItsWay.to == userId && onItsWay.text == inputField->GetText()) sending_ = onItsWay.text;
  scrollRectPaged->Start(this, &PrivateChatNode::GetPage);
}

void PrivateChatNode::ShowPeer(const wire::UserInfo& user) {
  // An answer about somebody else is ignored.
  if (user.user_id() != userInfo_.user_id()) return;
  userInfo_ = user;
  moreBtn->SetActive(true);
  blockedTip->SetActive(user.is_shield());
  ShowName(user.nick());
}

void PrivateChatNode::ShowName(const std::string& nick) {
  constexpr int kTitleLength = 13;
  titleText->SetText(RuntimeTool::ReduceNickNameToLength(nick, kTitleLength));
}

// ---- Messages

wire::RequestIMMessageList_C2S PrivateChatNode::PageRequest(int page) const {
  const auto numberOf = [](const std::string& id) { return std::atoi(id.c_str()); };
  wire::RequestIMMessageList_C2S request;
  request.set_user_id(numberOf(UserInfoModel::Instance().userId));
  request.set_friend_user_id(numberOf(userInfo_.user_id()));
  request.set_page(page);
  request.set_page_count(PagedList::PageSize);
  return request;
}

Pending PrivateChatNode::GetPage(int page) {
  return Request<wire::RequestIMMessageList_S2C>(this, PageRequest(page), &PrivateChatNode::OnPage);
}

bool PrivateChatNode::IsHere(const wire::IMMessage& message) const {
  return SystemChatMessageManager::PeerOf(message).user_id() == userInfo_.user_id();
}

void PrivateChatNode::OnPage(const wire::RequestIMMessageList_S2C& reply) {
  HOTFIX(reply);
  const auto& messages = reply.messages();
  // Read before AddPage puts rows into the list.
  const bool isFirst = scrollRectPaged->Rows().empty();
  scrollRectPaged->AddPage(reply.page(), messages, &IdOf, &ChatItem::Init);
  // Page 1 is asked for again on a return to the app or after an unanswered sending, so it may
  // hold messages newer than the last row.
  if (reply.page() == 1 && !messages.empty()) AddNewest(messages);
  ShowTimes();
  if (isFirst) {
    // A page has its newest message first, so this finds the latest own one. An older message with
    // the same words isn't taken for the one being sent.
    const auto own = std::ranges::find_if(messages, &SystemChatMessageManager::IsOwn);
    if (own != messages.end()) CheckArrival(*own);
    ScrollToBottom();
  }
  // Whatever they say themselves: the list of conversations may say something else.
  if (reply.page() == 1 && news_ == 0) MarkRead();
}

// What came while there was no connection, in its place.
void PrivateChatNode::AddNewest(const Messages& messages) {
  const auto isKnown = [this](const wire::IMMessage& message) {
    return scrollRectPaged->Find(IdOf(message)) != nullptr;
  };
  // So many that some are missing in between.
  if (std::ranges::none_of(messages, isKnown)) return scrollRectPaged->Restart();
  // Counted beforehand, because a message that PutLast has added is known from then on.
  const auto news = std::ranges::count_if(messages, [&](const wire::IMMessage& message) {
    return !isKnown(message) && !SystemChatMessageManager::IsOwn(message);
  });
  Follow(static_cast<int>(news), [&] {
    bool isBehindNew = false;
    // Goes from the oldest to the newest. Behind the first unknown message the known ones are put
    // last again too: with rows A, B, D and a page of A, B, C, D, first C goes to the end and then
    // D, which gives A, B, C, D.
    for (auto message = messages.rbegin(); message != messages.rend(); ++message) {
      const bool isNew = !isKnown(*message);
      isBehindNew |= isNew;
      if (isBehindNew) scrollRectPaged->PutLast(*message, &IdOf, &ChatItem::Init);
      if (isNew) CheckArrival(*message);
    }
  });
}

void PrivateChatNode::Hear(const wire::IMMessage& message) {
  HOTFIX(message);
  if (!IsHere(message)) return;
  const bool isOwn = SystemChatMessageManager::IsOwn(message);
  Follow(isOwn ? 0 : 1, [&] {
    scrollRectPaged->PutLast(message, &IdOf, &ChatItem::Init);
    // An own one whose answer was slow may have been overtaken.
    for (SceneObject* row : scrollRectPaged->Rows())
      if (row->Get<ChatItem>()->SendTime() > message.send_time()) row->SetLast();
    // Done within Follow, as showing or hiding a time can change the height that Follow measures,
    // and after the rows have their final order.
    ShowTimes();
  });
  if (isOwn) ScrollToBottom();
  CheckArrival(message);
  // Follow has raised news_ if the reader is away from the end, so zero means that the message is
  // in view.
  if (!isOwn && news_ == 0) MarkRead();
}

void PrivateChatNode::ShowTimes() {
  const ChatItem* above = nullptr;
  for (const SceneObject* row : scrollRectPaged->Rows()) {
    // Blocked messages have inactive rows. They are skipped, so that the pause is measured from
    // the last message the user can see.
    if (!row->IsActive()) continue;
    auto* item = row->Get<ChatItem>();
    item->SetTimeShowOrNot(above ? above->SendTime() : 0, !above);
    above = item;
  }
}

float PrivateChatNode::DistanceToEnd() const {
  const auto& view = *scrollRectPaged->Get<ScrollRectPaged>();
  // The position runs from 1 at the top to 0 at the end. With content 2000 high in a view of 800,
  // a position of 0.25 is 0.25 * 1200 = 300 from the end. Content that fits the view gives 0 and
  // so counts as at the end.
  return view.Position().y * std::max(0.f, view.content->Height() - view.Host().Height());
}

// Who is at the end stays there; who reads older messages keeps them, and is told of new ones.
void PrivateChatNode::Follow(int news, const std::function<void()>& add) {
  auto& view = *scrollRectPaged->Get<ScrollRectPaged>();
  // Both are taken before the rows are added, for comparison afterwards.
  const float distance = DistanceToEnd(), height = view.content->Height();
  add();
  if (distance < kAtEnd) return ScrollToBottom();
  const float room = view.content->Height() - view.Host().Height();
  // The added height goes onto the distance. If content of 2000 grows to 2100 in a view of 800, a
  // distance of 300 becomes 400, and the position 400 / 1300, about 0.31; the same rows stay in
  // view.
  view.SetPosition({0, (distance + view.content->Height() - height) / room});
  ShowNews(news_ + news);
}

void PrivateChatNode::ShowNews(int count) {
  // Just the step from some news to none marks them read; setting zero again sends nothing.
  if (std::exchange(news_, count) > 0 && count == 0) MarkRead();
  newsBtn->SetActive(count > 0);
  newsTxt->SetText(MultilingualManager::Format("chat.news", count));
}

// Not from under a finger.
void PrivateChatNode::ScrollToBottom() {
  auto* view = scrollRectPaged->Get<ScrollRectPaged>();
  if (!view->IsDragged()) view->SetPosition({0, 0});
}

void PrivateChatNode::MarkRead() {
  // In the background nothing is marked. On the return page 1 is asked for, and its answer leads
  // here again.
  if (isInFront_)
    SystemChatMessageManager::Instance().RequestIMMessageIsReadC2S(true, userInfo_.user_id());
}

// ---- Sending

void PrivateChatNode::Send() {
  HOTFIX();
  const std::string text = inputField->GetText();
  // The checks come before sending_ is set, so a refused text stays in the field and starts no
  // wait.
  if (Trimmed(text).empty()) return TipManager::Toast("350100180");
  if (userInfo_.user_id().empty() || userInfo_.is_shield()) return TipManager::Toast("462900090");
  if (RuntimeTool::IsIllicitContent(text)) return;
  if (Characters::Units(text) > kLongestText) return TipManager::Toast(kTooLong);
  // The field isn't emptied here: that is left to CheckArrival, once the text has come back as a
  // message.
  sending_ = text;
  onItsWay = {userInfo_.user_id(), text};
  // Made before Send, whose callback ends it, and before WaitForArrival, which waits for it.
  arrival_ = Pending(this);
  // What the other one writes just now may be taken for the reply to this, which ends nothing.
  SystemChatMessageManager::Instance().Send(userInfo_.user_id(), text,
                                            Bind(this, &PrivateChatNode::Unanswered));
  (void)Start(WaitForArrival());
}

void PrivateChatNode::Unanswered(const wire::CommonResult_S2C* refusal) {
  // A refusal clears sending_, so that WaitForArrival has nothing more to tell. Without one
  // sending_ stays, and the end of the wait leads to a look at page 1. If the text has arrived
  // already, a refusal is passed over.
  if (refusal && !sending_.empty()) {
    sending_.clear();
    onItsWay = {};
    ServerErrors::Tell(refusal);
  }
  arrival_.End();
}

// After silence or a broken line it may have arrived all the same.
Routine PrivateChatNode::WaitForArrival() {
  // Reads arrival_ anew at each check, so it also serves for the second wait, when a page request
  // has taken its place.
  const auto isOver = [this] { return arrival_.IsOver(); };
  sendBtn->WaitFor(arrival_);
  co_await Until(isOver);
  // With sending_ still set there was neither an arrival nor a refusal. Page 1 may hold the
  // message, and OnPage then clears sending_ through CheckArrival.
  if (!sending_.empty() && SocketClient::Instance().IsConnected()) {
    arrival_ = GetPage(1);
    sendBtn->WaitFor(arrival_);
    co_await Until(isOver);
  }
  // The text wasn't found, or there was no connection to ask. It is still in the field and can be
  // sent again.
  if (!sending_.empty()) ServerErrors::Tell(nullptr);
}

void PrivateChatNode::CheckArrival(const wire::IMMessage& message) {
  if (sending_.empty() || !SystemChatMessageManager::IsOwn(message) ||
      message.content() != sending_)
    return;
  // What was typed meanwhile stays.
  const std::string text = inputField->GetText();
  // If "Hi" was sent and the field now has "Hi there", " there" remains. A text that no longer
  // begins with the sent one is left as it is.
  if (text.starts_with(sending_)) inputField->SetText(text.substr(sending_.size()));
  sending_.clear();
  onItsWay = {};
  // Comes after sending_ is cleared, since WaitForArrival looks at that once the wait is over.
  arrival_.End();
}

// ---- The field and the keyboard

// The bar grows with the text, up to four lines; from then on the text scrolls.
void PrivateChatNode::Grow() {
  constexpr size_t kMostLines = 4;
  const std::string& text = inputField->GetText();
  sendBtn->SetInteractable(!text.empty());
  const auto& lines = inputText->GetLayout().Lines();
  // An empty field counts as one line, whatever the layout says.
  const size_t count = std::clamp<size_t>(text.empty() ? 1 : lines.size(), 1, kMostLines);
  const float line = lines.empty() ? 0 : lines.front().top - lines.front().bottom;
  // With a lowest bar of 100 and lines of 40, three lines give 100 + 2 * 40 = 180; six lines count
  // as four and give 220.
  _transBottom->SetHeight(lowestBar_ + line * static_cast<float>(count - 1));
}

// Everything moves above the keyboard once that stands.
void PrivateChatNode::OnFrame() {
  constexpr double kBetween = 5 / 60.0;
  constexpr int kPolls = 4;
  constexpr float kLowest = 200;
  if (Clock::RealTime() < nextPoll_) return;
  nextPoll_ = Clock::RealTime() + kBetween;
  // Rounded down to whole units, so that tiny fractions don't count as a new height in the
  // comparison with keyboard_.
  const float height =
      std::floor(Device::Current().KeyboardCovers() * EternalGameObject::canvasHeight);
  if (height <= kLowest) {
    polls_ = 0;
    // Going down needs no repeated polls, unlike the way up.
    if (keyboard_ > 0) Lift(0);
  } else if (height != keyboard_ && ++polls_ >= kPolls) {
    polls_ = 0;
    Lift(height);
  }
}

void PrivateChatNode::Lift(float height) {
  keyboard_ = height;
  CloseKeyBoardMask->SetActive(height > 0);
  // The bar's own room below the field is for the edge of the screen.
  constexpr float kEdge = 46;
  // Asked before Pin, which changes the room for the messages and with it the distance.
  const bool isAtEnd = DistanceToEnd() < kAtEnd;
  // A keyboard of 800 lifts the panel by 754; a height of 0 puts it back to 0.
  _transParent->Pin(0, 0, 0, std::max(0.f, height - kEdge));
  if (height > 0 && isAtEnd) ScrollToBottom();
}
