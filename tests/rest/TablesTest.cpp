// Whatever the catalogue offers can be played.
#include <filesystem>
#include <set>
#include <sstream>

#include "foundation/BundleManager.h"
#include "rest/player/RestTrack.h"
#include "tests/ui/UiTest.h"

namespace {

namespace fs = std::filesystem;

// Reads the catalogue through RestTrack, so the tables are checked in the form in which that class
// understands them.
class RestTablesTest : public UiTest {};

TEST_F(RestTablesTest, EveryEntryHasItsTracks) {
  // Looks upwards from the running program for the folder with backend/assets, and stops at the
  // root at the latest.
  fs::path checkout = fs::read_symlink("/proc/self/exe").parent_path();
  while (!exists(checkout / "backend/assets") && checkout.has_relative_path())
    checkout = checkout.parent_path();
  BundleManager& bundles = BundleManager::Instance();
  std::set<int> offered;
  for (const JsonData& entry : bundles.GetCommonJsonData("MeditationConfig", "Rest")) {
    const std::string id = entry["Id"].Text();
    const JsonData table = bundles.GetCommonJsonData("Meditation" + id + "DataConfig",
                                                     "Rest/MEDITATION/MEDITATION" + id);
    std::istringstream children(entry["ChildId"].Text());
    int voice = 0;
    // Splits ChildId at the commas while voice counts along, so the first child must be among the
    // tracks of voice 0 and the second among those of voice 1.
    for (std::string child; std::getline(children, child, ','); ++voice) {
      SCOPED_TRACE(child);
      EXPECT_TRUE(offered.insert(std::stoi(child)).second) << "offered twice";
      const auto tracks = RestTrack::Read(table, voice);
      const auto track = std::ranges::find(tracks, std::stoi(child), &RestTrack::mapId);
      // Must end the test when nothing was found, because the lines below dereference the
      // iterator.
      ASSERT_NE(track, tracks.end());
      EXPECT_GT(track->allTime, track->beginTime);
      EXPECT_TRUE(!track->mapName.empty() && !track->listName.empty());
      // The data path ends in the sound file's extension; with that exchanged it names the recipe.
      EXPECT_TRUE(exists((checkout / "backend/assets" / track->data).replace_extension("sox")));
    }
    // After the loop voice is the number of children, so one too few or too many fails here.
    EXPECT_EQ(voice, 2);
  }
  // An empty catalogue would run none of the checks above and pass without this line.
  EXPECT_FALSE(offered.empty());
}

}  // namespace
