#pragma once
#include "net/protocol/content.pb.h"
#include "ui/RowList.h"

// What an article is about, as a chip; abilities have their colours.
class ArticleTag : public Component {
  COMPONENT(ArticleTag, Component)
 public:
  Ref<Image> ground;
  Ref<Text> TxtTag;

  // Up to four of them in a row. The line around it, whose other texts are there by now, shrinks to
  // its width.
  static void ShowTags(RowList& row, const wire::Article& article);
  void SetTagText(const std::string& tag);
};
