/*
 * Fetches one article and lays it out as a page that can be kept and shared. OpenNode leaves the
 * id in a static, Open starts the waiting page with Ask, and the reply arrives in ShowArticle.
 * That stores the article in a member, which Collect and Share work on afterwards. Scrolling
 * drives ShowHead, which fades the head in and the hint for sharing out.
 */
#include "content/articles/DailyArticleDetailNode.h"

#include <algorithm>

#include "content/articles/ArticleTag.h"
#include "content/articles/DailyArticleHistoryNode.h"
#include "engine/controls/ScrollView.h"
#include "engine/template/Styles.h"
#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "foundation/NetWorkConfigUtils.h"
#include "foundation/Written.h"
#include "game/GameEvents.h"
#include "game/teaching/NewGuideManager.h"
#include "net/MessageProcessor.h"
#include "share/Ability.h"
#include "share/DailyArticleContentItem.h"
#include "share/ShareNode.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/UIUtils.h"

EXPOSE(DailyArticleDetailNode, cover, seletIcon, MainTitleText, CreateTimeText, ViewCountText,
       tryTxt, TagItems, TransItemsParent, tryCard, head, tools, page, shareBtn, btnCollect,
       shareArticleGuide, silence, OpenNode, RefreshGuideObjStatus, ShowArticle, Collect, Share)

int DailyArticleDetailNode::wanted_ = 0;

void DailyArticleDetailNode::OpenNode(int id) {
  HOTFIX_STATIC(id);
  // Has to be set before the node opens, since Open starts Ask, which reads it.
  wanted_ = id;
  NodeManager::OpenFloatNode<DailyArticleDetailNode>();
}

void DailyArticleDetailNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(shareBtn)->onClick.Add(this, &DailyArticleDetailNode::Share);
  PointerListener::Get(btnCollect)->onClick.Add(this, &DailyArticleDetailNode::Collect);
  page->Get<ScrollView>()->onChanged.Add(this, [this](Vec2) { ShowHead(); });
  // Whichever step of the guide was done, the hint looks up its own state again.
  GameEvents::noviceStepDone.Add(this, [this](wire::GuidEnum) { RefreshGuideObjStatus(); });
}

void DailyArticleDetailNode::Open() {
  HOTFIX();
  Node::Open();
  // The node may still hold the article opened before, so page and buttons stay hidden until
  // ShowArticle has filled them.
  page->SetActive(false);
  tools->SetActive(false);
  silence->Start(this, &DailyArticleDetailNode::Ask);
}

Pending DailyArticleDetailNode::Ask() {
  wire::RequestArticleDetail_C2S request;
  request.set_id(wanted_);
  return Request<wire::RequestArticleDetail_S2C>(this, request,
                                                 &DailyArticleDetailNode::ShowArticle);
}

void DailyArticleDetailNode::ShowArticle(const wire::RequestArticleDetail_S2C& reply) {
  HOTFIX(reply);
  // Stored before the tools appear, because Collect and Share take the id and the state from here.
  article = reply.article();
  silence->End();
  page->SetActive(true);
  tools->SetActive(true);
  MainTitleText->SetText(MultilingualManager::GetTextDescribeFromId(article.title()));
  // An article belongs to a day, which is the same everywhere.
  CreateTimeText->SetText(MultilingualManager::Format(
      "700100680",
      Written::Date(MiscUtils::GetChinaDateTimeByMilliseconds(article.create_time()))));
  ViewCountText->SetText(MultilingualManager::Format("351000782", article.review_count()));
  seletIcon->SetActive(article.is_collection());
  ArticleTag::ShowTags(*TagItems, article);
  (void)Start(
      MiscUtils::DownloadImage(article.icon(), Bind(this, &DailyArticleDetailNode::ShowCover)));

  // What ends with words ends with something to do.
  auto items = article.items();
  // A lone text is the article itself and stays in the column. Of picture, text, text the last
  // goes to the card and two items remain; a picture at the end leaves the card hidden.
  const bool hasEnd = items.size() > 1 && items.rbegin()->type() == wire::ARTICLE_TYPE_TEXT;
  tryCard->SetActive(hasEnd);
  if (hasEnd) {
    tryTxt->SetText(MultilingualManager::GetTextDescribeFromId(items.rbegin()->data()));
    // Comes after the text was read, and shortens only the local copy, so the stored article stays
    // whole.
    items.RemoveLast();
  }
  TransItemsParent->Show(items);
  RefreshGuideObjStatus();
}

void DailyArticleDetailNode::ShowCover(const SpriteRef& picture) {
  // Without a picture the cover stays as it is.
  if (picture) UIUtils::ShowCropped(*cover, picture);
}

void DailyArticleDetailNode::ShowHead() {
  constexpr float kWay = 56;  // until the title is there
  const float risen = MainTitleText->Host().WorldRect().Top() - head->WorldRect().y;
  // Full once the top of the title is level with the head's y, gone from 56 below it: 28 below
  // gives 1 - 28 / 56 = 0.5.
  const float part = std::clamp(1 + risen / kWay, 0.f, 1.f);
  head->SetOpacity(part);
  shareArticleGuide->SetOpacity(1 - part);  // it lies on the cover, never on what is read
}

// Not answered: the last tap is what counts.
void DailyArticleDetailNode::Collect() {
  HOTFIX();
  const bool isKept = !article.is_collection();
  // The stored article changes before anything is sent, so a second tap starts from the new state
  // and sends the opposite.
  article.set_is_collection(isKept);
  seletIcon->SetActive(isKept);
  if (auto* lists = NodeManager::GetNode<DailyArticleHistoryNode>())
    lists->ChangeList(article, isKept);
  wire::RequestArticleDetailCollectionOption_C2S request;
  request.set_id(article.id());
  request.set_is_collection(isKept);
  MessageProcessor::Send(request);
}

void DailyArticleDetailNode::Share() {
  HOTFIX();
  // The tap itself ends the guide, whether or not something is shared afterwards.
  NewGuideManager::Instance().GuideOver(wire::GUID_SHARE_ARTICLE);
  ShareNode::OpenSharePanelForUrl(
      "ShareDailyArticleDetailNode", article.title(),
      MiscUtils::Format(NetWorkConfigUtils::DayArticleUrl(), article.id()), "450200020");
}

void DailyArticleDetailNode::RefreshGuideObjStatus() {
  HOTFIX();
  shareArticleGuide->SetActive(!NewGuideManager::Instance().IsPlayed(wire::GUID_SHARE_ARTICLE));
}
