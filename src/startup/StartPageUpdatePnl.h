#pragma once
#include <string>

#include "engine/Engine.h"
#include "engine/services/Web.h"

// What the server has to say while it is under maintenance: paragraphs and pictures. From here
// people can only leave the app.
class StartPageUpdatePnl : public Component {
  COMPONENT(StartPageUpdatePnl, Component)
 public:
  // Shown once its content is there.
  Ref<SceneObject> main;
  Ref<Text> contentTxtPf;
  Ref<Image> imagePf;
  Ref<SceneObject> contentParent, btnQuit;
  float contentDefaultWidth = 720;

  // Type "1" is a paragraph, "2" the address of a picture.
  void LoadTextContent(const std::string& content, std::string_view type);
  void OnStart() override;

 private:
  void ShowNotice(const Web::Reply& reply);
};
