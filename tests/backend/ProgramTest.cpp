#include <signal.h>
#include <stdio.h>

#include <cstdlib>
#include <filesystem>

#include "engine/services/Files.h"
#include "tests/backend/BackendFixture.h"

namespace {

// The back end as a program, beside this one.
class Program {
 public:
  explicit Program(const std::string& folder) {
    const std::filesystem::path own = std::filesystem::read_symlink("/proc/self/exe");
    const std::string command = "echo $$ && exec '" + own.parent_path().string() +
                                "/tessel-backend' --data '" + folder + "' 2>&1";
    output_ = popen(command.c_str(), "r");
    id_ = std::atoi(Line().c_str());
    said = Line();
  }
  ~Program() {
    ::kill(id_, SIGTERM);
    pclose(output_);
  }
  Program(const Program&) = delete;
  // 0 when it doesn't serve.
  int Port() const {
    constexpr std::string_view kServing = "Serving at http://127.0.0.1:";
    return said.starts_with(kServing) ? std::atoi(said.c_str() + kServing.size()) : 0;
  }
  std::string said;

 private:
  std::string Line() const {
    char line[1024] = {};
    return fgets(line, sizeof line, output_) ? line : "";
  }
  FILE* output_;
  pid_t id_ = 0;
};

TEST(ProgramTest, EveryFolderHasPortsOfItsOwnAndKeepsThem) {
  std::string folder = testing::TempDir() + "/tessel-XXXXXX";
  ASSERT_TRUE(mkdtemp(folder.data()));
  const std::string mine = folder + "/mine", yours = folder + "/yours";
  int kept = 0;
  {
    const Program first(mine), second(yours), again(mine);
    EXPECT_GE(first.Port(), 8610) << first.said;
    EXPECT_GE(second.Port(), first.Port() + 2) << second.said;
    EXPECT_EQ(again.said, "tessel-backend: Tessel may be open already: another back end serves " +
                              mine + "/backend\n");
    kept = second.Port();
  }
  EXPECT_EQ(Program(yours).Port(), kept);
  engine::Files::Delete(folder);
}

}  // namespace
