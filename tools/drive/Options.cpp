/*
 * Turns the words of the command line into the settings of one run and holds the text that
 * explains them. `Read` walks the words once, keeps the switch and the script's name itself, and
 * hands each other name with its value to `Take`. A name that is none of the driver's own goes on
 * to the app's options, whose answer then decides. Fields may already have changed when the result
 * is false.
 */
#include "tools/drive/Options.h"

#include <cinttypes>
#include <cstdio>

#include "tools/drive/Commands.h"

std::string Options::Help() {
  return R"(tessel-drive FILE|- runs the app without a window and obeys the script, one command a line.
It ends with 1 at the first step that fails, and says what was found instead.

  --size WxH         of the window in pixels (1080x1920)
  --lang zh|en       (zh)
  --seed N           of all that is left to chance (1)
  --data DIR         keeps the app's data; else each run begins anew
  --server HOST:PORT a back end elsewhere, with --data as it has; time passes as on the wall
  --bundles DIR      other pages and pictures than those beside this program
  --log              the app's own messages, too

)" + Commands::Help() +
         R"(
NAME is an object's name or a path such as LoginPage/btnLogin; of several the front one counts.
$code is the last verification code that the back end has sent. # begins a comment.
)";
}

bool Options::Read(const std::vector<std::string>& words) {
  for (size_t i = 0; i < words.size(); ++i) {
    const std::string& name = words[i];
    if (name == "--log") {
      log = true;
    } else if (!name.starts_with("--")) {
      // A single "-" doesn't begin with "--", so it counts as the script's name; a second name is
      // refused.
      if (!file.empty()) return false;
      file = name;
    } else if (i + 1 == words.size() || !Take(name, words[++i])) {
      return false;
    }
  }
  return !file.empty();
}

bool Options::Take(const std::string& name, const std::string& value) {
  char more = 0;
  // The `%c` catches what is left over: "12" fills one field and passes, "12x" fills two and is
  // refused.
  if (name == "--seed") return std::sscanf(value.c_str(), "%" SCNu64 "%c", &seed, &more) == 1;
  std::string* const text = name == "--data"      ? &data
                            : name == "--server"  ? &server
                            : name == "--bundles" ? &bundles
                                                  : nullptr;
  if (!text) return app.Take(name, value);
  *text = value;
  return !value.empty();
}
