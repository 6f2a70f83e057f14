/*
 * Edits UTF-8 text and draws the label, the cursor and the selection for it. Typed, pasted and
 * composed pieces go through Type, which asks Allowed and then Replace, while text set by code is
 * held only to the limit. `cursor_` and `anchor_` are byte places in `text` with the selection
 * between them, in either order; ToShown and FromShown translate between these and the label,
 * which may show extra blanks or dots. Show lays everything out anew after a change, and listeners
 * are told after that. At most one field has the focus, in a variable that all of them share.
 */
#include "engine/controls/TextField.h"

#include "engine/Clock.h"
#include "engine/Words.h"
#include "engine/controls/Characters.h"
#include "engine/controls/Form.h"
#include "engine/draw/Image.h"
#include "engine/input/Clipboard.h"
#include "engine/scene/Layout.h"

namespace engine {
namespace {

constexpr float kCursorWidth = 4;
// Seconds that the cursor is seen, and then as long not seen.
constexpr double kBlink = 0.5;
// View and OnEnable find these objects again by their names.
constexpr const char *kView = "textView", *kMark = "textMark";
// Black circles, set small: the font's own bullets are specks as wide as a Chinese character.
constexpr std::string_view kDot = "●\u00A0";

// Each character becomes five bytes, three for the circle and two for the blank, and FromShown
// counts on that.
std::string Dots(std::string_view text) {
  std::string dots;
  for (int i = Characters::Count(text); i > 0; --i) dots += kDot;
  return dots;
}
constexpr float kDotSize = 0.38f;  // of the letters
Ref<TextField> focused;

// Chinese keyboards may write digits as wide as a character: "１" is EF BC 91.
std::string_view Narrow(std::string_view character) {
  constexpr std::string_view kDigits = "0123456789";
  if (character.size() != 3 || !character.starts_with("\xEF\xBC")) return character;
  // The digits end in 0x90 to 0x99, so 0x91 gives 1. Other wide signs begin with the same two
  // bytes: "Ａ" ends in 0xA1, gives 17 and stays as it is.
  const auto digit = static_cast<uint8_t>(character[2]) - 0x90;
  return digit >= 0 && digit < 10 ? kDigits.substr(static_cast<size_t>(digit), 1) : character;
}

// Takes one whole character. One of several bytes leaves `c` at zero, which is neither digit nor
// letter; `c | 32` makes small letters of capitals.
bool Fits(TextField::Content content, std::string_view character, bool first) {
  const char c = character.size() == 1 ? character[0] : '\0';
  const bool digit = c >= '0' && c <= '9', letter = (c | 32) >= 'a' && (c | 32) <= 'z';
  switch (content) {
    case TextField::Content::Any:
    case TextField::Content::Password:
    case TextField::Content::OpenPassword:
      return true;
    case TextField::Content::Digits:
      return digit;
    case TextField::Content::Letters:
      return digit || letter;
    case TextField::Content::Phone:
      return digit || (first && c == '+');
  }
  return false;
}

// The begin of the character that this byte belongs to.
size_t Inside(std::string_view text, size_t place) {
  // Asking from one byte further on lets a place that is already a begin find itself.
  return place >= text.size() ? text.size() : Characters::Previous(text, place + 1);
}

}  // namespace

EXPOSE(TextField, onChanged, onDone, text, limit, content, multiline, groups, label, placeholder,
       frame, cursorColor, GetText, SetText, Clear, SetLimit, SetContent, Focus, LeaveFocus,
       IsFocused, Select)

// ---- Text ---------------------------------------------------------------------------------------

void TextField::SetText(std::string_view value, bool tell) {
  if (limit > 0) value = Characters::First(value, limit);
  // Compared before the text is replaced; the same text again moves the cursor to the end but is
  // not told.
  const bool changed = text != value;
  text = value;
  cursor_ = anchor_ = text.size();
  Show();
  if (changed) TextChanged(tell);
}

void TextField::Clear(bool tell) {
  composed_.clear();
  SetText({}, tell);
}

void TextField::TextChanged(bool tell) {
  if (!tell) return;
  const std::string now = text;  // a listener may set another one
  onChanged(now);
}

// Without a limit this is zero or less, so look at `limit` first.
int TextField::Room() const { return limit - Characters::Count(text); }

void TextField::SetLimit(int characters) {
  limit = characters;
  if (limit > 0 && Characters::Count(text) > limit) SetText(text);
}

void TextField::SetContent(Content value) {
  // What is already in the field stays, even if it would no longer be allowed; it may turn into
  // dots or back.
  content = value;
  Show();
}

// Goes through the piece character by character and drops what doesn't fit, so a paste may go in
// partly. Compose asks as well, so `filter` also hears pieces that never reach the text.
std::string TextField::Allowed(std::string_view piece) const {
  std::string allowed;
  for (size_t at = 0; at < piece.size();) {
    const size_t next = Characters::Next(piece, at);
    std::string_view character = piece.substr(at, next - at);
    if (content != Content::Any) character = Narrow(character);
    at = next;
    const char c = character[0];
    const bool breaks = c == '\n' && multiline;
    // Where char is signed, the bytes of letters beyond ASCII are negative; `c >= 0` keeps them
    // from passing for control characters.
    if (((c >= 0 && c < ' ') || c == 0x7F) && !breaks) continue;
    // True only for what will stand at the very begin of the text: "+49" typed there keeps its
    // plus, and typed after other digits it loses it.
    const bool first = allowed.empty() && std::min(cursor_, anchor_) == 0;
    if (Fits(content, character, first)) allowed += character;
  }
  if (!filter) return allowed;
  return AskGuarded(*this, "filter", std::string(), [&] { return filter(allowed); });
}

void TextField::Replace(std::string_view piece) {
  const size_t from = std::min(cursor_, anchor_), to = std::max(cursor_, anchor_);
  const std::string before = text.substr(0, from), after = text.substr(to);
  if (limit > 0) {
    // What is selected makes room: with a limit of 5, "abcde" with "cd" selected and "xyz" put in,
    // 2 are free and the text becomes "abxye".
    const int room = limit - Characters::Count(before) - Characters::Count(after);
    piece = Characters::First(piece, std::max(room, 0));
  }
  // With no piece and no selection nothing changes, so nothing is told.
  if (piece.empty() && from == to) return Show();
  text = before + std::string(piece) + after;
  cursor_ = anchor_ = from + piece.size();
  // The field is complete before listeners hear of it, since they may set another text.
  Show();
  TextChanged(true);
}

void TextField::Type(std::string_view piece) {
  composed_.clear();
  const std::string allowed = Allowed(piece);
  allowed.empty() ? Show() : Replace(allowed);  // what is selected stays
}

void TextField::Compose(std::string_view piece, int cursor) {
  // The selection goes as soon as something is composed that could take its place. The composed
  // piece itself stays out of `text` until Type.
  if (cursor_ != anchor_ && !Allowed(piece).empty()) Replace({});
  composed_ = piece;
  // The cursor comes in characters and is kept in bytes; a negative one stands for the end of the
  // piece.
  composedCursor_ = (cursor < 0 ? piece : Characters::First(piece, cursor)).size();
  Show();
}

void TextField::TakeComposed() {
  // Blanks that an input method puts between syllables are not part of the text: "ni hao" goes in
  // as "nihao".
  if (IsComposing()) Type(WithoutBlanks(composed_));
}

// ---- Cursor -------------------------------------------------------------------------------------

std::string TextField::Selected() const {
  return text.substr(std::min(cursor_, anchor_),
                     std::max(cursor_, anchor_) - std::min(cursor_, anchor_));
}

void TextField::Select(size_t from, size_t to) {
  // Places inside a character go back to its begin, and those past the end become the end.
  anchor_ = Inside(text, from);
  cursor_ = Inside(text, to);
  Show();
}

// `to` has to be the begin of a character or the end of the text; it isn't checked here. With
// `select` the anchor stays, which makes or changes the selection.
void TextField::MoveCursor(size_t to, bool select) {
  cursor_ = to;
  if (!select) anchor_ = to;
  Show();
}

size_t TextField::OtherLine(bool up) {
  const TextLayout& layout = label->GetLayout();
  const TextLayout::Caret caret = layout.CaretAt(ToShown(cursor_));
  const float middle = caret.bottom.y + caret.height / 2;
  // Looks one caret height above or below the middle of this line, as y goes up. Each step starts
  // from the caret's present x; no column is remembered across shorter lines.
  return FromShown(layout.IndexAt({caret.bottom.x, middle + (up ? caret.height : -caret.height)}));
}

size_t TextField::LineEnd(bool end) {
  const TextLayout& layout = label->GetLayout();
  const TextLayout::Caret caret = layout.CaretAt(ToShown(cursor_));
  const float middle = caret.bottom.y + caret.height / 2;
  // A point far out to the side finds the first or last place in this line.
  const size_t place = FromShown(layout.IndexAt({end ? 1e6f : -1e6f, middle}));
  // Where a line was wrapped, its end is the begin of the next one.
  const bool isBelow = layout.CaretAt(ToShown(place)).bottom.y < caret.bottom.y - 1;
  return isBelow ? Characters::Previous(text, place) : place;
}

void TextField::Press(Key key, bool select) {
  // ToShown also leaves the composed piece out, so places found from the label would be wrong
  // behind it.
  if (IsComposing()) return;  // the input method uses the keys itself
  const size_t low = std::min(cursor_, anchor_), high = std::max(cursor_, anchor_);
  const bool leaves = low != high && !select;  // an arrow goes to that end of the selection
  switch (key) {
    case Key::Left:
      return MoveCursor(leaves ? low : Characters::Previous(text, cursor_), select);
    case Key::Right:
      return MoveCursor(leaves ? high : Characters::Next(text, cursor_), select);
    case Key::Up:
      return MoveCursor(multiline && label ? OtherLine(true) : 0, select);
    case Key::Down:
      return MoveCursor(multiline && label ? OtherLine(false) : text.size(), select);
    case Key::Home:
      return MoveCursor(multiline && label ? LineEnd(false) : 0, select);
    case Key::End:
      return MoveCursor(multiline && label ? LineEnd(true) : text.size(), select);
    case Key::Backspace:
      // Only the cursor moves, so the character before it becomes the selection that Replace
      // removes. At the begin of the text the two stay equal and nothing happens.
      if (low == high) cursor_ = Characters::Previous(text, cursor_);
      return Replace({});
    case Key::Delete:
      if (low == high) cursor_ = Characters::Next(text, cursor_);
      return Replace({});
    case Key::Enter:
      return multiline ? Type("\n") : Form::Finish(*this);
    case Key::Tab:
      return Form::Move(*this, select);
    case Key::SelectAll:
      return Select(0, text.size());
    case Key::Copy:
    case Key::Cut:
      // What is shown as dots can be neither copied nor cut.
      if (low == high || ShowsDots()) return;
      Clipboard::Set(Selected());
      if (key == Key::Cut) Replace({});
      return;
    case Key::Paste:
      // Pasted text is held to the same rules as typed text, so line breaks are dropped unless the
      // field is multiline.
      return Type(Clipboard::Get());
  }
}

// ---- Focus --------------------------------------------------------------------------------------

TextField* TextField::Focused() { return focused.Get(); }
bool TextField::IsFocused() const { return focused == this; }

void TextField::Focus() {
  if (IsFocused() || !IsInteractable() || !IsRunning()) return;
  // The other field takes its composed text and tells its onDone before this one has the focus.
  if (focused) focused->LeaveFocus();
  focused = this;
  holding_.Stop();
  holding_ = Start(HoldFocus());
  Show();
}

void TextField::LeaveFocus() {
  if (!IsFocused()) return;
  // Comes first, while the field still has the focus, so onChanged is heard before onDone.
  TakeComposed();
  if (!IsFocused()) return;  // whoever heard of that may have moved on
  // Has to be empty before Show, which then takes away the cursor and the frame and scrolls back
  // to the begin.
  focused = nullptr;
  holding_.Stop();
  anchor_ = cursor_;
  Show();
  const std::string now = text;
  onDone(now);
}

// Lets the cursor blink, which changes the picture only twice a second, and leaves once a finger
// goes down somewhere else.
Routine TextField::HoldFocus() {
  co_await NextFrame();  // the finger that brought it here does not count
  while (IsFocused()) {
    for (const Pointers::Finger& finger : Pointers::Fingers())
      if (finger.down && !(finger.over && finger.over->IsInside(Host()))) {
        LeaveFocus();
        co_return;
      }
    if (caret_) {
      // Even rounds show the cursor: 0.7 s after the last Show is round 1 and hidden, 1.2 s is
      // round 2 and seen.
      const double round = std::floor((Clock::RealTime() - blinkStart_) / kBlink);
      caret_->SetOpacity(std::fmod(round, 2) == 0 ? 1 : 0);
    }
    co_await NextFrame();
  }
}

void TextField::OnEnable() {
  // A copy of a field with the focus has its marks, too.
  if (label && !IsFocused() && label->Host().Parent() != &Host())
    for (SceneObject* mark : label->Host().Parent()->Children())
      if (mark->Name() == kMark) mark->Destroy();
  Show();
}
void TextField::OnDisable() {
  composed_.clear();  // nobody sees it go into the text any more
  LeaveFocus();
}
void TextField::Changed() {
  Super::Changed();
  if (limit > 0) text = Characters::First(text, limit);
  // The text may have become shorter than the old places, so both go to its end.
  cursor_ = anchor_ = text.size();
  Show();
}

void TextField::OnPointer(PointerEvent& event) {
  if (!IsInteractable()) {
    event.refused = event.kind == kBeginDrag;
    return;
  }
  switch (event.kind) {
    case kPress:
      // Also sets the anchor, from which a drag then selects. Without the focus a press does
      // nothing yet, as it may become a scroll.
      if (IsFocused() && !IsComposing()) MoveCursor(PlaceAt(event.position), false);
      break;
    case kClick:
      if (IsFocused()) break;
      Focus();
      MoveCursor(PlaceAt(event.position), false);
      break;
    case kBeginDrag:  // until it is typed into, a list around it scrolls
      event.refused = !IsFocused();
      break;
    case kDrag:
      // While composing, places in the label don't match those in `text`.
      if (!IsComposing()) MoveCursor(PlaceAt(event.position), true);
      break;
    default:
      break;
  }
}

// ---- What is seen -------------------------------------------------------------------------------

// Between the groups up to that place.
size_t TextField::Blanks(size_t place) const {
  // A blank counts only once something stands behind it: with groups of 3 and 4, place 3 has none
  // before it, place 4 has one and place 8 has two. Groups are counted in bytes.
  size_t end = 0, blanks = 0;
  for (const int group : groups) blanks += (end += static_cast<size_t>(group)) < place;
  return blanks;
}

size_t TextField::ToShown(size_t place) const {
  return ShowsDots() ? Dots(std::string_view(text).substr(0, place)).size() : place + Blanks(place);
}

// Up to that place. As many dots as letters were typed.
std::string TextField::ShownComposed(size_t bytes) const {
  const std::string piece = composed_.substr(0, bytes);
  return ShowsDots() ? Dots(WithoutBlanks(piece)) : piece;
}

size_t TextField::FromShown(size_t place) const {
  if (!ShowsDots()) {
    // Steps back until the shown place is no longer passed. With a first group of 3, the shown
    // places 3 and 4 on both sides of the blank give 3, and 5 gives 4.
    size_t own = place;
    while (own + Blanks(own) > place) --own;
    return Inside(text, own);
  }
  // Rounds to the nearer end of a dot's five bytes: 7 gives one character, 8 gives two.
  return Characters::First(text, static_cast<int>((place + kDot.size() / 2) / kDot.size())).size();
}

Vec2 TextField::ToLabel(Vec2 world) const {
  // The layout counts from the lower left corner of the label's box.
  const Rect box = label->Host().LocalRect();
  return label->Host().ToLocal(world) - Vec2{box.x, box.y};
}

size_t TextField::PlaceAt(Vec2 world) {
  return label ? FromShown(label->GetLayout().IndexAt(ToLabel(world))) : cursor_;
}

TextLayout::Caret TextField::Caret() {
  // While composing, the cursor stands inside the composed piece, which begins at `cursor_`.
  TextLayout::Caret caret =
      label->GetLayout().CaretAt(ToShown(cursor_) + ShownComposed(composedCursor_).size());
  AsHighAsLetters(caret.bottom.y, caret.height);
  return caret;
}

void TextField::AsHighAsLetters(float& bottom, float& height) const {
  // Dots are set at 0.38 of the font size, so a caret of 19 grows to 50 and its bottom sinks by
  // 15.5, which keeps the middle. An empty field has no dots and its caret is right already.
  if (!ShowsDots() || (text.empty() && !IsComposing())) return;
  bottom -= (height / kDotSize - height) / 2;
  height /= kDotSize;
}

Rect TextField::CursorRect() {
  if (!label) return Host().WorldRect();
  const TextLayout::Caret caret = Caret();
  const Rect box = label->Host().LocalRect();
  const Vec2 low = label->Host().ToWorld(Vec2{box.x, box.y} + caret.bottom);
  const Vec2 high =
      label->Host().ToWorld(Vec2{box.x + kCursorWidth, box.y + caret.height} + caret.bottom);
  // The corners are sorted, since a turned or mirrored object may swap them.
  return {std::min(low.x, high.x), std::min(low.y, high.y), std::abs(high.x - low.x),
          std::abs(high.y - low.y)};
}

// The window behind which the label scrolls; it takes the label's place.
SceneObject& TextField::View() {
  SceneObject& own = label->Host();
  SceneObject& parent = *own.Parent();
  if (parent.Name() == kView) return parent;
  // Kept from before the label leaves its parent, and given to the window once the label is inside
  // it.
  const int index = own.SiblingIndex();
  SceneObject* view = SceneObject::Create(kView, &parent);
  view->SetAnchors(own.AnchorLow(), own.AnchorHigh());
  view->SetPivot(own.Pivot());
  view->SetExtraSize(own.ExtraSize());
  view->SetOffset(own.Offset());
  view->SetGrow(own.Grow());
  view->SetClips(true);
  own.SetParent(view);
  // The size and place of the label are now set by Show, and a layout would work against that.
  if (Layout* layout = own.GetLayout()) layout->SetEnabled(false);
  view->SetSiblingIndex(index);
  return *view;
}

SceneObject* TextField::Mark(Rect box, const Color& color) {
  SceneObject* mark = SceneObject::Create(kMark, &View());
  mark->SetPivot({0, 0});
  // Held at the lower left corner, so the offset counts from there, as `corner` does in Show.
  mark->SetAnchors({0, 0}, {0, 0});
  mark->SetTouchMode(Touch::None);
  mark->SetOffset({box.x, box.y});
  mark->SetExtraSize(box.Size());
  mark->Add<Image>()->SetColor(color);
  return mark;
}

void TextField::Show() {
  if (!label) return;
  // Blanks are put in from the back, so the places before them stay right: "12345678" with groups
  // of 3 and 4 becomes "123 4567 8".
  std::string shown = text;
  if (ShowsDots())
    shown = Dots(text);
  else
    for (size_t i = text.size(); i > 0; --i)
      if (Blanks(i) > Blanks(i - 1)) shown.insert(i - 1, " ");
  // The composed piece goes only into what is shown, which also hides the placeholder.
  shown.insert(std::min(ToShown(cursor_), shown.size()), ShownComposed());
  if (placeholder) placeholder->SetEnabled(shown.empty());
  if (frame) frame->SetEnabled(IsFocused());
  const bool isSmall = ShowsDots() && !shown.empty();
  if (isSmall)
    shown.insert(0, "<size=" + std::to_string(std::lround(label->FontSize() * kDotSize)) + ">");
  // Markup is on only for the size of the dots, so a typed "<b>" is shown as it stands.
  label->SetMarkup(isSmall);
  label->SetText(shown);
  for (const Ref<SceneObject>& mark : selection_)
    if (mark) mark->Destroy();
  selection_.clear();
  if (!IsFocused() && caret_) caret_->Destroy();
  SceneObject& own = label->Host();
  // If the label sits on the field's own object, View would put the field itself into the window.
  if (!IsRunning() || &own == &Host()) return;

  const Vec2 room = View().Size();
  // The label is never smaller than the window, and grows with the text down or to the right.
  Vec2 size = room;
  if (multiline)
    size.y = std::max(size.y, std::ceil(label->PreferredHeight(room.x)));
  else
    size.x = std::max(size.x, std::ceil(label->PreferredWidth()) + kCursorWidth);
  own.SetPivot({0, 1});
  own.SetAnchors({0, 1}, {0, 1});
  own.SetExtraSize(size);
  if (!multiline) {  // spaces at the end count, too
    const TextLayout& layout = label->GetLayout();
    const float wide =
        layout.CaretAt(layout.Shown().size()).bottom.x - layout.CaretAt(0).bottom.x + kCursorWidth;
    size.x = std::max(size.x, std::ceil(wide));
    own.SetExtraSize(size);
  }

  const TextLayout::Caret caret = Caret();
  const float top = size.y - caret.bottom.y - caret.height;  // of the cursor, from the label's top
  const auto follow = [](float& scroll, float low, float high, float view, float all) {
    // Scrolls no further than needed: with a view of 100, a cursor from 150 to 154 moves the
    // scroll from 0 to 54. The inner max keeps the bounds in order when the cursor is higher than
    // the view.
    scroll = std::clamp(scroll, high - view, std::max(low, high - view));
    // Leaves no gap behind the end, as after deleting: text of 300 in a view of 100 scrolls to 200
    // at most.
    scroll = std::clamp(scroll, 0.f, std::max(all - view, 0.f));
  };
  if (IsFocused()) {
    follow(scroll_.x, caret.bottom.x, caret.bottom.x + kCursorWidth, room.x, size.x);
    follow(scroll_.y, top, top + caret.height, room.y, size.y);
  } else {
    scroll_ = {};
  }
  own.SetOffset({-scroll_.x, scroll_.y});

  if (!IsFocused()) return;
  // With a window 100 high, a label of 160 and a scroll of 60, y is 0 and the last line lies at
  // the bottom.
  const Vec2 corner{-scroll_.x, room.y - size.y + scroll_.y};  // of the label in the view
  ShowSelection(corner);
  // Between the letters, but never half out of sight.
  const Vec2 place{
      std::max(std::min(caret.bottom.x - kCursorWidth / 2, size.x - kCursorWidth), 0.f) + corner.x,
      caret.bottom.y + corner.y};
  // Made once and then moved while the focus lasts; the selection's marks are made anew each time.
  if (!caret_) caret_ = Mark({}, cursorColor);
  caret_->SetOffset(place);
  caret_->SetExtraSize({kCursorWidth, caret.height});
  caret_->SetOpacity(1);
  // Blinking starts again with each Show, so the cursor stays in sight while someone types.
  blinkStart_ = Clock::RealTime();
}

// A tint behind what is selected, a line below what is being composed.
void TextField::ShowSelection(Vec2 corner) {
  const bool line = IsComposing();
  const size_t from = ToShown(line ? cursor_ : std::min(cursor_, anchor_));
  const size_t to = line ? from + ShownComposed().size() : ToShown(std::max(cursor_, anchor_));
  if (from == to) return;
  const TextLayout& layout = label->GetLayout();
  for (const TextLayout::Line& row : layout.Lines()) {
    // The part of the range in this row: 4 to 14 over rows from 0 to 10 and from 10 to 20 gives 4
    // to 10 and 10 to 14.
    const size_t start = std::max(from, row.start), end = std::min(to, row.end);
    if (start >= end) continue;
    const float left = layout.CaretAt(start).bottom.x;
    const TextLayout::Caret last = layout.CaretAt(end);
    // At a wrapped end the cursor already stands in the next line.
    const float right = last.bottom.y < row.bottom - 1 ? row.x + row.width : last.bottom.x;
    float bottom = row.bottom, height = row.top - row.bottom;
    AsHighAsLetters(bottom, height);
    const Rect box{corner.x + left, corner.y + bottom, right - left, line ? 3 : height};
    SceneObject* mark = Mark(box, line ? cursorColor : cursorColor.WithAlpha(0.25f));
    // First among its siblings, so it is drawn behind the letters.
    mark->SetFirst();
    selection_.emplace_back(mark);
  }
}

}  // namespace engine
