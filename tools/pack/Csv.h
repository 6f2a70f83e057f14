#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace pack {

// A CSV file with the column names in its first line. Cells may be quoted ("" for a quote, line
// ends allowed inside); empty lines and lines that begin with "#" count as nothing. Every row has
// as many cells as there are columns.
struct Csv {
  struct Row {
    int line;
    std::vector<std::string> cells;
  };
  std::filesystem::path file;
  std::vector<std::string> columns;
  std::vector<Row> rows;

  explicit Csv(const std::filesystem::path& file);
  // The place of a column, -1 when there is none of that name.
  int Column(const std::string& name) const;
};

}  // namespace pack
