/*
 * Collects the commands of all tables in one list, finds them there by name and writes the help
 * text from it. How many words a command takes is counted from its usage.
 */
#include "tools/drive/Commands.h"

#include <algorithm>

namespace {
std::vector<Commands::Command>& All() {
  // Tables add to it while the program starts, in no fixed order between files, so it is made at
  // its first use.
  static std::vector<Commands::Command> all;
  return all;
}
}  // namespace

size_t Commands::Command::Most() const {
  // "hold NAME SECONDS" has two spaces, so two words may follow the name.
  return static_cast<size_t>(std::count(usage.begin(), usage.end(), ' '));
}

size_t Commands::Command::Least() const {
  return Most() - static_cast<size_t>(std::count(usage.begin(), usage.end(), '['));
}

Commands::Commands(std::initializer_list<Command> commands) { All().insert(All().end(), commands); }

const Commands::Command* Commands::Find(std::string_view name) {
  for (const Command& command : All())
    if (command.Name() == name) return &command;
  return nullptr;
}

std::string Commands::Help() {
  constexpr size_t kColumn = 32;
  std::string help;
  for (const Command& command : All()) {
    std::string line = "  " + std::string(command.usage);
    if (!command.help.empty()) {
      line.resize(std::max(kColumn, line.size() + 2), ' ');
      line += command.help;
    }
    help += line + "\n";
  }
  return help;
}
