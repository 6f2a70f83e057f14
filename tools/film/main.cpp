// Films the introduction from the app's own pictures: tessel-film FILE.mp4
#include <cstdio>
#include <filesystem>

#include "engine/Clock.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/draw/Window.h"
#include "engine/motion/Tween.h"
#include "engine/services/Services.h"
#include "engine/template/Template.h"
#include "engine/text/Text.h"
#include "foundation/BundleManager.h"
#include "tools/film/FilmWriter.h"
#include "ui/CommonAnimation.h"

namespace {

constexpr int kWidth = 720, kHeight = 1280, kFrames = 30;
constexpr float kFade = 0.4f;

struct Scene {
  const char* path;
  float seconds;
};
constexpr Scene kScenes[] = {{"Prefab/Startup/Abilities", 3},
                             {"Prefab/Startup/Training", 3},
                             {"Prefab/Startup/Progress", 3},
                             {"Prefab/Startup/Face", 2.5f}};

// Words would bind the film to one language; only the name stays.
void HideWords(SceneObject& scene) {
  for (Text* text : scene.GetAllBelow<Text>())
    if (text->GetText() != "Tessel") text->SetActive(false);
}

void Film(FilmWriter& film) {
  Template::CreateFrom(R"(<Image style="page"/>)", "ground", &Stage::Pages());
  Template::CreateFrom(R"(<Image sprite="Common/Background/glow" size="1500 1500"/>)", "glow",
                       &Stage::Pages());
  for (const Scene& scene : kScenes) {
    SceneObject* object = Template::Create(scene.path, &Stage::Pages());
    if (!object) throw std::runtime_error(std::string(scene.path) + " is missing");
    HideWords(*object);
    for (CommonAnimation* animation : object->GetAllBelow<CommonAnimation>()) animation->Play();
    Tween::Opacity(*object, 1, kFade).From(0);
    Tween::Scale(*object, 1.06f, scene.seconds).From(1);
    const int count = static_cast<int>(scene.seconds * kFrames);
    for (int i = 0; i < count; ++i) {
      if (i == count - static_cast<int>(kFade * kFrames)) Tween::Opacity(*object, 0, kFade);
      Stage::Frame(1. / kFrames);
      film.Add(SceneRenderer::Capture({0, 0, 1080, 1920}));
    }
    object->Destroy();
  }
  film.Finish();
}

}  // namespace

int main(int argc, char** argv) {
  if (argc != 2) {
    std::fputs("tessel-film FILE.mp4\n", stderr);
    return 2;
  }
  const std::string part = std::string(argv[1]) + ".part";
  try {
    std::string why;
    if (!Window::Open({.width = kWidth, .height = kHeight, .offscreen = true}, why))
      throw std::runtime_error(why);
    Clock::UseSteps(0);
    Stage::Open({1080, 1920});
    Stage::Outside().jobs = Services::Frame;
    BundleManager::Instance().LoadFace();
    {
      FilmWriter film(part, kWidth, kHeight, kFrames);
      Film(film);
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
