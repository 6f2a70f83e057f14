/*
 * Runs the server's system notices through a strip, one at a time. ShowNotice opens the node and
 * hands the text to PlayNewNotice, which queues it; a single routine empties the queue and then
 * closes the node.
 */
#include "social/messages/NoticeNode.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "net/MessageProcessor.h"
#include "net/protocol/social.pb.h"
#include "ui/NodeManager.h"

EXPOSE(NoticeNode, noticeMoveSpeed, noticeGroup, noticeItemPf, PlayNewNotice, ShowNotice)

void NoticeNode::Connect() { Listen<wire::Notice_S2C>(&Stage::Lasting(), &NoticeNode::ShowNotice); }

void NoticeNode::ShowNotice(const wire::Notice_S2C& notice) {
  HOTFIX_STATIC(notice);
  if (notice.notice_type() != wire::SYSTEM_NOTICE) return;
  auto* node = NodeManager::OpenFloatNode<NoticeNode>();
  if (!node) return;
  node->PlayNewNotice(notice.content());
  NodeManager::DontDestroyAtChangePage(node);
}

void NoticeNode::PlayNewNotice(const std::string& content) {
  HOTFIX(content);
  allNotice.push_back(content);
  std::ranges::replace(allNotice.back(), '\n', ' ');  // the strip has one line
  // A running routine finds the new text in the queue by itself; a second one would move the same
  // banner.
  if (!playing_.IsRunning()) playing_ = Start(PlayNotice());
}

Routine NoticeNode::PlayNotice() {
  while (!allNotice.empty()) {
    noticeItemPf->SetText(allNotice.front());
    allNotice.pop_front();
    // The way is strip plus text, so speed is the same for short and long texts: with a strip of
    // 600 and a text of 200 it goes from 600 to -200, 800 units, in 8 seconds at speed 100.
    const float strip = noticeGroup->Size().x, way = strip + noticeItemPf->PreferredWidth();
    SceneObject& banner = noticeItemPf->Host();
    co_await Tween::Offset(banner, {strip - way, 0}, way / noticeMoveSpeed)
        .From(Vec2{strip, 0})
        .With(Ease::Linear)
        .RealTime();
  }
  Close();
}
