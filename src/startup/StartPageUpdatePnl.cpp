/*
 * Asks for the server's notice and, if there is one to display, builds it up as paragraphs and
 * pictures. Each content item becomes a copy of a text or image template under a common parent,
 * and the panel is switched on after the loop. Without a usable notice an alert ends the app
 * instead.
 */
#include "startup/StartPageUpdatePnl.h"

#include "foundation/MiscUtils.h"
#include "startup/ServerNotice.h"
#include "ui/PointerListener.h"
#include "ui/TipManager.h"
#include "ui/UIEvents.h"

EXPOSE(StartPageUpdatePnl, main, contentTxtPf, imagePf, contentParent, btnQuit, contentDefaultWidth)

void StartPageUpdatePnl::OnStart() {
  PointerListener::Get(btnQuit)->onClick.Add(this, [] { UIEvents::quit(); });
  const auto failed = [](const Web::Reply& reply) {
    TipManager::AlertAndQuit(reply.error == Web::Error::NoNetwork ? "150500080" : "150500070");
  };
  AskServerNotice(Bind(this, &StartPageUpdatePnl::ShowNotice), Bind(this, failed));
}

void StartPageUpdatePnl::ShowNotice(const Web::Reply& reply) {
  const JsonData notice = JsonData::Parse(reply.body);
  // An answer with nothing to display ends as a failed request does, because this panel has
  // nothing to say then.
  if (!notice.TryGetBool("isDisplay")) return TipManager::AlertAndQuit("150500070");
  for (const JsonData& item : notice["content"])
    LoadTextContent(item.TryGetString("value"), item.TryGetString("type"));
  main->SetActive(true);
}

void StartPageUpdatePnl::LoadTextContent(const std::string& content, std::string_view type) {
  if (type == "1") {
    SceneObject* object = contentTxtPf->Host().Clone(contentParent.Get());
    Text& text = *object->Get<Text>();
    text.SetText(content);
    object->SetActive(true);
    object->SetSize({contentDefaultWidth, text.PreferredHeight(contentDefaultWidth)});
  } else if (type == "2") {
    SceneObject* object = imagePf->Host().Clone(contentParent.Get());
    object->SetActive(true);
    const auto show = [this, image = Ref<Image>(object->Get<Image>())](const SpriteRef& picture) {
      // The image may have been destroyed while its picture was on the way.
      if (!image) return;
      image->SetSprite(picture);
      if (!picture) return;
      const Vec2 size = picture->Size();
      // Keeps the proportions at full width: a picture of 360 by 180 becomes 720 by 360.
      image->Host().SetSize({contentDefaultWidth, contentDefaultWidth * size.y / size.x});
    };
    (void)Start(MiscUtils::DownloadImage(content, Bind(this, show)));
  }
}
