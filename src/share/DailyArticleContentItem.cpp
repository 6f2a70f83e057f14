/*
 * Fills the blocks of an article with a text, a film or a picture. ArticleBlocks sizes the text
 * and the film to the column and calls SetContent, which shows the part that fits the type and
 * hides the others. A film's address goes to DailyArticeContentVideo; a picture is downloaded and
 * arrives later in ShowPicture. A block with a link may get a card from makeLink in place of its
 * picture.
 */
#include "share/DailyArticleContentItem.h"

#include <algorithm>

#include "foundation/MiscUtils.h"
#include "foundation/MultilingualManager.h"
#include "ui/ImageEnlarge.h"
#include "ui/PointerListener.h"
#include "ui/RowList.h"
#include "ui/VideoPlayNode.h"

EXPOSE(DailyArticeContentVideo, btnEnlarge, Init)
EXPOSE(DailyArticleContentItem, ContentText, ContentImage, contentVideoPlayer, linkTapped,
       SetContent)
EXPOSE(ArticleBlocks)

Event<const wire::SchemaItem&> DailyArticleContentItem::linkTapped;
std::function<SceneObject*(const wire::SchemaItem&, SceneObject&)>
    DailyArticleContentItem::makeLink;

// ---- Films

void DailyArticeContentVideo::OnWake() {
  FilmControls::OnWake();
  PointerListener::Get(btnEnlarge)->onClick.Add(this, &DailyArticeContentVideo::Enlarge);
}

void DailyArticeContentVideo::Init(const std::string& videoUrl) {
  currentVideoUrl = videoUrl;
  if (!videoUrl.empty()) Load(videoUrl);
}

void DailyArticeContentVideo::Enlarge() {
  // Paused first, so that the frame handed over below is the one where this film stopped. Playing
  // goes on here from the frame that comes back.
  Pause();
  const auto goOn = [this](int64_t frame) {
    movieRectTransform->Seek(frame);
    Play();
  };
  VideoPlayNode::FullScreenPlayVideo(currentVideoUrl, movieRectTransform->Frame(),
                                     Bind(this, goOn));
}

// ---- Blocks

void DailyArticleContentItem::OnWake() {
  PointerListener::Get(ContentImage)->onClick.Add(this, [this] {
    if (content_.has_schema_item()) linkTapped(content_.schema_item());
  });
}

void DailyArticleContentItem::SetContent(const wire::ArticleContentItem& content, bool isPlain) {
  HOTFIX(content, isPlain);
  // Filling a block again with the same content neither loads its film nor downloads its picture
  // again. The partial form also accepts messages that lack required fields.
  if (content_.SerializePartialAsString() == content.SerializePartialAsString()) return;
  content_ = content;
  // Switches a part on or off and tells whether it is the wanted one, so it has to be called for
  // the parts that don't match as well.
  const auto show = [&](const auto& part, wire::ArticleContentType type) {
    part->Host().SetActive(content.type() == type);
    return content.type() == type;
  };
  if (show(ContentText, wire::ARTICLE_TYPE_TEXT))
    ContentText->SetText(isPlain ? content.data()
                                 : MultilingualManager::GetTextDescribeFromId(content.data()));
  if (show(contentVideoPlayer, wire::ARTICLE_TYPE_VIDEO)) contentVideoPlayer->Init(content.data());
  if (link_) link_->Destroy();
  // When makeLink returns null, the block keeps to its picture.
  if (content.has_schema_item() && makeLink) link_ = makeLink(content.schema_item(), Host());
  if (link_) return ContentImage->SetActive(false);
  if (show(ContentImage, wire::ARTICLE_TYPE_IMAGE) && !content.data().empty())
    (void)Start(MiscUtils::DownloadImage(content.data(),
                                         Bind(this, &DailyArticleContentItem::ShowPicture)));
}

// A wide picture shrinks to the column. Opened large, it fills the screen.
void DailyArticleContentItem::ShowPicture(const SpriteRef& picture) {
  if (!picture) return;
  ContentImage->SetSprite(picture);
  ContentImage->SetColor({1, 1, 1, 1});
  // Has to come before the size is read, which would otherwise be that of the former picture or
  // the layout.
  ContentImage->SetNativeSize();
  const Vec2 size = ContentImage->Host().Size();
  const float width = Host().Size().x;
  // Keeps the proportions: 1200 by 600 in a column of 968 becomes 968 by 484.
  if (size.x > width) ContentImage->Host().SetSize({width, size.y * width / size.x});
  const Vec2 screen = Stage::Pages().Size();
  // The longer side of the picture once it fits the screen, reckoned from its native size: 1200 by
  // 600 on a screen of 1000 by 2000 is scaled by 1000/1200, which gives 1000.
  ContentImage->Get<ImageEnlarge>()->commonSize =
      std::max(size.x, size.y) * std::min(screen.x / size.x, screen.y / size.y);
}

void ArticleBlocks::Show(const Items& items, bool isPlain) {
  // The items are told apart by their position, so two equal blocks in one article stay two.
  int place = 0;
  Host().Get<RowList>()->Show(
      items, [&](const wire::ArticleContentItem&) { return place++; },
      [&](DailyArticleContentItem& block, const wire::ArticleContentItem& item) {
        constexpr float kFilm = 9.f / 16;
        const float width = Host().Size().x;
        block.ContentText->Host().SetWidth(width);
        // A film has its height before it is loaded: 968 wide makes 544.5 high.
        block.contentVideoPlayer->Host().SetSize({width, width * kFilm});
        block.SetContent(item, isPlain);
      });
}
