/*
 * Fills the help pages from two tables: a tap on a subject opens its questions, and a tap on a
 * question opens its answer. `Read` turns table rows into entries, and the click handlers hand
 * language ids, not finished texts, from one panel to the next. Apart from that chain,
 * `HelpTipsNode` opens as a float node with one title and one text.
 */
#include "content/settings/HelperCenterNode.h"

#include "foundation/BundleManager.h"
#include "ui/NodeManager.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"

EXPOSE(HelperItem, TitleText)
EXPOSE(HelperAnswerPanl, TitleText, DetailText, SetData)
EXPOSE(HelperQuestionPanl, TxtTitle, TranQueParent, answerPanl, SetContentData)
EXPOSE(HelpTipsNode, titleText, contentText, LoadHelpContent)
EXPOSE(HelperCenterNode, CategoryParent, questionPanl)

namespace {

struct Entry {
  std::string id, titleId, answerId;
};

// The first column serves as the id and as what `category` is compared with: "2" keeps just the
// rows that have "2" there, an empty category keeps the whole table.
std::vector<Entry> Read(const char* table, const char* title, const char* answer,
                        const std::string& category = {}) {
  std::vector<Entry> entries;
  for (const JsonData& row : BundleManager::Instance().GetCommonJsonData(table, "CommonResources"))
    if (category.empty() || row[0].Text() == category)
      entries.push_back({row[0].Text(), row[title].Text(), row[answer].Text()});
  return entries;
}

}  // namespace

void HelperAnswerPanl::SetData(const std::string& titleId, const std::string& answerId) {
  HOTFIX(titleId, answerId);
  // An empty id leaves the text that already stands there.
  if (!titleId.empty()) TitleText->SetTextId(titleId);
  if (!answerId.empty()) DetailText->SetTextId(answerId);
  Open();
}

void HelperQuestionPanl::SetContentData(const std::string& category, const std::string& titleId) {
  HOTFIX(category, titleId);
  TxtTitle->SetTextId(titleId);
  // Entries picked by a category all carry it as their id, so `titleId` is passed as the member
  // that can tell questions apart.
  TranQueParent->Show(Read("helperquestion", "QuestionLanguageId", "AnswerLanId", category),
                      &Entry::titleId, [this](HelperItem& item, const Entry& entry) {
                        item.TitleText->SetTextId(entry.titleId);
                        // Holds a copy of the entry, because the vector is a temporary of this
                        // call and the tap comes later.
                        PointerListener::SetClick(&item, this, [this, entry] {
                          answerPanl->SetData(entry.titleId, entry.answerId);
                        });
                      });
  Open();
}

void HelperCenterNode::Init() {
  HOTFIX();
  Node::Init();
  // A subject has no answer, so the title column is named twice.
  CategoryParent->Show(Read("helpercategory", "LanguageId", "LanguageId"), &Entry::id,
                       [this](HelperItem& item, const Entry& entry) {
                         item.TitleText->SetTextId(entry.titleId);
                         PointerListener::SetClick(&item, this, [this, entry] {
                           questionPanl->SetContentData(entry.id, entry.titleId);
                         });
                       });
}

void HelpTipsNode::LoadHelpContent(const std::string& titleLanguageId,
                                   const std::string& contentLanguageId) {
  auto* node = NodeManager::OpenFloatNode<HelpTipsNode>();
  if (!node) return;
  node->titleText->SetTextId(titleLanguageId);
  node->contentText->SetTextId(contentLanguageId);
}
