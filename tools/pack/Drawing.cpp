/*
 * Cuts the SVG drawings that a CSV file lists into pieces, then writes where the pieces lie as a
 * JSON table and how they look as a sheet. The public functions walk the list through EachLine,
 * and for the table and the sheet each line's drawing goes through Cut. Both cut the same drawing
 * separately, so the numbers in SpritId match the sprite names only because both come from the
 * naming in Cut.
 */
#include "tools/pack/Drawing.h"

#include <nlohmann/json.hpp>
#include <pugixml.hpp>
#include <sstream>

#include "tools/pack/Csv.h"
#include "tools/pack/Fault.h"
#include "tools/pack/Sheet.h"

namespace pack {
namespace {

// EachLine checks these first, so later lookups by these names find a column.
constexpr const char* kColumns[] = {"MapId", "MapName", "BgColor", "MoreColors", "source"};

struct Piece {
  std::string color;  // none: a part that isn't painted
  std::string name;   // in the sheet
  SvgPart part;
};

struct Drawing {
  int width = 0, height = 0;
  std::vector<Piece> pieces;
};

// The raw format adds no indents or line breaks, which could show in the drawing's texts.
std::string Text(const pugi::xml_document& xml) {
  std::ostringstream out;
  xml.save(out, "", pugi::format_raw);
  return out.str();
}

// Renders each element with an id by itself, then removes them all and renders the remainder as
// `top`. The result holds the painted pieces, then `top`, then the unpainted ones.
Drawing Cut(const std::filesystem::path& file) {
  pugi::xml_document xml;
  const std::string text = ReadFile(file);
  if (const auto read = xml.load_buffer(text.data(), text.size()); !read)
    throw Fault(file, 0, read.description());
  Drawing drawing;
  std::istringstream box(xml.document_element().attribute("viewBox").value());
  int left = 0, top = 0;
  // A missing viewBox ends here, and so do numbers parted by commas.
  if (!(box >> left >> top >> drawing.width >> drawing.height))
    throw Fault(file, 0, "a drawing needs a viewBox in whole numbers");

  const char* const kParts = "//*[@id][not(ancestor::defs)]";
  const auto cut = [&](const std::string& element) {
    return CutSvg(Text(xml), element, drawing.width, drawing.height);
  };
  std::vector<Piece> others;
  int count = 0;
  for (const pugi::xpath_node& found : xml.select_nodes(kParts)) {
    pugi::xml_attribute fill = found.node().attribute("fill");
    // Both are copies, since the fill is overwritten next while its old value becomes the piece's
    // colour.
    const std::string id = found.node().attribute("id").value(), color = fill.value();
    const bool isPainted = color.starts_with('#') && color.size() == 7;
    // White has to be set before `cut` runs, because `cut` saves the document as it is at that
    // moment.
    if (isPainted) fill.set_value("#FFFFFF");
    Piece piece{isPainted ? color : "", isPainted ? std::to_string(count++) : LowerCase(id),
                cut("#" + id)};
    if (piece.part.width == 0) throw Fault(file, 0, "#" + id + " draws nothing");
    (isPainted ? drawing.pieces : others).push_back(std::move(piece));
  }
  if (!count) throw Fault(file, 0, "no element has an id and a fill of the form #RRGGBB");
  for (const pugi::xpath_node& found : xml.select_nodes(kParts))
    found.node().parent().remove_child(found.node());
  // Nothing left over is no fault here, unlike an element with an id that draws nothing.
  if (SvgPart rest = cut(""); rest.width > 0)
    drawing.pieces.push_back({"", "top", std::move(rest)});
  std::move(others.begin(), others.end(), std::back_inserter(drawing.pieces));
  return drawing;
}

// "#FFC53D" as "255,197,61".
std::string Numbers(const std::string& color) {
  std::string numbers;
  for (size_t at = 1; at + 1 < color.size(); at += 2)
    numbers += (at > 1 ? "," : "") + std::to_string(std::stoi(color.substr(at, 2), nullptr, 16));
  return numbers;
}

// Halves stay halves: whole boxes have their middle there.
std::string Pair(double x, double y) {
  std::ostringstream out;
  out << x << ',' << y;
  return out.str();
}

nlohmann::ordered_json Row(const Csv& csv, const Csv::Row& line) {
  const auto cell = [&](const char* name) { return line.cells[size_t(csv.Column(name))]; };
  const Drawing drawing = Cut(csv.file.parent_path() / cell("source"));
  nlohmann::ordered_json row = {{"MapId", std::stoi(cell("MapId"))},
                                {"MapName", cell("MapName")},
                                {"BgColor", Numbers(cell("BgColor"))}};
  // Set up in advance, so that a list without entries is written as [] and not left out.
  for (const char* list : {"SpritId", "Pos", "Angle", "Size", "MoreColors", "ItemColors", "Parts"})
    row[list] = nlohmann::ordered_json::array();
  std::istringstream more(cell("MoreColors"));
  for (std::string color; more >> color;) row["MoreColors"].push_back(Numbers(color));
  for (const Piece& piece : drawing.pieces) {
    const SvgPart& part = piece.part;
    // The piece's middle as seen from the drawing's middle, with y upwards. In a drawing of 1000
    // by 800, a piece of 201 by 100 at 100, 50 gives 100 + 100.5 - 500 = -299.5 and 400 - 50 - 50
    // = 300.
    const std::string place = Pair(part.x + part.width / 2.0 - drawing.width / 2.0,
                                   drawing.height / 2.0 - part.y - part.height / 2.0),
                      size = Pair(part.width, part.height);
    // Unpainted pieces go into one text each. The five lists below grow together, so one index
    // means the same piece in all of them.
    if (piece.color.empty()) {
      row["Parts"].push_back(piece.name + "," + place + "," + size);
      continue;
    }
    row["SpritId"].push_back(std::stoi(piece.name));
    row["Pos"].push_back(place);
    row["Angle"].push_back("0,0,0");
    row["Size"].push_back(size);
    row["ItemColors"].push_back(Numbers(piece.color));
  }
  return row;
}

// Calls `use` for each line, and tells its faults with it.
template <class Use>
void EachLine(const std::filesystem::path& file, Use use) {
  const Csv csv(file);
  for (const char* column : kColumns)
    if (csv.Column(column) < 0) throw Fault(file, 1, std::string("no column ") + column);
  for (const auto& line : csv.rows) try {
      use(csv, line);
    } catch (const Fault&) {
      // A Fault already names its file, which may be the drawing and not the list. It is a
      // std::exception too, so it must be caught first.
      throw;
    } catch (const std::exception& error) {
      throw Fault(file, line.line, error.what());
    }
}

}  // namespace

std::vector<std::string> DrawingIds(const std::filesystem::path& file) {
  std::vector<std::string> ids;
  EachLine(file, [&](const Csv& csv, const Csv::Row& line) {
    ids.push_back(line.cells[size_t(csv.Column("MapId"))]);
  });
  return ids;
}

std::string DrawingTable(const std::filesystem::path& file) {
  auto table = nlohmann::ordered_json::array();
  EachLine(file, [&](const Csv& csv, const Csv::Row& line) { table.push_back(Row(csv, line)); });
  return table.dump();
}

Entries DrawingSheet(const std::filesystem::path& file, const std::string& id) {
  std::vector<Sprite> sprites;
  EachLine(file, [&](const Csv& csv, const Csv::Row& line) {
    // Other drawings are passed over before Cut, so a sheet renders only its own.
    if (line.cells[size_t(csv.Column("MapId"))] != id) return;
    const auto source = line.cells[size_t(csv.Column("source"))];
    for (Piece& piece : Cut(file.parent_path() / source).pieces)
      sprites.push_back({piece.name, std::move(piece.part.picture), float(piece.part.scale)});
  });
  return Sheet(std::move(sprites));
}

}  // namespace pack
