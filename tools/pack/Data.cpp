/*
 * Turns source files into the compact text that the app reads: templates stay XML, while tables
 * and texts become JSON arrays. Each public function reads its files, checks them and returns one
 * string; nothing is written here. Faults are told with the file and, where it is known, the line,
 * which LineAt works out from an offset in the text.
 */
#include "tools/pack/Data.h"

#include <algorithm>
#include <map>
#include <nlohmann/json.hpp>
#include <pugixml.hpp>
#include <sstream>

#include "tools/pack/Csv.h"
#include "tools/pack/Fault.h"

namespace pack {
namespace {

int LineAt(const std::string& text, size_t offset) {
  return 1 + static_cast<int>(
                 std::count(text.begin(), text.begin() + std::min(offset, text.size()), '\n'));
}

// Line ends in front of each element, as many as the source has there: what the app finds wrong in
// a template is told with its line.
void KeepLines(pugi::xml_node parent, const std::string& text, int& line) {
  for (pugi::xml_node child : parent.children()) {
    const int own = LineAt(text, static_cast<size_t>(child.offset_debug()));
    if (own > line)
      parent.insert_child_before(pugi::node_pcdata, child)
          .set_value(std::string(static_cast<size_t>(own - line), '\n').c_str());
    line = own;
    KeepLines(child, text, line);
  }
}

std::string Dump(const nlohmann::ordered_json& json, const std::filesystem::path& file) {
  try {
    return json.dump();
  } catch (const nlohmann::json::exception&) {
    throw Fault(file, 0, "not UTF-8");
  }
}

}  // namespace

std::string Template(const std::filesystem::path& file, const std::string& ownSheet) {
  const std::string text = ReadFile(file);
  pugi::xml_document xml;
  const auto result = xml.load_buffer(text.data(), text.size());
  if (!result) throw Fault(file, LineAt(text, result.offset), result.description());
  // The parser accepts several elements at the top, so this has to be checked here.
  if (xml.document_element().next_sibling())
    throw Fault(file, LineAt(text, xml.document_element().next_sibling().offset_debug()),
                "a second root element");
  // A sprite named without a sheet belongs to the template's own one: with the sheet "Shop",
  // "coin" becomes "Shop/coin", while a name that has a slash stays.
  if (!ownSheet.empty())
    for (const pugi::xpath_node& found : xml.select_nodes("//@sprite[not(contains(., '/'))]"))
      found.attribute().set_value((ownSheet + "/" + found.attribute().value()).c_str());
  int line = 1;
  // Must come after the parsing and before the saving; the offsets it uses belong to text.
  KeepLines(xml, text, line);
  std::ostringstream out;
  // Raw, so that the writer adds no line ends of its own and the count from KeepLines holds.
  xml.save(out, "", pugi::format_raw | pugi::format_no_declaration);
  return out.str();
}

// Joins the parts of one table. It needs at least one file, as the longest and the first are taken
// without asking.
std::string Table(const std::vector<std::filesystem::path>& files) {
  std::vector<Csv> parts(files.begin(), files.end());
  const auto& longest = *std::max_element(
      parts.begin(), parts.end(),
      [](const Csv& a, const Csv& b) { return a.columns.size() < b.columns.size(); });
  std::map<std::string, const Csv*> owners;
  std::vector<std::pair<long, nlohmann::ordered_json>> rows;
  for (const Csv& part : parts) {
    // Code reads some columns by their place. A later one may be missing.
    if (!std::equal(part.columns.begin(), part.columns.end(), longest.columns.begin()))
      throw Fault(part.file, 1, "other columns than in " + longest.file.string());
    for (const auto& row : part.rows) {
      // The first cell is the key, and its first file owns it. The same key may come again within
      // that file, but not in another.
      const Csv* owner = owners.try_emplace(row.cells[0], &part).first->second;
      if (owner != &part)
        throw Fault(part.file, row.line, row.cells[0] + " is already in " + owner->file.string());
      auto object = nlohmann::ordered_json::object();
      for (size_t i = 0; i < part.columns.size(); ++i) object[part.columns[i]] = row.cells[i];
      // Several parts are sorted together by the number in the first cell. A single file gets 0
      // for each row, and the stable sort then leaves its order alone.
      const long number = parts.size() > 1 ? std::strtol(row.cells[0].c_str(), nullptr, 10) : 0;
      rows.emplace_back(number, std::move(object));
    }
  }
  std::stable_sort(rows.begin(), rows.end(),
                   [](const auto& a, const auto& b) { return a.first < b.first; });
  auto table = nlohmann::ordered_json::array();
  for (auto& [number, row] : rows) table.push_back(std::move(row));
  return Dump(table, files.front());
}

// Parsing and writing again checks the file and drops its blanks; the ordered type keeps the keys
// in their order.
std::string TableFromJson(const std::filesystem::path& file) {
  const std::string text = ReadFile(file);
  try {
    return Dump(nlohmann::ordered_json::parse(text), file);
  } catch (const nlohmann::json::parse_error& error) {
    std::string what = error.what();
    // Cuts off the library's own prefix, which ends with "] ".
    what.erase(0, what.find("] ") + 2);
    // The library counts bytes from 1, LineAt from 0; a 0 stays at the beginning.
    throw Fault(file, LineAt(text, error.byte ? error.byte - 1 : 0), what);
  }
}

std::string Texts(const std::vector<std::filesystem::path>& files) {
  struct Place {
    std::filesystem::path file;
    int line;
  };
  std::map<std::string, Place> places;
  auto table = nlohmann::ordered_json::array();
  // Faults in the rows are gathered and thrown together at the end, so that one run tells all of
  // them. Wrong columns are thrown at once, because the rows can't be read without them.
  std::string faults;
  auto fault = [&](const std::filesystem::path& file, int line, const std::string& what) {
    faults += (faults.empty() ? "" : "\n") + std::string(Fault(file, line, what).what());
  };
  for (const auto& file : files) {
    const Csv csv(file);
    const int id = csv.Column("id"), chinese = csv.Column("Chinese"),
              english = csv.Column("English");
    if (id < 0 || chinese < 0 || english < 0)
      throw Fault(file, 1, "the columns of texts are id,Chinese,English");
    for (const auto& row : csv.rows) {
      const auto& cells = row.cells;
      if (cells[id].empty()) fault(file, row.line, "a text without id");
      for (int column : {chinese, english})
        if (cells[column].find_first_not_of(" \t") == std::string::npos)
          fault(file, row.line, "text " + cells[id] + " has no " + csv.columns[column]);
      // Keeps the place where an id came first, so that the message for a second one can name
      // both.
      const auto [first, added] = places.try_emplace(cells[id], Place{file, row.line});
      if (!added)
        fault(file, row.line,
              "text " + cells[id] + " is already in " + first->second.file.string() + ":" +
                  std::to_string(first->second.line));
      table.push_back({{"Index", cells[id]},
                       {"ChineseSimplified", cells[chinese]},
                       {"English", cells[english]}});
    }
  }
  if (!faults.empty()) throw std::runtime_error(faults);
  // Ids are compared as text, so "10" comes before "9". As no id is there twice, the result
  // doesn't depend on how the texts are spread over the files.
  std::stable_sort(table.begin(), table.end(), [](const auto& a, const auto& b) {
    return a["Index"].template get_ref<const std::string&>() <
           b["Index"].template get_ref<const std::string&>();
  });
  return Dump(table, files.front());
}

}  // namespace pack
