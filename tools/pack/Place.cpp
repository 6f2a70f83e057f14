#include "tools/pack/Place.h"

#include <regex>

#include "tools/pack/Bundle.h"
#include "tools/pack/Fault.h"

namespace pack {
namespace {

namespace fs = std::filesystem;

// "Game2Config", "SingleGame2" and "game2" give "2". A table of game 40 is called
// "Gme40MapDateConfig".
std::string GameIn(const std::string& name) {
  static const std::regex named("(?:single)?ga?me([0-9]+).*", std::regex::icase);
  std::smatch match;
  return std::regex_match(name, match, named) ? match[1].str() : "";
}

std::string FolderOf(const std::string& game, const fs::path& file) {
  const std::string own = "game/singlegame/singlegame" + game, name = LowerCase(file.stem());
  const std::string extension = file.extension(), named = GameIn(name);
  if (fs::is_directory(file))
    return name == "gamedisplay" ? "commonresources/sprite" : own + "/sprite";
  if (extension == ".sox") return own + (name.ends_with("bgm") ? "/audio/music" : "/audio/sound");
  if (!named.empty() && named != game)
    throw Fault(file, 0, "has the name of game " + named + " and lies in the room of game " + game);
  if (extension == ".xml")
    return name.ends_with("teaching") ? "prefab/gameteaching" : own + "/prefab";
  return named.empty() ? "commonresources/config" : own + "/config";
}

}  // namespace

std::string PlaceOf(const fs::path& assets, const fs::path& file) {
  const std::string path =
      LowerCase(fs::relative(file, assets).replace_extension().generic_string());
  const std::string room = fs::absolute(assets).parent_path().filename(), game = GameIn(room);
  const bool isFlat = room == "game" + game && path.find('/') == path.npos;
  return isFlat && !game.empty() ? FolderOf(game, file) + "/" + path : path;
}

}  // namespace pack
