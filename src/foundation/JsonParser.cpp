/*
 * Parses JSON by recursive descent: Read looks at the first character and hands over to the method
 * for that kind, which calls Read again for what is inside. Each step moves `at` past what it has
 * taken and returns false on bad input; the failure travels up to Parse, which drops the
 * half-built value. Array passes each row to the next, so that objects with the same names in the
 * same order share one Lookup.
 */
#include <charconv>
#include <cmath>

#include "foundation/JsonLookup.h"

// Reads straight into the values. Tables are read while the app starts, and this takes a third of
// the time of a general library.
struct JsonData::Parser {
  // Deeper than any table or reply, and shallow enough for functions that call themselves.
  static constexpr int kDeepest = 200;

  const char *at, *end;
  // One buffer for the names of all members. A nested object overwrites it, so a name is stored
  // before its value is read.
  std::string name;

  void SkipBlanks() {
    while (at < end && (*at == ' ' || *at == '\n' || *at == '\r' || *at == '\t')) ++at;
  }
  bool Take(char c) {
    SkipBlanks();
    if (at == end || *at != c) return false;
    ++at;
    return true;
  }
  // What follows the word isn't checked here: in "truex" the caller stumbles over the x.
  bool Word(std::string_view word, JsonData value, JsonData& out) {
    if (!std::string_view(at, end).starts_with(word)) return false;
    at += word.size();
    out = std::move(value);
    return true;
  }

  // `like` is the row before, whose names this one probably shares.
  bool Read(JsonData& out, const JsonData* like, int depth) {
    SkipBlanks();
    if (at == end || depth > kDeepest) return false;
    switch (*at) {
      case '{':
        return Object(out, like, depth);
      case '[':
        return Array(out, depth);
      case '"':
        out.kind_ = Kind::Text;
        return String(out.text_);
      case 't':
        return Word("true", true, out);
      case 'f':
        return Word("false", false, out);
      case 'n':
        return Word("null", {}, out);
      default:
        return Number(out);
    }
  }

  bool Array(JsonData& out, int depth) {
    out.kind_ = Kind::Array;
    ++at;
    if (Take(']')) return true;
    do {
      JsonData& item = out.items_.emplace_back();
      // The address is taken after emplace_back, which may have moved the rows. A comma before the
      // bracket, as in "[1,]", fails here, since no value begins with "]".
      if (!Read(item, out.items_.size() > 1 ? &item - 1 : nullptr, depth + 1)) return false;
    } while (Take(','));
    return Take(']');
  }

  bool Object(JsonData& out, const JsonData* like, int depth) {
    out.kind_ = Kind::Object;
    bool shared = like && like->IsObject();
    out.lookup_ = shared ? like->lookup_ : std::make_shared<Lookup>();
    out.items_.reserve(out.lookup_->Size());
    const auto takeOwnNames = [&] {
      // Copies just the names that this row has confirmed. After {id, name, price} a row {id,
      // price} differs at index 1, so it keeps "id" and adds "price" to its own list.
      if (shared) out.lookup_ = std::make_shared<Lookup>(*out.lookup_, out.items_.size());
      shared = false;
    };
    ++at;
    if (!Take('}')) {
      do {
        SkipBlanks();
        name.clear();
        if (at == end || *at != '"' || !String(name) || !Take(':')) return false;
        const size_t next = out.items_.size();
        if (shared && (next >= out.lookup_->Size() || out.lookup_->At(next) != name))
          takeOwnNames();
        // A name that is there twice: the later value counts.
        const size_t slot = shared ? next : out.lookup_->Find(name);
        if (slot == next) {
          if (!shared) out.lookup_->Add(name);
          out.items_.emplace_back();
        } else {
          // Emptied first, because Array, Object and String append to what is there.
          out.items_[slot] = {};
        }
        if (!Read(out.items_[slot], nullptr, depth + 1)) return false;
      } while (Take(','));
      if (!Take('}')) return false;
    }
    // A row that ends early, such as {id} after {id, name}, still shares too many names.
    // JsonData::Find needs as many names as items.
    if (out.items_.size() != out.lookup_->Size()) takeOwnNames();
    return true;
  }

  // Copies the stretches between escapes in one piece. The casts matter where char is signed: the
  // bytes of UTF-8 beyond ASCII would be negative and pass for control characters, which end the
  // parse.
  bool String(std::string& text) {
    ++at;
    while (true) {
      const char* const from = at;
      while (at < end && *at != '"' && *at != '\\' && static_cast<unsigned char>(*at) >= ' ') ++at;
      text.append(from, at);
      if (at == end || static_cast<unsigned char>(*at) < ' ') return false;
      if (*at++ == '"') return true;
      if (at == end || !Escaped(*at++, text)) return false;
    }
  }

  bool Escaped(char c, std::string& text) {
    constexpr std::string_view kMarks = "\"\\/bfnrt", kMeant = "\"\\/\b\f\n\r\t";
    if (const size_t mark = kMarks.find(c); mark != kMarks.npos) {
      text += kMeant[mark];
      return true;
    }
    char32_t code, low;
    if (c != 'u' || !Hex(code)) return false;
    // Characters above 0xFFFF come as two escapes. D83D and DE00 give 0x10000 + (0x3D << 10) +
    // 0x200 = 0x1F600. If the second is no low half, `at` goes back and it is read by itself.
    if (code >= 0xD800 && code < 0xDC00 && std::string_view(at, end).starts_with("\\u")) {
      const char* const before = at;
      at += 2;
      if (!Hex(low)) return false;
      if (low >= 0xDC00 && low < 0xE000)
        code = 0x10000 + ((code - 0xD800) << 10) + (low - 0xDC00);
      else
        at = before;
    }
    // Half a pair has no form in UTF-8, so the replacement character takes its place.
    Append(code >= 0xD800 && code < 0xE000 ? 0xFFFD : code, text);
    return true;
  }

  bool Hex(char32_t& code) {
    uint32_t value = 0;
    // from_chars stops at the first character that is no hex digit, so all four must have been
    // used.
    if (end - at < 4 || std::from_chars(at, at + 4, value, 16).ptr != at + 4) return false;
    at += 4;
    code = value;
    return true;
  }

  static void Append(char32_t c, std::string& text) {
    const auto add = [&](char32_t byte) { text += static_cast<char>(byte); };
    // UTF-8: the first byte tells the length, the others carry six bits each. 0xE9 becomes C3 A9.
    if (c < 0x80) return add(c);
    if (c < 0x800) {
      add(0xC0 | c >> 6);
    } else {
      if (c < 0x10000) {
        add(0xE0 | c >> 12);
      } else {
        add(0xF0 | c >> 18);
        add(0x80 | (c >> 12 & 0x3F));
      }
      add(0x80 | (c >> 6 & 0x3F));
    }
    add(0x80 | (c & 0x3F));
  }

  bool Number(JsonData& out) {
    const char* const from = at;
    if (*at == '-') ++at;
    const char* const digits = at;
    while (at < end && *at >= '0' && *at <= '9') ++at;
    // Refuses a lone minus and leading zeros such as "012"; "0" and "-0" pass.
    if (at == digits || (*digits == '0' && at > digits + 1)) return false;
    if (at == end || (*at != '.' && *at != 'e' && *at != 'E')) {
      // Whole numbers keep their digits as text, so that long ones lose nothing by way of a
      // double. Fractions are written anew: "1.50" becomes "1.5".
      out.kind_ = Kind::Number;
      out.text_.assign(from, at);
      return true;
    }
    double value = 0;
    const auto [stop, error] = std::from_chars(from, end, value);
    // A number beyond the range of a double, such as 1e400, makes the whole document invalid.
    if (error != std::errc() || !std::isfinite(value)) return false;
    at = stop;
    out = JsonData(value);
    return true;
  }
};

JsonData JsonData::Parse(std::string_view json) {
  // A byte order mark may precede the text.
  if (json.starts_with("\xEF\xBB\xBF")) json.remove_prefix(3);
  Parser parser{json.data(), json.data() + json.size(), {}};
  JsonData value;
  if (!parser.Read(value, nullptr, 0)) return {};
  parser.SkipBlanks();
  // Anything but blanks after the value makes it none.
  return parser.at == parser.end ? value : JsonData();
}
