// tessel-pack turns the readable sources in the assets folders into the bundles that the app loads.
#include <iostream>
#include <nlohmann/json.hpp>

#include "tools/pack/Fault.h"
#include "tools/pack/ForAll.h"
#include "tools/pack/Job.h"
#include "tools/pack/SigningKey.h"
#include "tools/pack/Stamps.h"

namespace {

namespace fs = std::filesystem;

constexpr const char* kHelp =
    R"(tessel-pack --source SRC [--source MORE...] --out DIR [--key FILE] [--version 1.0.0]

Packs every SRC/**/assets/ folder into DIR: one bundle (a ZIP file) per asset at its path below
assets/, in lower case and without extension, and the list of them, Bundle.txt. Only what changed
is made anew. Faults are told as file:line: and end with exit code 1.

The rows of one X.csv and the sprites of one sheet may come from several rooms: rows are then in the
order of the numbers in their first column. In a mini-game's room, game<N>/assets/, all lies flat
and finds its place by its name:
    Game2PassConfig.csv     a table with the game's number: the game's own; without: a common one
    SingleGame2.xml, any    the game's templates; Game2Teaching.xml its tutorial
    Hit.sox, SomeBgm.sox    the game's sounds; its music
    DefaultLoad/, any       the game's sheets; GameDisPlay/ its picture in the common one

X.xml         a template; packed without comments and blanks as x.xml
X.csv, X.json a table; an array of rows as x.json. X.txt stays as it is
texts.csv     id,Chinese,English; all of them become commonresources/config/languageconfig
sprites.csv   makes its folder one sheet: atlas.webp (or atlas1.webp, atlas2.webp for page 0, 1)
              and sprites.json with the place of each sprite in pixels from the top left
    name      lower case; frames of an animation end in _1, _2...
    source    emoji:1F98A or emoji:<character>, icon:arrow_back#FFFFFF, a colour #FFE7C2, or an
              SVG file beside it; several are drawn over each other: #FFE7C2 + emoji:1F98A 75%.
              ../Hills/dawn.svg@0 400 540 shows a part of a drawing: from 0 400, 540 wide
    size      "64" or "64 32" in canvas units
    border    optional, for nine-slices: "68" or "left top right bottom" in canvas units
    margin    optional, as border: what is drawn outside of the object's box (a shadow)
    scale     optional, pixels per canvas unit; else 2, for sprites longer than 320 units 1, for
              emoji never more than the font has
pictures.csv  written like sprites.csv: each line is a picture of its own, name.png
drawings.csv  MapId,MapName,BgColor,MoreColors,source: each line is an SVG file that is cut up to be
              painted. What has an id and a fill="#RRGGBB" is a piece, white in the sheet <folder>/<MapId>;
              what has only an id is a part of its own there, all else is the part "top". The table
              <folder> has places, sizes and colours, seen from the middle of the drawing
X.font        a font of the system, always as one face. Lines:
    file NotoSansCJK-Bold.ttc | face 2 | range latin | range chinese | characters 0123456789
              without ranges and characters the whole font is taken
X.sox         a sound, 44.1 kHz, as x.wav. Lines:
    0.08 synth 0.2 sine 880 fade q 0.01 0.2 0.1     a part: when it starts, SoX effects that make it
    all reverb 30          effects for all parts above together
    0,17,41 synth …        the same part at these seconds
    4/20 synth …           from second 4 on, every 20 s of the loop
    with rain -20          another recipe of this folder, 20 dB quieter than all above
    loop 240               what sounds past that second goes on at the beginning; no seam
    level -9               the loudest peak in dB (-9 unless given)
    loud -20               in its place: as people hear it, in LUFS, so that all are equally loud
    stereo | ogg [QUALITY] two channels (before the parts); Ogg Vorbis instead of WAV
CommonResources/HotFix.lua
              the script, and commonresources/hotfixsign with its Ed25519 signature. The key is
              FILE (PEM), else hotfix.key beside DIR, made at the first run. DIR/hotfix.pub is the
              public key for the app.
)";

// After Parse, sources and out are filled and key has a path, though a default key need not exist
// yet.
struct Options {
  std::vector<fs::path> sources;
  fs::path out, key;
  std::string version = "1.0.0";
};

// Reads the words in pairs of option and value. A repeated --source adds a folder, while for the
// other options the last value counts. --help is looked for only where an option may stand and
// ends the program at once, before the checks for missing options.
Options Parse(int count, char** words) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string word = words[i];
    if (word == "--help") {
      std::cout << kHelp;
      std::exit(0);
    }
    if (i + 1 == count) throw std::runtime_error(word + " needs a value; see --help");
    const std::string value = words[++i];
    // A slash is added to --out and parent_path takes it off again, so "build/out" and
    // "build/out/" both become "build/out". Otherwise the stamps, whose name is this path plus
    // ".stamps", would land inside the folder.
    if (word == "--source")
      options.sources.push_back(value);
    else if (word == "--out")
      options.out = fs::path(value + "/").parent_path();
    else if (word == "--key")
      options.key = value;
    else if (word == "--version")
      options.version = value;
    else
      throw std::runtime_error("unknown option " + word + "; see --help");
  }
  if (options.sources.empty() || options.out.empty())
    throw std::runtime_error("--source and --out are needed; see --help");
  // Has to come before the default is filled in: a key that was named must exist, but the default
  // one may still be missing at the first run.
  if (!options.key.empty() && !fs::exists(options.key))
    throw pack::Fault(options.key, 0, "no such key");
  // For --out build/out this is hotfix.key in the absolute path of build, so the private key stays
  // out of the folder with the bundles.
  if (options.key.empty()) options.key = fs::absolute(options.out).parent_path() / "hotfix.key";
  return options;
}

// Leaves a file with the same text untouched, so that its modification time changes only with its
// content.
void WriteIfNew(const fs::path& file, const std::string& text) {
  if (!fs::exists(file) || pack::ReadFile(file) != text) pack::WriteFile(file, text);
}

// With the folders that become empty.
void Remove(const fs::path& out, const fs::path& bundle) {
  fs::remove(out / bundle);
  // Climbs along the path relative to `out`: for a/b/c it looks at a/b, then a, and ends at the
  // empty path, so `out` itself stays. The first folder that still holds something ends the climb.
  // The test for existence comes first because is_empty throws for a missing folder.
  for (fs::path folder = bundle.parent_path(); !folder.empty(); folder = folder.parent_path())
    if (!fs::exists(out / folder) || !fs::is_empty(out / folder) || !fs::remove(out / folder))
      break;
}

// Runs the jobs side by side; returns what went wrong for each of them, empty where nothing did.
std::vector<std::string> Run(const std::vector<const pack::Job*>& jobs, const fs::path& out) {
  // Has its full size before the work starts: each job writes to its own element, so no lock is
  // needed and the faults keep the order of the jobs.
  std::vector<std::string> faults(jobs.size());
  pack::ForAll(jobs.size(), pack::Cores(), [&](size_t i) {
    try {
      pack::WriteBundle(out / jobs[i]->path, jobs[i]->make());
    } catch (const std::exception& error) {
      // Caught here, so that one bad source doesn't keep the other jobs from running and a single
      // run can tell the faults of several.
      faults[i] = error.what();
    }
  });
  return faults;
}

// Works out a recipe digest per job, packs the jobs whose stamp no longer fits, then writes the
// list of bundles. Returns the exit code: 1 if a bundle failed. An exception that leaves this
// method skips Save, so bundles written until then don't match the old stamps and are made again.
int Pack(const Options& options) {
  WriteIfNew(options.out / "hotfix.pub", pack::SigningKey(options.key).PublicPem());
  const auto jobs = pack::FindJobs(options.sources, options.key);
  // Lies beside the output folder, as in build/out.stamps for build/out, and so isn't mixed with
  // the bundles.
  pack::Stamps stamps(options.out.string() + ".stamps");

  // Another build of this tool may make other bytes of the same sources.
  const std::string tool = stamps.Digest(fs::canonical("/proc/self/exe"));
  // Points into `jobs`, which is const and must outlive this list.
  std::vector<const pack::Job*> open;
  // `recipes` goes with `open` index by index, `paths` with `jobs`.
  std::vector<std::string> recipes, paths;
  for (const auto& job : jobs) {
    std::string recipe = tool;
    // The name counts as well as the content, so renaming an input or changing the order of the
    // inputs makes the bundle anew. The folder is left out: the same sources in another place give
    // the same recipe.
    for (const auto& input : job.inputs) recipe += input.filename().string() + stamps.Digest(input);
    recipe = pack::Md5(recipe);
    // Must stand before the `continue`, since Drop and the list need the fresh bundles too; a path
    // missing here would have its bundle deleted.
    paths.push_back(job.path);
    if (stamps.Fresh(job.path, recipe, options.out / job.path)) continue;
    open.push_back(&job);
    recipes.push_back(recipe);
  }

  // First, since a folder may take the place of a bundle, or the other way round.
  for (const auto& path : stamps.Drop(paths)) Remove(options.out, path);
  const auto faults = Run(open, options.out);
  bool failed = false;
  for (size_t i = 0; i < open.size(); ++i) {
    if (faults[i].empty()) {
      // Stamps has no lock, so it is changed here, after Run has returned, and not within the
      // jobs. A failed bundle isn't stamped: a stamp it had before doesn't fit the recipe or the
      // file, and the next run tries again.
      stamps.Made(open[i]->path, recipes[i], options.out / open[i]->path);
    } else {
      std::cerr << faults[i] << '\n';
      failed = true;
    }
  }
  // After a fault the old list stays as it is, because a bundle may be missing and file_size would
  // throw for it.
  if (!failed) {
    // The ordered kind of JSON keeps the keys as written here, file, md5, fileLength, where the
    // plain kind would sort them by name.
    auto files = nlohmann::ordered_json::array();
    for (const auto& path : paths)
      files.push_back({{"file", path},
                       {"md5", stamps.Digest(options.out / path)},
                       {"fileLength", fs::file_size(options.out / path)}});
    const nlohmann::ordered_json manifest = {{"version", options.version}, {"files", files}};
    WriteIfNew(options.out / "Bundle.txt", manifest.dump(1) + "\n");
    if (!open.empty()) std::cout << open.size() << " of " << jobs.size() << " bundles packed\n";
  }
  // Also after faults, so that the bundles that did succeed needn't be packed again.
  stamps.Save();
  return failed ? 1 : 0;
}

}  // namespace

// What isn't bound to one bundle, such as a wrong option or a missing key, ends up here and gives
// the same exit code as a failed bundle.
int main(int count, char** words) {
  try {
    return Pack(Parse(count, words));
  } catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
  }
}
