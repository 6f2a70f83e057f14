/*
 * Turns the path of a source file or a sheet's folder into the lower-case path of its bundle.
 * PlaceOf takes the path below the assets folder without its extension. RoomOfGame decides whether
 * the room belongs to a mini-game; if so, FolderOf supplies the folder for what lies directly in
 * assets. What lies deeper keeps its own path there too.
 */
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
  // Sheets and sounds have returned by now, so another game's number is refused for the remaining
  // kinds of file.
  if (!named.empty() && named != game)
    throw Fault(file, 0, "has the name of game " + named + " and lies in the room of game " + game);
  if (extension == ".xml")
    return name.ends_with("teaching") ? "prefab/gameteaching" : own + "/prefab";
  return named.empty() ? "commonresources/config" : own + "/config";
}

// The number of the mini-game whose room this is; empty for other rooms.
std::string RoomOfGame(const fs::path& assets) {
  const std::string room = fs::absolute(assets).parent_path().filename(), game = GameIn(room);
  // The whole name must agree: "game12" gives "12", while "singlegame12" and "game12old" hold a
  // number but are no room.
  return room == "game" + game ? game : "";
}

}  // namespace

std::string OwnSheet(const fs::path& assets) {
  const std::string game = RoomOfGame(assets);
  return game.empty() ? "" : "Game/SingleGame/SingleGame" + game + "/Sprite/DefaultLoad";
}

std::string PlaceOf(const fs::path& assets, const fs::path& file) {
  const std::string path =
      LowerCase(fs::relative(file, assets).replace_extension().generic_string());
  const std::string game = RoomOfGame(assets);
  const bool isFlat = !game.empty() && path.find('/') == path.npos;
  // In room game12, "Game12Config.csv" becomes "game/singlegame/singlegame12/config/game12config".
  return isFlat ? FolderOf(game, file) + "/" + path : path;
}

}  // namespace pack
