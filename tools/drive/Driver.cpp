/*
 * Carries out a script line by line on the running app. Obey reads the lines, Run finds the
 * command and prepares its words, and the command then works through the other methods: Frames
 * lets time pass, Need finds an object that can be seen, and Reach finds a point where a finger
 * would meet it. Whatever goes wrong is thrown as an exception; Obey reports it with the line and
 * stops there.
 */
#include "tools/drive/Driver.h"

#include <charconv>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <thread>

#include "app/App.h"
#include "engine/controls/TextField.h"
#include "engine/input/Pointer.h"
#include "engine/scene/Stage.h"
#include "engine/text/Text.h"
#include "tools/drive/Commands.h"

using engine::SceneObject;
using engine::Stage;
using engine::Vec2;

namespace {

constexpr double kFrame = 1.0 / 60;
constexpr const char* kSpaces = " \t\r";

// What of it lies on the screen and in the views around it; empty when it can't be seen.
engine::Rect SeenPart(const SceneObject& object) {
  // Nearly transparent counts as unseen. What is left after all the cuts must be more than one
  // unit wide and high, or the result is empty, so callers need only look at the width.
  if (!object.IsActive() || object.WorldOpacity() < 0.02f) return {};
  engine::Rect seen = object.WorldRect();
  const Vec2 canvas = Stage::CanvasSize();
  seen = seen.CutTo({0, 0, canvas.x, canvas.y});
  for (const SceneObject* above = object.Parent(); above; above = above->Parent())
    if (above->Clips()) seen = seen.CutTo(above->WorldRect());
  return seen.width > 1 && seen.height > 1 ? seen : engine::Rect{};
}

void AddTexts(const SceneObject& object, std::vector<std::string>& texts) {
  if (!object.IsActive()) return;
  // A field gives its own text and its children are passed over; otherwise its label would be
  // listed, too.
  if (const auto* field = object.Get<engine::TextField>()) {
    texts.push_back(field->GetText());
    return;
  }
  if (const auto* text = object.Get<engine::Text>()) texts.push_back(text->GetText());
  for (int i = 0; i < object.ChildCount(); ++i) AddTexts(*object.Child(i), texts);
}

// At most so many words; the last one takes what is left.
Arguments Split(std::string_view line, size_t most) {
  Arguments words;
  // With at most 2, "tap  big button " becomes "tap" and "big button": the last word keeps its
  // inner spaces and loses those at the end. With 0 the result is empty.
  for (size_t at = line.find_first_not_of(kSpaces); at < line.size() && words.size() < most;) {
    const size_t end = words.size() + 1 == most ? line.find_last_not_of(kSpaces) + 1
                                                : line.find_first_of(kSpaces, at);
    words.emplace_back(line.substr(at, end - at));
    at = line.find_first_not_of(kSpaces, end);
  }
  return words;
}

}  // namespace

bool Driver::Obey(std::istream& script) {
  for (number_ = 1; std::getline(script, line_); ++number_) {
    // On a line of nothing but spaces the search gives npos, and everything is erased.
    line_.erase(0, line_.find_first_not_of(kSpaces));
    try {
      Run(line_);
    } catch (const std::exception& failure) {
      // What the commands have printed must come out before the error when both streams go to the
      // same place.
      std::fflush(stdout);
      std::fprintf(stderr, "%s: %s\n", At().c_str(), failure.what());
      return false;
    }
  }
  return true;
}

std::string Driver::At() const { return "line " + std::to_string(number_) + ": " + line_; }

void Driver::Note(const std::string& text) const {
  std::printf("%s: %s\n", At().c_str(), text.c_str());
  std::fflush(stdout);
}

void Driver::Run(const std::string& line) {
  // Split twice, since the number of words is known only once the command has been found.
  const Arguments first = Split(line, 2);
  if (first.empty() || first[0].starts_with('#')) return;
  const Commands::Command* command = Commands::Find(first[0]);
  if (!command) throw Failure("there is no such command");
  Arguments words = first.size() > 1 ? Split(first[1], command->Most()) : Arguments();
  if (words.size() < command->Least()) throw Failure("something is missing");
  // Just the first `$code` in a word is replaced. The code is asked for only when a word needs it,
  // so other lines work before one has been sent.
  for (std::string& text : words) {
    const size_t place = text.find("$code");
    if (place == text.npos) continue;
    const std::string code = outside.code();
    if (code.empty()) throw Failure("no verification code has been sent");
    text.replace(place, 5, code);
  }
  command->run(*this, words);
}

void Driver::Frames(double seconds) {
  // Rounded to the nearest frame, so 0.1 seconds are 6 and not 5 after an inexact division. At
  // least one frame runs, even for 0.
  const int count = std::max(1, static_cast<int>(seconds / kFrame + 0.5));
  for (int i = 0; i < count; ++i) {
    App::Frame(kFrame);
    // A server elsewhere needs real time to answer. Otherwise the frames run as fast as they can.
    if (outside.isServerElsewhere)
      std::this_thread::sleep_for(std::chrono::duration<double>(kFrame));
  }
}

double Driver::Number(const std::string& text) {
  double number = 0;
  const auto end = std::from_chars(text.data(), text.data() + text.size(), number);
  // The whole text must be used up, so "2s" fails. Infinity and NaN can be parsed as well and are
  // turned down here.
  if (end.ec != std::errc() || end.ptr != text.data() + text.size() || !std::isfinite(number))
    throw Failure("'" + text + "' is not a number");
  return number;
}

std::vector<SceneObject*> Driver::All(const std::string& name) {
  std::vector<SceneObject*> found;
  // Each part of a path may lie at any depth below the one before: "form/button" also finds
  // form/rows/button. The function gets itself as `again`, as a lambda has no name to call itself
  // by.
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
  // From the back, so of several that can be seen the one found last in the tree is taken.
  for (auto object = all.rbegin(); object != all.rend(); ++object) {
    // The hint in a filled field is there, but switched off.
    const auto* text = (*object)->Get<engine::Text>();
    if ((!text || text->IsEnabled()) && SeenPart(**object).width > 0) return *object;
  }
  return nullptr;
}

SceneObject& Driver::Need(const std::string& name) {
  if (SceneObject* object = Visible(name)) return *object;
  // The second search only serves the message, which tells a wrong name from an object that is
  // hidden.
  const auto all = All(name);
  if (all.empty()) throw Failure("there is no '" + name + "'");
  throw Failure("'" + name + "' is there, but can't be seen: " + all.back()->Path());
}

std::vector<std::string> Driver::Texts(const SceneObject& object) {
  std::vector<std::string> texts;
  AddTexts(object, texts);
  return texts;
}

// Tries the middle of the part that shows, then four points nearer its edges, and returns the
// first where the touch meets the object, something in it or something around it. The last case
// lets a script name the label of a button.
Vec2 Driver::Reach(SceneObject& object, const std::string& name) const {
  const engine::Rect box = SeenPart(object);
  const auto path = [](const SceneObject* hit) { return hit ? hit->Path() : "nothing"; };
  const SceneObject* inMiddle = nullptr;
  constexpr Vec2 kMiddle{0.5f, 0.5f};
  for (const Vec2 part :
       {kMiddle, Vec2{0.2f, 0.5f}, Vec2{0.8f, 0.5f}, Vec2{0.5f, 0.2f}, Vec2{0.5f, 0.8f}}) {
    const Vec2 place{box.x + box.width * part.x, box.y + box.height * part.y};
    SceneObject* const hit = engine::Pointers::Hit(place);
    // Of the five points, only the middle has equal parts.
    const bool isMiddle = part.x == part.y;
    if (isMiddle) inMiddle = hit;
    if (!hit || (!hit->IsInside(object) && !object.IsInside(*hit))) continue;
    if (!isMiddle) Note("touched beside its middle, where " + path(inMiddle) + " takes the touch");
    return place;
  }
  throw Failure("a finger can't reach '" + name + "': " + path(inMiddle) + " takes the touch");
}
