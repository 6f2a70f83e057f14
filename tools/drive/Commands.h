#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

class Driver;

using Arguments = std::vector<std::string>;

// What a script can say. Each file in `commands/` has a table of its own, and they are found by
// being there:
//
//   void Hold(Driver& driver, const Arguments& words) { ... }
//   const Commands table{{"hold NAME SECONDS", "", Hold}};
//
// The usage also says how many words a line must have: those in brackets may be left out, and the
// last one takes the rest of the line.
class Commands {
 public:
  struct Command {
    std::string_view usage, help;
    // Throws `Driver::Failure` when it can't be carried out.
    void (*run)(Driver&, const Arguments&);

    std::string_view Name() const { return usage.substr(0, usage.find(' ')); }
    size_t Least() const;
    size_t Most() const;
  };
  Commands(std::initializer_list<Command> commands);

  // Null when there is none of that name.
  static const Command* Find(std::string_view name);
  // A line for each command.
  static std::string Help();
};
