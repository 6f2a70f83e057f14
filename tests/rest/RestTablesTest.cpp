// Whatever the lists offer has a player, and a track for each voice.
#include <filesystem>
#include <set>

#include "engine/Words.h"
#include "foundation/MultilingualManager.h"
#include "net/protocol/content.pb.h"
#include "tests/ui/UiTest.h"

namespace {

namespace fs = std::filesystem;
using RestTablesTest = UiTest;

// Follows each list entry to what playing it needs: a prefab, a row for each child track with its
// name and data, and a recipe in the checkout.
TEST_F(RestTablesTest, EveryEntryCanBePlayed) {
  BundleManager& bundles = BundleManager::Instance();
  // Climbs from the folder of the running program until one holds backend/assets. At the root
  // there is no relative path left, which ends the loop.
  fs::path checkout = fs::read_symlink("/proc/self/exe").parent_path();
  while (!exists(checkout / "backend/assets") && checkout.has_relative_path())
    checkout = checkout.parent_path();
  const fs::path assets = checkout / "backend/assets";
  // Shared by the three kinds, so a track that two of them offer is found as well.
  std::set<std::string> tracks;
  // The number is how many tracks an entry must have: a meditation has two voices, the others one.
  for (const auto& [kind, name, voices] : {std::tuple{wire::MEDITATION, "Meditation", 2},
                                           {wire::MUSIC, "Music", 1},
                                           {wire::POMODORO, "Pomodoro", 1}}) {
    const JsonData list = bundles.GetCommonJsonData(std::string(name) + "Config", "Rest");
    EXPECT_GT(list.Size(), 1u) << name;
    for (const JsonData& entry : list) {
      SCOPED_TRACE(name + entry["Name"].Text());
      // The entry with Id 1 in the meditation list gives MEDITATION1, in the folder
      // Rest/MEDITATION/MEDITATION1.
      const std::string player = wire::RestEnum_Name(kind) + entry["Id"].Text();
      const std::string folder = "Rest/" + wire::RestEnum_Name(kind) + "/" + player;
      EXPECT_EQ(Template::Check(folder + "/Prefab/" + player), std::vector<std::string>());
      const JsonData rows =
          bundles.GetCommonJsonData(name + entry["Id"].Text() + "DataConfig", folder);
      const auto children = Words(entry["ChildId"].Text(), ",");
      EXPECT_EQ(children.size(), static_cast<size_t>(voices));
      // The place in ChildId is the voice: the second child must have "1" as its Teacher.
      for (size_t voice = 0; voice < children.size(); ++voice) {
        EXPECT_TRUE(tracks.insert(children[voice]).second) << "twice: " << children[voice];
        const JsonData& row = rows.FindRow("MapId", children[voice]);
        // Ends the test here, since the checks below read from this row.
        ASSERT_TRUE(row) << "no track " << children[voice];
        if (voices > 1) EXPECT_EQ(row["Teacher"].Text(), std::to_string(voice));
        // MapName holds the id of a text, not the text itself, so it must be known to the language
        // tables.
        EXPECT_TRUE(MultilingualManager::IsContainsLauguageId(row["MapName"].Text()));
        const std::string track = "ryka/rest/" + children[voice];
        EXPECT_EQ(row["Data"].Text(), track + ".mp3");
        // The table names an .mp3, while the checkout holds a .sox file of the same name.
        EXPECT_TRUE(exists(assets / (track + ".sox"))) << "no recipe";
      }
    }
  }
}

}  // namespace
