/*
 * Draws the sprites listed in CSV files and packs them on shared pages, or draws one listed
 * picture by itself. Sheet checks the lists first, then ReadSprite draws the rows in parallel, and
 * Arrange groups the sprites by size, lets BestLayout try page widths on a Skyline, and copies the
 * pixels. Arrange also writes page, x and y into the sprites, which List then turns into JSON, so
 * it has to run before List.
 */
#include "tools/pack/Sheet.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>

#include "tools/pack/Csv.h"
#include "tools/pack/Fault.h"
#include "tools/pack/ForAll.h"
#include "tools/pack/Picture.h"

namespace pack {
namespace {

constexpr int kPageLimit = 4096;
// A page is decoded whole for the first of its sprites: small ones keep nobody waiting.
constexpr long kPagePixels = 1 << 20;
// Round every sprite its own edge pixels are repeated, so that neighbours don't shine through, also
// on small screens, which read a page at a quarter of its size.
constexpr int kEdge = 4;

// Places boxes from the top down, each where its lower edge ends highest.
class Skyline {
 public:
  // Holds for each pixel column the first row that is still free below what has been placed.
  explicit Skyline(int width) : tops_(width, 0) {}

  bool Place(int width, int height, int& x, int& y) {
    // One more than the limit, so a box that ends exactly at row 4096 still fits. When nothing
    // fits, x and y stay unset and must not be read.
    int best = kPageLimit + 1;
    for (int left = 0; left + width <= int(tops_.size());) {
      const auto highest = std::max_element(tops_.begin() + left, tops_.begin() + left + width);
      // The box rests on the highest column beneath it. With tops 10 10 4 4, a box 2 wide and 5
      // high would end at 15 on the left but at 9 from column 2, so it goes to x 2, y 4. On a tie
      // the leftmost place stays.
      if (*highest + height < best) {
        best = *highest + height;
        x = left;
        y = *highest;
      }
      // Only places behind a step down can be better.
      const int top = tops_[left];
      while (left < int(tops_.size()) && tops_[left] == top) ++left;
    }
    if (best > kPageLimit) return false;
    // Gaps under the box count as used from here on, since a column knows just one free row.
    std::fill(tops_.begin() + x, tops_.begin() + x + width, best);
    height_ = std::max(height_, best);
    return true;
  }
  int Height() const { return height_; }

 private:
  std::vector<int> tops_;
  int height_ = 0;
};

// Puts as many of the open sprites as fit on one page of that width, and gives up when the page
// takes more pixels than another one.
struct Layout {
  int width = 0, height = 0;
  // The position is that of the picture itself, inside its repeated edge.
  std::vector<std::pair<Sprite*, std::pair<int, int>>> places;

  Layout(const std::vector<Sprite*>& open, int pageWidth, long most = LONG_MAX) : width(pageWidth) {
    Skyline skyline(pageWidth);
    for (Sprite* sprite : open) {
      int x, y;
      if (skyline.Place(sprite->picture.width + 2 * kEdge, sprite->picture.height + 2 * kEdge, x,
                        y))
        places.push_back({sprite, {x + kEdge, y + kEdge}});
      // Stopping early leaves places shorter than open, which is how BestLayout knows that this
      // width lost.
      if (long(width) * skyline.Height() > most) break;
    }
    // Rounds up to a multiple of 4: 13 becomes 16. The limit is such a multiple itself, so the
    // page can't outgrow it.
    height = (skyline.Height() + 3) & ~3;
  }
  long Area() const { return long(width) * height; }
};

// Tries widths from about 0.7 to 3 times that start, in steps of 16, and keeps the smallest page
// that holds all the open sprites. If none does, the page of full width remains, with as many as
// fitted.
Layout BestLayout(const std::vector<Sprite*>& open) {
  int widest = 0;
  long area = 0;
  for (const Sprite* sprite : open) {
    widest = std::max(widest, sprite->picture.width + 2 * kEdge);
    area += long(sprite->picture.width + 2 * kEdge) * (sprite->picture.height + 2 * kEdge);
  }
  // Boxes with a total area of 1,000,000 have a square's side of 1000, so the search starts at
  // 700. The widest box must not exceed the page limit, or the bounds of clamp would be reversed;
  // ReadSprite sees to that.
  const int start = std::clamp(int(std::sqrt(area) * 0.7), widest, kPageLimit);
  Layout best(open, kPageLimit);
  for (int width = (start + 3) & ~3; width <= std::min(kPageLimit, 3 * start); width += 16) {
    // An area to beat exists only once some layout holds all sprites; until then even a larger
    // page is welcome.
    Layout next(open, width, best.places.size() < open.size() ? LONG_MAX : best.Area());
    if (next.places.size() == open.size() &&
        (best.places.size() < open.size() || next.Area() < best.Area()))
      best = std::move(next);
  }
  return best;
}

// Needs the sprite's x and y, and a picture of at least one pixel. Rows above and below the
// picture are clamped to its first and last row, so the corners are filled as well.
void Copy(const Sprite& sprite, Picture& page) {
  const Picture& from = sprite.picture;
  for (int y = -kEdge; y < from.height + kEdge; ++y) {
    const uint8_t* row = from.At(0, std::clamp(y, 0, from.height - 1));
    const uint8_t* const last = row + 4 * (from.width - 1);
    uint8_t* to = page.At(sprite.x - kEdge, sprite.y + y);
    for (int i = 0; i < kEdge; ++i) to = std::copy(row, row + 4, to);
    to = std::copy(row, last + 4, to);
    for (int i = 0; i < kEdge; ++i) to = std::copy(last, last + 4, to);
  }
}

// "12", "12 30" or "1 2 3 4"; a single number stands for all `count`.
std::vector<float> Numbers(const std::string& cell, size_t count, const std::string& what) {
  std::vector<float> numbers;
  std::istringstream in(cell);
  for (float number; in >> number;) numbers.push_back(number);
  if (numbers.size() == 1) numbers.resize(count, numbers[0]);
  // A word that is no number stops the reading before the end of the cell, and an empty cell gives
  // too few numbers; both are refused, as are negative ones. Zero passes.
  if (!in.eof() || numbers.size() != count ||
      std::any_of(numbers.begin(), numbers.end(), [](float n) { return n < 0; }))
    throw std::runtime_error(what + " takes 1 or " + std::to_string(count) + " numbers, not \"" +
                             cell + "\"");
  return numbers;
}

Sprite ReadSprite(const Csv& csv, const Csv::Row& row) {
  auto cell = [&](const char* column) {
    // A column that is absent reads like an empty cell, so the optional ones need no check of
    // their own.
    const int at = csv.Column(column);
    return at < 0 ? std::string() : row.cells[at];
  };
  const std::string source = cell("source");
  const auto box = Numbers(cell("size"), 2, "size");
  const float longest = std::max(box[0], box[1]), shortest = std::min(box[0], box[1]);
  // Comes before the scale is worked out, which divides by the shortest side.
  if (shortest < 1) throw std::runtime_error("a sprite without size");

  Sprite sprite;
  sprite.name = LowerCase(cell("name"));
  // Twice the canvas's resolution keeps small things sharp in large windows.
  sprite.scale =
      cell("scale").empty() ? (longest <= 320 ? 2 : 1) : Numbers(cell("scale"), 1, "scale")[0];
  // A source sharp up to 128 pixels in a box of 100 by 100 brings scale 2 down to 1.28, and the
  // picture to 128 by 128.
  if (const int limit = SharpLimit(source)) sprite.scale = std::min(sprite.scale, limit / shortest);
  // Leaves 4088 pixels for the longest side, so that the sprite with its edges fits on an empty
  // page. Arrange relies on this to place at least one sprite in each round.
  if (sprite.scale <= 0 || sprite.scale * longest > kPageLimit - 2 * kEdge)
    throw std::runtime_error("no pixels, or more than fit on a page");

  if (!cell("border").empty()) sprite.border = Numbers(cell("border"), 4, "border");
  if (!cell("margin").empty()) sprite.margin = Numbers(cell("margin"), 4, "margin");
  // The first and third number lie across the width, the second and fourth across the height, in
  // units of the box before scaling. They may use it up exactly.
  for (const auto& edges : {sprite.border, sprite.margin})
    if (!edges.empty() && (edges[0] + edges[2] > box[0] || edges[1] + edges[3] > box[1]))
      throw std::runtime_error("border or margin leave no middle");

  // A thin side can round to 0 at a small scale; one pixel is kept, because Copy reads the first
  // and last pixel of a row.
  sprite.picture =
      Draw(source, csv.file.parent_path(), std::max(1L, std::lround(box[0] * sprite.scale)),
           std::max(1L, std::lround(box[1] * sprite.scale)));
  return sprite;
}

// Gives every sprite its place; returns the pages with the sprites on them.
std::vector<Picture> Arrange(std::vector<Sprite>& sprites) {
  std::vector<Sprite*> open;
  for (Sprite& sprite : sprites) open.push_back(&sprite);
  // Tall sprites go first, so that lower ones fill in beside them. The stable sort keeps equal
  // sizes in the order of the list, so the same input gives the same pages.
  std::stable_sort(open.begin(), open.end(), [](const Sprite* a, const Sprite* b) {
    return std::pair(a->picture.height, a->picture.width) >
           std::pair(b->picture.height, b->picture.width);
  });
  std::vector<Picture> pages;
  while (!open.empty()) {
    size_t count = 0;
    // Takes sprites up to 1,048,576 pixels, without counting edges. The first one is taken
    // whatever its size, or a large sprite would never get a page.
    for (long pixels = 0; count < open.size(); ++count) {
      pixels += long(open[count]->picture.width) * open[count]->picture.height;
      if (count && pixels > kPagePixels) break;
    }
    const Layout layout = BestLayout({open.begin(), open.begin() + count});
    Picture page(layout.width, layout.height);
    for (const auto& [sprite, place] : layout.places) {
      sprite->page = int(pages.size());
      std::tie(sprite->x, sprite->y) = place;
      Copy(*sprite, page);
    }
    // A page of -1 marks a sprite as unplaced, so sprites must arrive with that value. Those that
    // did not fit stay for the next round.
    std::erase_if(open, [](const Sprite* sprite) { return sprite->page >= 0; });
    pages.push_back(std::move(page));
  }
  return pages;
}

std::string List(const std::vector<Sprite>& sprites) {
  // Keeps the sprites in the order of the list. Names serve as keys and must differ, or a later
  // sprite would replace the place of an earlier one.
  auto list = nlohmann::ordered_json::object();
  for (const Sprite& sprite : sprites) {
    auto pixels = [&](const std::vector<float>& edges) {
      std::vector<int> rounded;
      for (float edge : edges) rounded.push_back(std::lround(edge * sprite.scale));
      return rounded;
    };
    auto& place = list[sprite.name];
    place["page"] = sprite.page;
    place["x"] = sprite.x;
    place["y"] = sprite.y;
    place["w"] = sprite.picture.width;
    place["h"] = sprite.picture.height;
    place["border"] = pixels(sprite.border);
    if (!sprite.margin.empty()) place["margin"] = pixels(sprite.margin);
    // Going from float to double would show 1.28 as 1.27999997; four decimals bring back 1.28.
    place["scale"] = std::round(sprite.scale * 1e4) / 1e4;
  }
  return list.dump();
}

}  // namespace

std::vector<std::string> PictureNames(const std::filesystem::path& file) {
  const Csv csv(file);
  const int name = csv.Column("name");
  if (name < 0 || csv.Column("source") < 0 || csv.Column("size") < 0)
    throw Fault(file, 1, "the columns of pictures are name,source,size[,scale]");
  std::vector<std::string> names;
  for (const auto& row : csv.rows) names.push_back(LowerCase(row.cells[name]));
  return names;
}

Entries SinglePicture(const std::filesystem::path& file, const std::string& name) {
  const Csv csv(file);
  for (const auto& row : csv.rows) {
    // The name is expected in lower case, as PictureNames returns it. Only the row that matches is
    // drawn.
    if (LowerCase(row.cells[csv.Column("name")]) != name) continue;
    try {
      return {{name + ".png", Png(ReadSprite(csv, row).picture), true}};
    } catch (const std::exception& error) {
      throw Fault(file, row.line, error.what());
    }
  }
  throw Fault(file, 0, "has no picture " + name);
}

Entries Sheet(const std::vector<std::filesystem::path>& files) {
  // The rows below are pointers into these lists, so the vector must stay unchanged until the
  // drawing is done.
  std::vector<Csv> lists(files.begin(), files.end());
  std::vector<std::pair<const Csv*, const Csv::Row*>> rows;
  std::set<std::string> names;
  for (const Csv& csv : lists) {
    for (const auto& column : csv.columns)
      if (column != "name" && column != "source" && column != "size" && column != "border" &&
          column != "margin" && column != "scale")
        throw Fault(csv.file, 1, "unknown column " + column);
    const int name = csv.Column("name");
    if (name < 0 || csv.Column("source") < 0 || csv.Column("size") < 0)
      throw Fault(csv.file, 1, "the columns of sprites are name,source,size[,border,margin,scale]");
    if (csv.rows.empty()) throw Fault(csv.file, 0, "a sheet without sprites");
    for (const auto& row : csv.rows) {
      // One set serves all the files, so "Ear" in one list and "ear" in another clash.
      if (!names.insert(LowerCase(row.cells[name])).second)
        throw Fault(csv.file, row.line, row.cells[name] + " is there twice");
      rows.emplace_back(&csv, &row);
    }
  }

  // Other sheets are drawn at the same time: only a large one needs more threads of its own.
  std::vector<Sprite> sprites(rows.size());
  // Each row has a slot of its own for its sprite and its fault, so the threads share no element,
  // and the fault reported is the first in the order of the lists, not in time.
  std::vector<std::string> faults(rows.size());
  // 40 sprites ask for 3 threads, if there are as many cores.
  ForAll(rows.size(), std::min(Cores(), 1 + rows.size() / 16), [&](size_t i) {
    const auto [csv, row] = rows[i];
    try {
      sprites[i] = ReadSprite(*csv, *row);
    } catch (const std::exception& error) {
      faults[i] = Fault(csv->file, row->line, error.what()).what();
    }
  });
  for (const std::string& fault : faults)
    if (!fault.empty()) throw std::runtime_error(fault);
  return Sheet(std::move(sprites));
}

Entries Sheet(std::vector<Sprite> sprites) {
  const auto pages = Arrange(sprites);
  Entries entries{{"sprites.json", List(sprites)}};
  // A single page is "atlas.webp"; several are "atlas1.webp", "atlas2.webp" and so on, while
  // "page" in the JSON counts from 0.
  for (size_t i = 0; i < pages.size(); ++i)
    entries.push_back({"atlas" + (pages.size() > 1 ? std::to_string(i + 1) : "") + ".webp",
                       Webp(pages[i]), true});
  return entries;
}

}  // namespace pack
