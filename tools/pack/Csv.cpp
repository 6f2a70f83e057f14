/*
 * Reads a whole CSV file into memory in one pass and checks its shape on the way. The first line
 * that counts gives the columns, and each later one must have as many cells. Errors are thrown as
 * a Fault with the line, so line has to be counted inside quoted cells too.
 */
#include "tools/pack/Csv.h"

#include <algorithm>

#include "tools/pack/Bundle.h"
#include "tools/pack/Fault.h"

namespace pack {

Csv::Csv(const std::filesystem::path& name) : file(name) {
  const std::string text = ReadFile(file);
  // Skips a UTF-8 byte order mark, which would otherwise become part of the first column's name.
  size_t at = text.starts_with("\xEF\xBB\xBF") ? 3 : 0;
  int line = 1;
  auto endOfLine = [&] { return at >= text.size() || text[at] == '\n' || text[at] == '\r'; };

  while (at < text.size()) {
    if (endOfLine() || text[at] == '#') {
      // Goes behind the next line end. When there is none, find gives npos and the minimum brings
      // at to text.size(), which ends the loop.
      at = std::min(text.find('\n', at), text.size() - 1) + 1;
      ++line;
      continue;
    }
    // Keeps the line on which the row begins; line itself may move on within a quoted cell.
    Row row{line, {}};
    // A comma always announces another cell, so "a,b," has three, the last one empty.
    for (bool more = true; more;) {
      std::string cell;
      if (at < text.size() && text[at] == '"') {
        for (++at;; ++at) {
          if (at >= text.size()) throw Fault(file, row.line, "a quote is not closed");
          // Steps past the quote and looks at what follows: a second quote is kept as one and the
          // cell goes on, anything else ends it. So "a""b" in quotes reads as a"b, and at stands
          // behind the closing quote.
          if (text[at] == '"' && (++at >= text.size() || text[at] != '"')) break;
          if (text[at] == '\n') ++line;
          cell += text[at];
        }
        if (!endOfLine() && text[at] != ',')
          throw Fault(file, line, "text after a closing quote; write \"\" for a quote in a cell");
      } else {
        while (!endOfLine() && text[at] != ',') cell += text[at++];
      }
      row.cells.push_back(std::move(cell));
      more = at < text.size() && text[at] == ',';
      if (more) ++at;
    }
    // Takes "\r\n" as one line end; only the "\n" counts as a line.
    if (at < text.size() && text[at] == '\r') ++at;
    if (at < text.size() && text[at] == '\n') ++at, ++line;

    if (columns.empty()) {
      columns = std::move(row.cells);
      for (const auto& column : columns)
        if (column.empty() || std::count(columns.begin(), columns.end(), column) > 1)
          throw Fault(file, row.line, "column \"" + column + "\" is empty or there twice");
    } else if (row.cells.size() != columns.size()) {
      throw Fault(file, row.line,
                  std::to_string(row.cells.size()) + " cells for " +
                      std::to_string(columns.size()) + " columns");
    } else {
      rows.push_back(std::move(row));
    }
  }
  if (columns.empty()) throw Fault(file, 1, "no columns");
}

int Csv::Column(const std::string& name) const {
  const auto found = std::find(columns.begin(), columns.end(), name);
  return found == columns.end() ? -1 : static_cast<int>(found - columns.begin());
}

}  // namespace pack
