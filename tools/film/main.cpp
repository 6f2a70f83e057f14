// Films scenes, made of the app's own pictures: tessel-film FILE.mp4 720x1280 SCENE SECONDS ...
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <vector>

#include "engine/Clock.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/draw/Window.h"
#include "engine/motion/Tween.h"
#include "engine/services/Files.h"
#include "engine/services/Services.h"
#include "engine/template/Template.h"
#include "engine/text/Text.h"
#include "foundation/BundleManager.h"
#include "foundation/MultilingualManager.h"
#include "tools/film/FilmWriter.h"
#include "ui/CommonAnimation.h"

namespace {

constexpr int kFrames = 30;
constexpr float kFade = 0.4f, kCanvas = 1080;

struct Scene {
  std::string path;  // of a template in the bundles, or of an XML file
  float seconds;
};

// The language is set before the scene is made, so that its texts are filled in that language. A
// path ending in ".xml" that can't be read is still tried as a template before it counts as
// missing.
SceneObject& MakeIn(LanguageType language, const std::string& path) {
  MultilingualManager::SetLanguageType(language);
  const auto file = path.ends_with(".xml") ? Files::Read(path) : std::nullopt;
  SceneObject* scene = file ? Template::CreateFrom(*file, "scene", &Stage::Pages())
                            : Template::Create(path, &Stage::Pages());
  if (!scene) throw std::runtime_error(path + " is missing");
  return *scene;
}

// There is one film for all: what the app says in the user's language stands there in both.
SceneObject& Make(const std::string& path) {
  SceneObject& scene = MakeIn(LanguageType::ChineseSimplified, path);
  SceneObject& english = MakeIn(LanguageType::English, path);
  // Both scenes come from the same template, so the texts at the same place in the two lists
  // belong together. A text that is equal in both, such as a number, stays as it is.
  const auto texts = scene.GetAllBelow<Text>(), others = english.GetAllBelow<Text>();
  for (size_t i = 0; i < texts.size(); ++i)
    if (const std::string other = others[i]->GetText(); other != texts[i]->GetText())
      texts[i]->SetText(texts[i]->GetText() + "  " + other);
  // The second scene only lends its texts and goes before the next frame is taken.
  english.Destroy();
  return scene;
}

// The first scene stands at once and the last one stays: they are seen before and after the film.
void Film(FilmWriter& film, const std::vector<Scene>& scenes) {
  // The ground and the glow are made once and stay through the whole film; the scenes come and go
  // with them.
  Template::CreateFrom(R"(<Image style="page"/>)", "ground", &Stage::Pages());
  Template::CreateFrom(R"(<Image sprite="Common/Background/glow" size="1500 1500"/>)", "glow",
                       &Stage::Pages());
  for (const Scene& scene : scenes) {
    SceneObject& object = Make(scene.path);
    for (CommonAnimation* animation : object.GetAllBelow<CommonAnimation>()) animation->Play();
    // Scenes are told apart by address, so the same template may be used twice in a film.
    if (&scene != &scenes.front()) Tween::Opacity(object, 1, kFade).From(0);
    Tween::Scale(object, 1.06f, scene.seconds).From(1);
    // The growth lasts as long as the scene, and the fade at its end is fitted into that time. A
    // scene of 3 seconds has 90 frames and begins to fade at frame 90 - 12 = 78. One with fewer
    // than 12 frames never meets the condition and ends without a fade.
    const int count = static_cast<int>(scene.seconds * kFrames);
    for (int i = 0; i < count; ++i) {
      if (&scene != &scenes.back() && i == count - static_cast<int>(kFade * kFrames))
        Tween::Opacity(object, 0, kFade);
      // The stage moves on by exactly one film frame before each picture, however long the drawing
      // takes.
      Stage::Frame(1. / kFrames);
      film.Add(SceneRenderer::Capture(Stage::Root().LocalRect()));
    }
    object.Destroy();
  }
  film.Finish();
}

}  // namespace

int main(int argc, char** argv) {
  int width = 0, height = 0;
  std::vector<Scene> scenes;
  // Scenes begin at the third argument, a path and its seconds each.
  for (int i = 3; i + 1 < argc; i += 2)
    scenes.push_back({argv[i], static_cast<float>(std::atof(argv[i + 1]))});
  // The program, the file, the size and whole pairs make an odd argc; an even one means a scene
  // without its seconds. The size is read last, when a scene is known to exist and argv[2] with
  // it.
  if (argc % 2 == 0 || scenes.empty() || std::sscanf(argv[2], "%dx%d", &width, &height) != 2) {
    std::fputs("tessel-film FILE.mp4 WIDTHxHEIGHT SCENE SECONDS [SCENE SECONDS ...]\n", stderr);
    return 2;
  }
  // The film takes its final name only when it is whole. The ending does no harm, as FilmWriter
  // asks for the MP4 format by name.
  const std::string part = std::string(argv[1]) + ".part";
  try {
    std::string why;
    if (!Window::Open({.width = width, .height = height, .offscreen = true}, why))
      throw std::runtime_error(why);
    Clock::UseSteps(0);
    // The canvas is 1080 wide whatever the film's size, and its height follows the film's shape:
    // 720x1280 gives 1080x1920.
    Stage::Open({kCanvas, kCanvas * static_cast<float>(height) / static_cast<float>(width)});
    Stage::Outside().jobs = Services::Frame;
    BundleManager::Instance().LoadFace();
    {
      // The block ends the writer, and so closes the file, before it is renamed below.
      FilmWriter film(part, width, height, kFrames);
      Film(film, scenes);
    }
    Stage::Close();
    Services::Shutdown();
    std::filesystem::rename(part, argv[1]);
    return 0;
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "tessel-film: %s\n", failure.what());
    return 1;
  }
}
