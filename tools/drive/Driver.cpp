#include "tools/drive/Driver.h"

#include <charconv>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <optional>
#include <thread>

#include "app/App.h"
#include "engine/Clock.h"
#include "engine/controls/TextField.h"
#include "engine/controls/Toggle.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SceneRenderer.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Stage.h"
#include "engine/services/Web.h"
#include "engine/text/Text.h"
#include "foundation/Settings.h"
#include "ui/NodeManager.h"
#include "ui/PageManager.h"

using engine::Pointers;
using engine::SceneObject;
using engine::Stage;
using engine::Vec2;

namespace {

constexpr double kFrame = 1.0 / 60;
constexpr int kFinger = 0;

double Number(const std::string& text) {
  double number = 0;
  const auto end = std::from_chars(text.data(), text.data() + text.size(), number);
  if (end.ec != std::errc() || end.ptr != text.data() + text.size() || !std::isfinite(number))
    throw Driver::Failure("'" + text + "' is not a number");
  return number;
}

// "*" in the pattern stands for any text.
bool Matches(std::string_view text, std::string_view pattern) {
  const size_t star = pattern.find('*');
  if (star == pattern.npos) return text == pattern;
  if (!text.starts_with(pattern.substr(0, star))) return false;
  const std::string_view rest = pattern.substr(star + 1);
  for (size_t at = star; at <= text.size(); ++at)
    if (Matches(text.substr(at), rest)) return true;
  return false;
}

void Texts(const SceneObject& object, std::vector<std::string>& texts) {
  if (!object.IsActive()) return;
  if (const auto* field = object.Get<engine::TextField>()) {
    texts.push_back(field->GetText());
    return;
  }
  if (const auto* text = object.Get<engine::Text>()) texts.push_back(text->GetText());
  for (int i = 0; i < object.ChildCount(); ++i) Texts(*object.Child(i), texts);
}

// What of it lies on the screen and in the views around it; empty when it can't be seen.
engine::Rect SeenPart(const SceneObject& object) {
  if (!object.IsActive() || object.WorldOpacity() < 0.02f) return {};
  engine::Rect seen = object.WorldRect();
  const Vec2 canvas = Stage::CanvasSize();
  seen = seen.CutTo({0, 0, canvas.x, canvas.y});
  for (const SceneObject* above = object.Parent(); above; above = above->Parent())
    if (above->Clips()) seen = seen.CutTo(above->WorldRect());
  return seen.width > 1 && seen.height > 1 ? seen : engine::Rect{};
}

}  // namespace

struct Driver::Command {
  const char* name;
  size_t least, most;  // words after the name; the last one takes the rest of the line
  void (Driver::*run)(const Words&);
};

const std::vector<Driver::Command>& Driver::Commands() {
  static const std::vector<Command> commands = {{"open", 1, 1, &Driver::Open},
                                                {"tap", 1, 1, &Driver::Tap},
                                                {"hold", 2, 2, &Driver::Hold},
                                                {"drag", 3, 3, &Driver::Drag},
                                                {"type", 2, 2, &Driver::Type},
                                                {"key", 1, 1, &Driver::Key},
                                                {"touch", 4, 4, &Driver::Touch},
                                                {"wait", 1, 1, &Driver::Wait},
                                                {"until", 1, 2, &Driver::Until},
                                                {"expect", 1, 2, &Driver::Expect},
                                                {"expect-not", 1, 1, &Driver::ExpectNot},
                                                {"tree", 0, 1, &Driver::Tree},
                                                {"shot", 1, 1, &Driver::Shot},
                                                {"server", 1, 1, &Driver::Server},
                                                {"network", 1, 1, &Driver::Network},
                                                {"restart", 0, 0, &Driver::Restart}};
  return commands;
}

void Driver::Run(const std::string& line) {
  const auto skip = [&line](size_t at) {
    return std::min(line.find_first_not_of(" \t\r", at), line.size());
  };
  size_t at = skip(0);
  if (at == line.size() || line[at] == '#') return;
  const auto word = [&] {
    const size_t end = std::min(line.find_first_of(" \t\r", at), line.size());
    const std::string found = line.substr(at, end - at);
    at = skip(end);
    return found;
  };
  const std::string name = word();
  for (const Command& command : Commands()) {
    if (name != command.name) continue;
    Words words;
    while (at < line.size() && words.size() + 1 < command.most) words.push_back(word());
    if (at < line.size()) {
      std::string rest = line.substr(at);
      while (!rest.empty() && std::string_view(" \t\r").find(rest.back()) != std::string_view::npos)
        rest.pop_back();
      words.push_back(rest);
    }
    if (words.size() < command.least) throw Failure("something is missing");
    for (std::string& text : words) {
      const size_t place = text.find("$code");
      if (place == text.npos) continue;
      const std::string code = code_();
      if (code.empty()) throw Failure("no verification code has been sent");
      text.replace(place, 5, code);
    }
    (this->*command.run)(words);
    return;
  }
  throw Failure("there is no such command");
}

void Driver::Frames(double seconds) {
  // Whole frames, at least one.
  const int count = std::max(1, static_cast<int>(seconds / kFrame + 0.5));
  for (int i = 0; i < count; ++i) {
    App::Frame(kFrame);
    if (isServerElsewhere_) std::this_thread::sleep_for(std::chrono::duration<double>(kFrame));
  }
}

std::vector<SceneObject*> Driver::All(const std::string& name) {
  // Each name of a path lies somewhere below the one before.
  std::vector<SceneObject*> found;
  const auto search = [&found](const auto& again, SceneObject& object,
                               std::string_view path) -> void {
    const size_t slash = path.find('/');
    for (int i = 0; i < object.ChildCount(); ++i) {
      SceneObject& child = *object.Child(i);
      if (child.Name() == path.substr(0, slash)) {
        if (slash == path.npos)
          found.push_back(&child);
        else
          again(again, child, path.substr(slash + 1));
      }
      again(again, child, path);
    }
  };
  search(search, Stage::Root(), name);
  return found;
}

SceneObject* Driver::Visible(const std::string& name) {
  const auto all = All(name);
  for (auto object = all.rbegin(); object != all.rend(); ++object)
    if (SeenPart(**object).width > 0) return *object;
  return nullptr;
}

SceneObject& Driver::Need(const std::string& name) {
  if (SceneObject* object = Visible(name)) return *object;
  const auto all = All(name);
  if (all.empty()) throw Failure("there is no '" + name + "'");
  throw Failure("'" + name + "' is there, but can't be seen: " + all.back()->Path());
}

Vec2 Driver::Reach(SceneObject& object, const std::string& name) {
  const engine::Rect box = SeenPart(object);
  SceneObject* hit = nullptr;
  for (const Vec2 part :
       {Vec2{0.5f, 0.5f}, Vec2{0.2f, 0.5f}, Vec2{0.8f, 0.5f}, Vec2{0.5f, 0.2f}, Vec2{0.5f, 0.8f}}) {
    const Vec2 place{box.x + box.width * part.x, box.y + box.height * part.y};
    hit = Pointers::Hit(place);
    if (hit && (hit->IsInside(object) || object.IsInside(*hit))) return place;
  }
  throw Failure("a finger can't reach '" + name + "': " + (hit ? hit->Path() : "nothing") +
                " takes the touch");
}

std::string Driver::TextOf(const SceneObject& object) {
  std::vector<std::string> texts;
  Texts(object, texts);
  std::string all;
  for (const std::string& text : texts) all += (all.empty() ? "" : " | ") + text;
  return all;
}

void Driver::Open(const Words& words) {
  const bool isPage = words[0].ends_with("Page");
  const bool isOpen = isPage ? PageManager::Instance().OpenPage(words[0]) != nullptr
                             : NodeManager::OpenNode(words[0]) != nullptr;
  if (!isOpen)
    throw Failure("there is no " + std::string(isPage ? "page" : "panel") + " of that name");
  Frames(0);
}

void Driver::Tap(const Words& words) {
  const Vec2 place = Reach(Need(words[0]), words[0]);
  Pointers::Down(kFinger, place);
  Frames(0.05);
  Pointers::Up(kFinger, place);
  Frames(0);
}

void Driver::Hold(const Words& words) {
  const Vec2 place = Reach(Need(words[0]), words[0]);
  Pointers::Down(kFinger, place);
  Frames(Number(words[1]));
  Pointers::Up(kFinger, place);
  Frames(0);
}

void Driver::Drag(const Words& words) {
  const Vec2 from = Reach(Need(words[0]), words[0]);
  const Vec2 way{static_cast<float>(Number(words[1])), static_cast<float>(Number(words[2]))};
  constexpr int kSteps = 12;
  constexpr double kRest = 0.1;  // so that a list stays where it was dragged to
  Pointers::Down(kFinger, from);
  Frames(0);
  for (int i = 1; i <= kSteps; ++i) {
    Pointers::Move(kFinger, from + way * (static_cast<float>(i) / kSteps));
    Frames(0);
  }
  Frames(kRest);
  Pointers::Up(kFinger, from + way);
  Frames(0);
}

void Driver::Type(const Words& words) {
  SceneObject& object = Need(words[0]);
  auto* field = object.GetBelow<engine::TextField>();
  if (!field) throw Failure("'" + words[0] + "' is no text field");
  if (!field->IsFocused()) Tap(words);
  if (!field->IsFocused()) throw Failure("'" + words[0] + "' does not take the focus");
  field->Press(engine::TextField::Key::SelectAll);
  field->Type(words[1]);
  Frames(0);
}

void Driver::Key(const Words& words) {
  if (words[0] != "back") throw Failure("the only key is 'back'");
  engine::Keys::PressBack();
  Frames(0);
}

void Driver::Touch(const Words& words) {
  const int finger = static_cast<int>(Number(words[0]));
  const Vec2 place{static_cast<float>(Number(words[2])), static_cast<float>(Number(words[3]))};
  if (words[1] == "down")
    Pointers::Down(finger, place);
  else if (words[1] == "move")
    Pointers::Move(finger, place);
  else if (words[1] == "up")
    Pointers::Up(finger, place);
  else
    throw Failure("a finger goes down, moves or goes up");
  Frames(0);
}

void Driver::Wait(const Words& words) { Frames(Number(words[0])); }

void Driver::Until(const Words& words) {
  const double seconds = words.size() > 1 ? Number(words[1]) : 10;
  for (const double end = engine::Clock::RealTime() + seconds; !Visible(words[0]); Frames(0))
    if (engine::Clock::RealTime() >= end) Need(words[0]);
}

void Driver::Expect(const Words& words) {
  SceneObject& object = Need(words[0]);
  if (words.size() == 1) return;
  std::vector<std::string> texts;
  Texts(object, texts);
  for (const std::string& text : texts)
    if (Matches(text, words[1])) return;
  throw Failure("'" + words[0] + "' says '" + TextOf(object) + "'");
}

void Driver::ExpectNot(const Words& words) {
  if (const SceneObject* object = Visible(words[0]))
    throw Failure("'" + words[0] + "' can be seen: " + object->Path());
}

void Driver::Tree(const Words& words) {
  const auto all = words.empty() ? std::vector{&Stage::Root()} : All(words[0]);
  if (all.empty()) throw Failure("there is no '" + words[0] + "'");
  for (const SceneObject* object : all) Print(*object, 0);
  std::fflush(stdout);
}

void Driver::Print(const SceneObject& object, int depth) {
  const engine::Rect box = object.WorldRect();
  std::string line(static_cast<size_t>(depth) * 2, ' ');
  line += object.Name();
  for (const auto& component : object.Components())
    line += std::string(" ") + component->Type().name;
  char place[80];
  std::snprintf(place, sizeof place, "  %.0f %.0f  %.0fx%.0f", static_cast<double>(box.x),
                static_cast<double>(box.y), static_cast<double>(box.width),
                static_cast<double>(box.height));
  line += place;
  const auto* text = object.Get<engine::Text>();
  const auto* field = object.Get<engine::TextField>();
  if (text || field) line += "  \"" + (text ? text->GetText() : field->GetText()) + "\"";
  if (const auto* toggle = object.Get<engine::Toggle>(); toggle && toggle->IsOn()) line += "  (on)";
  if (!object.ActiveSelf()) line += "  (hidden)";
  std::puts(line.c_str());
  if (!object.ActiveSelf()) return;
  for (int i = 0; i < object.ChildCount(); ++i) Print(*object.Child(i), depth + 1);
}

void Driver::Shot(const Words& words) {
  const Vec2 canvas = Stage::CanvasSize();
  if (!engine::SceneRenderer::Capture({0, 0, canvas.x, canvas.y}).Save(words[0]))
    throw Failure("the picture can't be written");
}

void Driver::Server(const Words& words) {
  std::string query = words[0];
  std::replace(query.begin(), query.end(), ' ', '&');
  std::optional<engine::Web::Reply> reply;
  engine::Web::Get(Settings::Get("server") + "/control?" + query,
                   [&reply](const engine::Web::Reply& got) { reply = got; });
  while (!reply) Frames(0);
  if (reply->body.find("\"status\":1") == std::string::npos)
    throw Failure("the back end says '" + reply->body + "'");
}

void Driver::Network(const Words& words) {
  if (words[0] != "on" && words[0] != "off") throw Failure("the network is on or off");
  engine::Web::SetNetwork(words[0] == "on");
}

void Driver::Restart(const Words&) { restart_(); }
