/*
 * Walks the source folders and turns what their assets folders hold into jobs, one for each
 * bundle. Files that stand alone become jobs as soon as they are met, while texts, table rows and
 * sprite lists are gathered by bundle path until Take joins them, so Take has to follow the last
 * Search. The bundles are made later, when the Finder is gone, and the functions in the jobs
 * therefore hold copies of what they need.
 */
#include "tools/pack/Job.h"

#include <algorithm>
#include <map>

#include "tools/pack/Data.h"
#include "tools/pack/Drawing.h"
#include "tools/pack/Fault.h"
#include "tools/pack/Font.h"
#include "tools/pack/Picture.h"
#include "tools/pack/Place.h"
#include "tools/pack/Sheet.h"
#include "tools/pack/SigningKey.h"
#include "tools/pack/Sound.h"

namespace pack {
namespace {

namespace fs = std::filesystem;

class Finder {
 public:
  explicit Finder(const fs::path& key) : key_(key) {}

  // Goes down until a folder is called assets, which is then the root that bundle paths are taken
  // from.
  void Search(const fs::path& folder) {
    if (folder.filename() == "assets") return Collect(folder, folder);
    for (const auto& entry : fs::directory_iterator(folder))
      if (entry.is_directory()) Search(entry.path());
  }

  // Moves the jobs out, so it is good for one call.
  std::vector<Job> Take() {
    // Folders are read in no certain order, so the lists are sorted to keep the bundles the same
    // from run to run.
    std::sort(texts_.begin(), texts_.end());
    if (!texts_.empty())
      Add("commonresources/config/languageconfig", texts_,
          [files = texts_] { return Entries{{"languageconfig.json", Texts(files)}}; });
    for (auto& [path, files] : tables_) {
      std::sort(files.begin(), files.end());
      const std::string name = fs::path(path).filename();
      Add(path, files, [=, files = files] { return Entries{{name + ".json", Table(files)}}; });
    }
    for (auto& [path, files] : sheets_) AddSheet(path, files);
    std::vector<Job> jobs;
    for (auto& [path, job] : jobs_) jobs.push_back(std::move(job));
    return jobs;
  }

 private:
  // A folder with pictures.csv or drawings.csv is used up by that list: its other files and its
  // subfolders get no jobs of their own. With sprites.csv only the files beside it are passed
  // over, and subfolders are still walked.
  void Collect(const fs::path& root, const fs::path& folder) {
    if (const fs::path csv = folder / "pictures.csv"; fs::exists(csv))
      return AddPictures(root, csv);
    if (const fs::path csv = folder / "drawings.csv"; fs::exists(csv))
      return AddDrawings(root, csv);
    const bool sheet = fs::exists(folder / "sprites.csv");
    if (sheet) sheets_[PlaceOf(root, folder)].push_back(folder / "sprites.csv");
    for (const auto& entry : fs::directory_iterator(folder)) {
      if (entry.path().filename().string().starts_with('.')) continue;
      if (entry.is_directory())
        Collect(root, entry.path());
      else if (!sheet)
        AddFile(root, entry.path());
    }
  }

  void Add(const std::string& path, std::vector<fs::path> inputs, std::function<Entries()> make) {
    // `inputs` is copied and not moved, because the fault below names its first file. The list
    // must not be empty.
    const auto [place, added] = jobs_.try_emplace(path, Job{path, inputs, std::move(make)});
    if (!added)
      throw Fault(inputs.front(), 0,
                  "makes the same bundle as " + place->second.inputs.front().string());
  }

  // Drawings in other folders that a list names.
  static void AddFar(const fs::path& file, std::vector<fs::path>& inputs) {
    const std::string text = ReadFile(file), kind = ".svg";
    // Takes the text from `../` to the next `.svg`: `../common/tree.svg@0 400 540` gives
    // `../common/tree.svg`. Going on from the end keeps `../../tree.svg` from being found twice.
    for (size_t at = 0; (at = text.find("../", at)) != text.npos;) {
      const size_t end = std::min(text.find(kind, at), text.size());
      const fs::path far = file.parent_path() / text.substr(at, end + kind.size() - at);
      if (fs::exists(far)) inputs.push_back(far);
      at = end;
    }
  }

  // The lists and all that their lines may draw.
  static std::vector<fs::path> Drawn(const std::vector<fs::path>& files) {
    // Takes in the drawings beside a list whether a line names them or not.
    std::vector<fs::path> inputs;
    for (const auto& file : files) {
      inputs.push_back(file);
      for (const auto& entry : fs::directory_iterator(file.parent_path()))
        if (entry.path().extension() == ".svg") inputs.push_back(entry.path());
      AddFar(file, inputs);
    }
    std::sort(inputs.begin(), inputs.end());
    // Both fonts are inputs even for a list without emoji or icons, and FontFile throws when one
    // is not installed.
    inputs.push_back(FontFile(kEmojiFont));
    inputs.push_back(FontFile(kIconFont));
    return inputs;
  }

  void AddSheet(const std::string& path, std::vector<fs::path>& files) {
    std::sort(files.begin(), files.end());
    Add(path, Drawn(files), [=, files = files] { return Sheet(files); });
  }

  void AddPictures(const fs::path& root, const fs::path& csv) {
    for (const std::string& name : PictureNames(csv))
      Add(PlaceOf(root, csv.parent_path()) + "/" + name, Drawn({csv}),
          [=] { return SinglePicture(csv, name); });
  }

  // The table is named like the folder, and so is what holds a sheet for each drawing.
  void AddDrawings(const fs::path& root, const fs::path& csv) {
    // `table` only lends its place and its stem: the folder `maps` gives `maps.json`.
    const fs::path folder = csv.parent_path(), table = folder.string() + ".csv";
    Add(PlaceOf(root, table), Drawn({csv}),
        [=] { return Entries{{LowerCase(table.stem()) + ".json", DrawingTable(csv)}}; });
    for (const std::string& id : DrawingIds(csv))
      Add(PlaceOf(root, folder) + "/" + id, Drawn({csv}), [=] { return DrawingSheet(csv, id); });
  }

  void AddFile(const fs::path& root, const fs::path& file) {
    const std::string extension = file.extension();
    const std::string path = PlaceOf(root, file);
    const std::string name = fs::path(path).filename();
    // Has to come before the test for .csv, or the texts would be taken for a table.
    if (file.filename() == "texts.csv") {
      texts_.push_back(file);
    } else if (extension == ".xml") {
      Add(path, {file},
          [=, sheet = OwnSheet(root)] { return Entries{{name + ".xml", Template(file, sheet)}}; });
    } else if (extension == ".csv") {
      tables_[path].push_back(file);
    } else if (extension == ".json") {
      Add(path, {file}, [=] { return Entries{{name + ".json", TableFromJson(file)}}; });
    } else if (extension == ".txt") {
      Add(path, {file}, [=] { return Entries{{name + ".txt", ReadFile(file)}}; });
    } else if (extension == ".sox") {
      Add(path, Recipes(file), [=] { return Entries{Sound(file, name)}; });
    } else if (extension == ".font") {
      // The order is read here already to learn the system font, which is an input as well.
      Add(path, {file, FontOrder(file).file}, [=] { return Entries{Font(file, name)}; });
    } else if (path == "commonresources/hotfix" && extension == ".lua") {
      Add(path, {file}, [=] { return Entries{{name + ".lua", ReadFile(file)}}; });
      // The key file is an input too, as another key gives another signature. `key_` is copied
      // into the lambda because naming the member there would capture `this`, and the Finder is
      // gone when the job runs.
      Add(path + "sign", {file, key_}, [file, key = key_] {
        return Entries{{"hotfixsign.sig", SigningKey(key).Sign(ReadFile(file)), true}};
      });
    } else if (extension != ".md") {
      throw Fault(file, 0, "no rule packs this kind of file");
    }
  }

  const fs::path key_;
  std::vector<fs::path> texts_;
  // Several rooms may bring rows and sprites to one bundle.
  std::map<std::string, std::vector<fs::path>> tables_, sheets_;
  std::map<std::string, Job> jobs_;
};

}  // namespace

std::vector<Job> FindJobs(const std::vector<fs::path>& sources, const fs::path& key) {
  // One Finder serves all sources, so that rows and sprites are joined across them and a bundle
  // with two origins is noticed.
  Finder finder(key);
  for (const auto& source : sources) {
    if (!fs::is_directory(source)) throw Fault(source, 0, "no folder");
    finder.Search(source);
  }
  return finder.Take();
}

}  // namespace pack
