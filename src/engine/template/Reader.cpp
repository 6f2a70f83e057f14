/*
 * Builds a Pattern from template XML by walking the elements recursively. ReadElement merges
 * style, attributes, table cells and what a Use passes down, makes one object, shares the
 * attributes out between placement, layout, off look and component, and then reads the children.
 * ReadUse continues the same walk in another template. References to other objects are just noted
 * in holders_ on the way and are filled at the end of Read, when the whole tree is there. Faults
 * pile up in faults_, and one is enough for Read to return null.
 */
#include "engine/template/Reader.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/Words.h"
#include "engine/controls/LayoutGroup.h"
#include "engine/controls/OffLook.h"
#include "engine/template/Assets.h"
#include "engine/template/Placement.h"
#include "engine/text/Text.h"

namespace engine {
namespace {

constexpr size_t kDeepest = 20;  // templates inside templates
constexpr int kDeepestElement = 200;

const TypeInfo* ComponentType(const char* name, const Source& source) {
  const TypeInfo* type = TypeInfo::ByName(name, source.Room());
  return type && type->Is(Component::typeInfo) && type->create ? type : nullptr;
}

// `layout` and what goes with it, as the fields of a LayoutGroup.
Attributes TakeLayout(Attributes& attributes) {
  Attributes fields;
  // "width height" sets fitWidth and fitHeight. Another word is passed on as a field name, so that
  // SetField can report it if LayoutGroup has no such field.
  for (const std::string& side : Words(attributes.Take("fit")))
    fields.Set(side == "width" ? "fitWidth" : side == "height" ? "fitHeight" : side, "true");
  const auto take = [&](const char* name) {
    if (const std::string value = attributes.Take(name); !value.empty()) fields.Set(name, value);
  };
  take("minSize");
  take("maxSize");
  // Without a layout, padding, align, spacing and the rest stay in attributes, where the placement
  // or the component may still claim them.
  if (!attributes.Find("layout")) return fields;
  fields.Set("direction", attributes.Take("layout"));
  if (const auto padding = Words(attributes.Take("padding")); !padding.empty()) {
    // One for all, two for the sides and for top and bottom, or each of left, right, top, bottom.
    const bool isEach = padding.size() == 4;
    // "10 20" gives left and right 10, top and bottom 20; "5" gives 5 on all four; "1 2 3 4" gives
    // left 1, right 2, top 3, bottom 4.
    fields.Set("left", padding[0]);
    fields.Set("right", padding[isEach ? 1 : 0]);
    fields.Set("top", padding[isEach ? 2 : padding.size() - 1]);
    fields.Set("bottom", padding.back());
  }
  // A single word is both front and back, so unless it is Stretch it sets align and crossAlign
  // alike. With "Center Stretch", align is Center and stretch is true.
  if (const auto align = Words(attributes.Take("align")); !align.empty()) {
    fields.Set("align", align.front());
    if (align.back() == "Stretch" || align.back() == "stretch")
      fields.Set("stretch", "true");
    else
      fields.Set("crossAlign", align.back());
  }
  for (const char* name : {"spacing", "cell", "columns", "rows", "byColumns", "wideFirst"})
    take(name);
  return fields;
}

// What a switched-off button looks like, as the fields of an OffLook.
Attributes TakeOffLook(Attributes& attributes) {
  Attributes fields;
  for (const char* name : {"offColor", "offLabel"})
    if (const std::string value = attributes.Take(name); !value.empty()) fields.Set(name, value);
  return fields;
}

}  // namespace

std::unique_ptr<Pattern> Reader::Read(std::string_view path, std::string_view text) {
  pattern_ = std::make_unique<Pattern>();
  // Holders and origins keep pointers to sources, and a deque doesn't move its elements when more
  // are added at the end.
  const Source& source = sources_.emplace_back(std::string(path), std::string(text));
  if (!source.Error().empty()) {
    faults_.push_back(source.Error());
    return nullptr;
  }
  open_.emplace_back(path);
  ReadElement(source, source.Top(), nullptr, {}, {});
  References references(*pattern_, faults_);
  // Must wait until the walk is over, because a field may name an object that is read after its
  // component. Filling can add faults too, so they are checked after it.
  for (const Holder& holder : holders_) references.Fill(holder);
  return faults_.empty() ? std::move(pattern_) : nullptr;
}

// Written attributes win over the style, and cells of the current row win over both. For an
// element named "picture", the column "picture/sprite" sets sprite. The cells go in before style
// is taken, so a row can choose the style as well.
Attributes Reader::AttributesOf(const Source& source, pugi::xml_node node) {
  Attributes written;
  for (const pugi::xml_attribute attribute : node.attributes())
    written.Set(attribute.name(), attribute.value());
  if (const std::string* name = written.Find("name")) {
    const std::string start = *name + "/";
    for (const auto& [column, cell] : row_)
      if (column.starts_with(start)) written.Set(column.substr(start.size()), cell);
  }
  Attributes attributes;
  if (const std::string style = written.Take("style"); !style.empty())
    if (!Styles::Current().Apply(style, attributes))
      Fault(source, node, "there is no style '" + style + "'");
  attributes.Add(written);
  return attributes;
}

// Null if the element is a Use that failed or that stands for a table. Overriding values win over
// the element's own, including its name.
SceneObject* Reader::ReadElement(const Source& source, pugi::xml_node node, SceneObject* parent,
                                 const Attributes& overriding, const Origins& origins) {
  Attributes attributes = AttributesOf(source, node);
  attributes.Add(overriding);
  const std::string element = node.name();
  if (element == "Use") return ReadUse(source, node, parent, std::move(attributes), origins);

  const TypeInfo* type = element == "Group" ? nullptr : ComponentType(node.name(), source);
  // The object is still made without its component, so that faults further down are found too.
  if (!type && element != "Group") Fault(source, node, "there is no component '" + element + "'");
  const std::string name = attributes.Take("name");
  SceneObject& object = *pattern_->Add(name.empty() ? element : name, parent);

  Placement place;
  Attributes fields;
  Attributes layout = TakeLayout(attributes);
  const Attributes offLook = TakeOffLook(attributes);
  for (const auto& [key, value] : attributes) {
    try {
      if (!place.Take(key, value)) fields.Set(key, value);
    } catch (const BadValue& error) {
      // A value that came from a Use is reported where that Use stands, not in the template it was
      // passed to.
      const auto origin = origins.find(key);
      const std::string text = key + ": " + error.what();
      if (origin == origins.end())
        Fault(source, node, text);
      else
        Fault(*origin->second.first, origin->second.second, text);
    }
  }
  if (type)
    AddComponent(source, node, object, *type, fields, false, origins);
  else if (element == "Group")
    for (const auto& [key, value] : fields) Fault(source, node, "a Group has no '" + key + "'");
  for (const pugi::xml_node with : node.children("With"))
    for (const pugi::xml_node inner : with.children())
      if (inner.type() == pugi::node_element) ReadInside(source, inner, object);
  // Needs the components of the element and its With to be there, since it asks for a graphic, a
  // text and a layout. It may change both place and layout, so applying the one and adding the
  // other must follow.
  SizeToContent(object, place, layout);
  place.Apply(object);
  if (layout.begin() != layout.end())
    AddComponent(source, node, object, LayoutGroup::typeInfo, layout, false);
  if (offLook.begin() != offLook.end())
    AddComponent(source, node, object, OffLook::typeInfo, offLook, false);
  ReadChildren(source, node, object, type);
  return &object;
}

SceneObject* Reader::ReadUse(const Source& source, pugi::xml_node node, SceneObject* parent,
                             Attributes attributes, Origins origins) {
  // Taking table out matters: ReadRows calls back here with these attributes for the rows, and
  // would otherwise start the table again.
  if (const std::string table = attributes.Take("table"); !table.empty()) {
    ReadRows(source, node, parent, attributes, origins, table);
    return nullptr;
  }
  const std::string path = attributes.Take("template");
  const auto& find = Assets::Current().templateSource;
  std::string text = find ? find(path) : std::string();
  if (text.empty()) {
    Fault(source, node, "there is no template '" + path + "'");
    return nullptr;
  }
  // open_ is the chain of templates now being read, including the first file, so 20 can be nested
  // below that one. A template used twice side by side passes, as it is popped in between.
  if (open_.size() > kDeepest || std::find(open_.begin(), open_.end(), path) != open_.end()) {
    Fault(source, node, "'" + path + "' uses itself");
    return nullptr;
  }
  const Source& used = sources_.emplace_back(path, std::move(text));
  if (!used.Error().empty()) {
    faults_.push_back(used.Error());
    return nullptr;
  }
  open_.push_back(path);
  // try_emplace keeps an entry that is there already: a value passed through several Uses is the
  // outermost one's, so its faults belong there.
  for (const auto& [key, value] : attributes) origins.try_emplace(key, &source, node);
  SceneObject* object = ReadElement(used, used.Top(), parent, attributes, origins);
  open_.pop_back();
  if (!object) return nullptr;
  // What stands inside the Use goes to the template's top object, after the template's own
  // content, and its faults name the using file.
  for (const pugi::xml_node with : node.children("With"))
    for (const pugi::xml_node inner : with.children())
      if (inner.type() == pugi::node_element) ReadInside(source, inner, *object);
  ReadChildren(source, node, *object, nullptr);
  return object;
}

void Reader::ReadRows(const Source& source, pugi::xml_node node, SceneObject* parent,
                      const Attributes& attributes, const Origins& origins,
                      const std::string& table) {
  const auto& find = Assets::Current().templateSource;
  // Exceptions are off, so text that isn't JSON gives a discarded value, which is not an array.
  const auto rows = nlohmann::ordered_json::parse(find ? find(table) : "", nullptr, false);
  if (!rows.is_array()) return Fault(source, node, "there is no table '" + table + "'");
  if (!parent) return Fault(source, node, "the rows of a table need an object around them");
  for (const auto& row : rows) {
    Attributes own = attributes, cells;
    // A column such as "width" overrides the attribute of the Use, while "picture/sprite" is kept
    // for the element named picture. Empty cells and those that aren't strings change nothing.
    for (const auto& [column, cell] : row.items())
      if (cell.is_string() && cell != "")
        (column.find('/') == column.npos ? own : cells).Set(column, cell.get<std::string>());
    // Sets an outer table's row aside while this one is read. The second swap brings it back and
    // returns this row's cells, which the check below needs.
    std::swap(row_, cells);
    const SceneObject* made = ReadUse(source, node, parent, std::move(own), origins);
    std::swap(row_, cells);
    if (!made) return;
    for (const auto& [column, cell] : cells)
      if (const std::string name = column.substr(0, column.find('/')); !made->FindBelow(name))
        return Fault(source, node, "'" + table + "' names '" + name + "', which no row has");
  }
}

void Reader::ReadInside(const Source& source, pugi::xml_node node, SceneObject& object) {
  const TypeInfo* type = ComponentType(node.name(), source);
  if (!type)
    Fault(source, node, std::string("there is no component '") + node.name() + "'");
  else
    AddComponent(source, node, object, *type, AttributesOf(source, node), true);
}

// What is neither a further component nor a list of records.
void Reader::ReadChildren(const Source& source, pugi::xml_node node, SceneObject& object,
                          const TypeInfo* type) {
  for (const pugi::xml_node child : node.children()) {
    if (child.type() != pugi::node_element || std::string_view(child.name()) == "With") continue;
    if (type && FindRecords(*type, child.name())) continue;
    // depth_ runs on through used templates, so the limit holds for the nesting over all files
    // together.
    if (depth_ == kDeepestElement) {
      Fault(source, child, "there are too many elements in each other");
      return;
    }
    ++depth_;
    ReadElement(source, child, &object, {}, {});
    --depth_;
  }
}

void Reader::AddComponent(const Source& source, pugi::xml_node node, SceneObject& object,
                          const TypeInfo& type, const Attributes& fields, bool isInside,
                          const Origins& origins) {
  if (type.Is(Graphic::typeInfo) && object.GetGraphic()) {
    Fault(source, node, "one object can't show both a picture and a text, or two of them");
    return;
  }
  Holder& holder = holders_.emplace_back(Holder{&source, node, object.Add(type), &type, isInside});
  for (const auto& [name, value] : fields) {
    const auto origin = origins.find(name);
    // For this field alone the holder points to the Use that gave the value, so that a fault names
    // it. It must be set back because ReadRecords walks the children of holder.node.
    if (origin != origins.end()) std::tie(holder.source, holder.node) = origin->second;
    SetField(holder, nullptr, name, value);
    holder.source = &source;
    holder.node = node;
  }
  ReadRecords(holder, nullptr, isInside);
}

const Member* Reader::FindRecords(const TypeInfo& type, std::string_view name,
                                  const TypeInfo** owner) {
  const Member* member = type.Find(name, owner);
  return member && member->kind && member->kind->shape == FieldKind::Shape::Records ? member
                                                                                    : nullptr;
}

// For a component on the element itself, children that aren't lists are passed over, as
// ReadChildren makes objects of them. Inside With or a record nothing else would read them, so
// there they are faults.
void Reader::ReadRecords(Holder& holder, void* record, bool isOnlyContent) {
  for (const pugi::xml_node child : holder.node.children()) {
    if (child.type() != pugi::node_element) continue;
    const TypeInfo* owner = nullptr;
    const Member* member = FindRecords(*holder.type, child.name(), &owner);
    if (!member) {
      if (isOnlyContent)
        Fault(*holder.source, child,
              std::string(holder.type->name) + " has no list '" + child.name() + "'");
      continue;
    }
    // The member may be declared by a base type, so the component is cast to that type before the
    // field is located in it.
    void* list = member->at(record ? record : owner->cast(holder.component));
    auto& items = holder.records.emplace_back(member, std::vector<Holder>()).second;
    // Dropping what the list held makes an item's index equal to that of its Holder in items, and
    // References::Fill pairs them by index.
    member->kind->clear(list);
    for (const pugi::xml_node item : child.children()) {
      if (item.type() != pugi::node_element) continue;
      Holder& inner = items.emplace_back(
          Holder{holder.source, item, holder.component, member->kind->target(), holder.isInside});
      void* added = member->kind->append(list);
      for (const auto& [name, value] : AttributesOf(*holder.source, item))
        SetField(inner, added, name, value);
      ReadRecords(inner, added, true);
    }
  }
}

void Reader::SetField(Holder& holder, void* record, const std::string& name,
                      const std::string& value) {
  const TypeInfo* owner = nullptr;
  const Member* member = holder.type->Find(name, &owner);
  const auto fault = [&](const std::string& text) { Fault(*holder.source, holder.node, text); };
  if (!member || !member->kind || member->isStatic) {
    fault(std::string(holder.type->name) + " has no field '" + name + "'");
    return;
  }
  switch (member->kind->shape) {
    case FieldKind::Shape::Reference:
    case FieldKind::Shape::References:
      holder.names.emplace_back(member, value);
      return;
    case FieldKind::Shape::Records:
      fault("'" + name + "' is a list: write it as an element");
      return;
    case FieldKind::Shape::Event:
      fault("'" + name + "' is an event");
      return;
    case FieldKind::Shape::Plain:
      break;
  }
  try {
    member->kind->set(member->at(record ? record : owner->cast(holder.component)), Value(value));
  } catch (const std::exception& error) {
    fault(name + ": " + error.what());
  }
  if (!thorough_ || value.empty()) return;
  const Assets& assets = Assets::Current();
  if (name == "sprite" && assets.sprite && !assets.sprite(value))
    fault("there is no picture '" + value + "'");
  if (name == "textId" && assets.text) {
    // An id that comes back unchanged counts as missing, just like an empty text.
    const std::string text = assets.text(value);
    if (text.empty() || text == value) fault("there is no text '" + value + "'");
  }
}

// Along an axis without a size: a layout is as large as what it holds, a text follows its words, a
// picture has its own size, and anything else fills its parent.
void Reader::SizeToContent(SceneObject& object, Placement& place, Attributes& layout) {
  // From here on, true means that the axis still needs a size; the steps below clear what they
  // settle.
  bool width = place.IsWidthOpen(), height = place.IsHeightOpen();
  const std::string* direction = layout.Find("direction");
  if (layout.Find("fitWidth") || layout.Find("fitHeight")) {
    width = width && !layout.Find("fitWidth");
    height = height && !layout.Find("fitHeight");
  } else if ((direction || object.Get<Text>()) && !object.GetLayout()) {
    // A grid without a number of columns has as many as its width holds.
    const bool wraps = direction && (*direction == "grid" || *direction == "Grid") &&
                       !layout.Find("columns") && !layout.Find("rows");
    if (width && !wraps) layout.Set("fitWidth", "true");
    if (height) layout.Set("fitHeight", "true");
    // A wrapping grid keeps its width open for Fill to stretch, while its height follows from the
    // rows through fitHeight.
    width = width && wraps;
    height = false;
  }
  // Fill leaves an axis that is pinned to one edge open, and a graphic skips Fill altogether. What
  // is still open after this is left to UseContentSize.
  if (!object.GetGraphic()) place.Fill(width, height);
  width = width && place.IsWidthOpen();
  height = height && place.IsHeightOpen();
  if (width || height) pattern_->UseContentSize(object, width, height);
}

}  // namespace engine
