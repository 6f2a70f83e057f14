/*
 * Turns an article's tags into chips and fits the line around them into its width. ShowTags fills
 * the row, which hands each tag to SetTagText.
 */
#include "content/articles/ArticleTag.h"

#include <algorithm>

#include "engine/controls/LayoutGroup.h"
#include "foundation/MultilingualManager.h"
#include "share/Ability.h"

EXPOSE(ArticleTag, ground, TxtTag, SetTagText)

void ArticleTag::ShowTags(RowList& row, const wire::Article& article) {
  constexpr size_t kMost = 4;
  std::vector<std::string> tags(article.tags().begin(), article.tags().end());
  tags.resize(std::min(tags.size(), kMost));
  row.Show(tags, [](const std::string& tag) { return tag; }, &ArticleTag::SetTagText);
  row.SetActive(!tags.empty());  // hidden, it leaves no gap
  SceneObject& line = *row.Host().Parent();
  // Only ever shrinks: 300 wide with content of 400 gives 0.75, with content of 200 it stays 1.
  line.SetScale(std::min(1.f, line.Width() / line.Get<LayoutGroup>()->PreferredWidth()));
}

void ArticleTag::SetTagText(const std::string& tag) {
  HOTFIX(tag);
  TxtTag->SetText(MultilingualManager::GetTextDescribeFromId(tag));
  const auto found = std::ranges::find(Ability::All(), tag, &Ability::nameId);
  if (found == Ability::All().end()) return;
  ground->SetColor(found->tint);
  TxtTag->SetColor(found->text);
}
