/*
 * Runs the back end as a process of its own and checks it from outside. Program starts it through
 * a shell, reads its process id and then the first line it says, and the tests take the port or
 * the refusal from that line. Each process works on a folder below a temporary one, which is
 * deleted after the test. Ending goes by SIGTERM, and the end of the pipe shows that the process
 * is gone.
 */
#include <signal.h>
#include <stdio.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "engine/services/Files.h"
#include "tests/backend/BackendFixture.h"

namespace {

// The back end as a program, beside this one.
class Program {
 public:
  explicit Program(const std::string& folder) {
    const std::filesystem::path own = std::filesystem::read_symlink("/proc/self/exe");
    // The shell prints its own id, and exec keeps that id for the back end, so Stop reaches the
    // server and not a shell around it. Errors go into the same pipe, since a refusal to start has
    // to be readable too.
    const std::string command = "echo $$ && exec '" + own.parent_path().string() +
                                "/tessel-backend' --data '" + folder + "' 2>&1";
    output_ = popen(command.c_str(), "r");
    // The order matters: the id is the first line, what the back end says the second. Both reads
    // block, so a Program that is constructed has either spoken or ended.
    id_ = std::atoi(Line().c_str());
    said = Line();
  }
  ~Program() {
    // Has to come before pclose, which waits for the process. After an earlier Stop the signal
    // does no harm: until pclose has collected the process, its id isn't given to another.
    Stop();
    pclose(output_);
  }
  void Stop() const { ::kill(id_, SIGTERM); }
  // Waits for the end of what it says.
  bool HasEnded() const { return Line().empty(); }
  // A copy would close the same pipe twice.
  Program(const Program&) = delete;
  // 0 when it doesn't serve.
  int Port() const {
    constexpr std::string_view kServing = "Serving at http://127.0.0.1:";
    return said.starts_with(kServing) ? std::atoi(said.c_str() + kServing.size()) : 0;
  }
  std::string said;

 private:
  std::string Line() const {
    // fgets keeps the line break, so a blank line is "\n" and an empty string means that the pipe
    // has ended.
    char line[1024] = {};
    return fgets(line, sizeof line, output_) ? line : "";
  }
  FILE* output_;
  pid_t id_ = 0;
};

class ProgramTest : public testing::Test {
 protected:
  // mkdtemp puts the real name in place of the X's, in the string itself.
  void SetUp() override { ASSERT_TRUE(mkdtemp(folder.data())); }
  void TearDown() override { engine::Files::Delete(folder); }
  std::string folder = testing::TempDir() + "/tessel-XXXXXX";
};

TEST_F(ProgramTest, EveryFolderHasPortsOfItsOwnAndKeepsThem) {
  const std::string mine = folder + "/mine", yours = folder + "/yours";
  int kept = 0;
  {
    // All three live at once, and the third wants the folder of the first. They end with this
    // block, so the port is free when the second folder is served again below.
    const Program first(mine), second(yours), again(mine);
    EXPECT_GE(first.Port(), 8610) << first.said;
    // Two further at least, because a back end takes a pair: the web port and the one above it for
    // the socket.
    EXPECT_GE(second.Port(), first.Port() + 2) << second.said;
    EXPECT_EQ(again.said, "tessel-backend: Tessel may be open already: another back end serves " +
                              mine + "/backend\n");
    kept = second.Port();
  }
  EXPECT_EQ(Program(yours).Port(), kept);
}

TEST_F(ProgramTest, AnAppThatStillSendsIsAnsweredAtTheEndInRealTime) {
  using std::chrono::steady_clock, std::chrono::milliseconds;
  for (const bool leaves : {true, false}) {
    const Program program(folder);
    auto app = std::make_unique<TestSocket>(program.Port() + 1);
    app->Ask<wire::SystemError_S2C>("", wire::GetUserInfo_C2S());
    program.Stop();
    const auto stopped = steady_clock::now();
    // The signal has surely arrived by then, so the next answer is given while the program is
    // ending.
    std::this_thread::sleep_for(milliseconds(300));
    EXPECT_EQ(app->Ask<wire::SystemError_S2C>("", wire::GetUserInfo_C2S()).code(),
              wire::ERROR_TOKEN);
    if (leaves) app.reset();
    EXPECT_TRUE(program.HasEnded());
    // Without a client the end comes within 1.5 seconds of the signal. With one that stays
    // connected it takes at least that long.
    EXPECT_EQ(steady_clock::now() < stopped + milliseconds(1500), leaves);
  }
}

}  // namespace
