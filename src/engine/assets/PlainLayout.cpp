#include "engine/assets/PlainLayout.h"

#include <algorithm>
#include <cctype>

#include "base/Utf.h"
#include "engine/assets/Template.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"

namespace tansy {

/// Hands its taps on to another button: a cross in the corner does what a tap beside
/// the panel does.
class TapRelay final : public Component {
 public:
  void OnTap(PointerEvent&) override {
    if (target_) target_->Clicked.Raise();
  }
  MEMBERS(TapRelay, target_)

 private:
  Ref<Button> target_;
};
COMPONENT(TapRelay)

namespace {

constexpr float Gap = 20, TallestCard = 1700;
/// How many objects a list of references gets. They stand at half size.
constexpr int ListLength = 8;

/// "btn_BuyCoins", "t_buyCoins" and "buyCoinsBtn" as "Buy coins".
std::string Readable(std::string_view name) {
  while (name.starts_with('_')) name.remove_prefix(1);
  // What stands before an underscore says what kind of thing it is.
  if (const size_t mark = name.find('_'); mark < name.size() - 1 && (mark <= 6 || name.starts_with("UI")))
    name.remove_prefix(mark + 1);
  for (const std::string_view kind : {"Btn", "Button"})
    if (name.ends_with(kind) && name.size() > kind.size()) name.remove_suffix(kind.size());
  std::string words;
  char before = '_';
  for (const char c : name) {
    const bool isUpper = std::isupper(static_cast<unsigned char>(c)),
               wasUpper = std::isupper(static_cast<unsigned char>(before));
    const bool begins = before == '_' || (isUpper && !wasUpper);
    before = c;
    if (c == '_') continue;
    if (begins && !words.empty()) words += ' ';
    words += words.empty() ? ToUpper({&c, 1}) : begins ? ToLower({&c, 1}) : std::string(1, c);
  }
  return words;
}

bool IsPanel(const ComponentType& type) {
  return std::any_of(type.members().begin(), type.members().end(),
                     [](const Member& one) { return one.name == "_mainGroup"; });
}

Vec2 SizeOf(const Ref<SceneObject>& object) {
  return object && object->GetRect() ? object->GetRect()->Size() : Vec2(0, 0);
}

/// Puts widgets of one kind side by side, as many in a row as fit, each row in the middle.
class Rows {
 public:
  explicit Rows(float width) : width_(width) {}

  void Add(const std::string& kind, const std::string& name, Json widget, Vec2 size) {
    if (!row_.empty() && (kind != kind_ || used_ + size.x > width_)) EndRow();
    kind_ = kind;
    row_.push_back({name, std::move(widget), size});
    used_ += size.x + Gap;
  }
  /// The objects, placed from the upper left on, and the height that they take.
  Json Finish(float& height) {
    EndRow();
    height = std::max(height_ - Gap, 0.0f);
    return std::move(objects_);
  }

 private:
  struct Widget {
    std::string name;
    Json json;
    Vec2 size;
  };

  void EndRow() {
    float x = (width_ - used_ + Gap) / 2, tallest = 0;
    for (const Widget& widget : row_) tallest = std::max(tallest, widget.size.y);
    for (Widget& widget : row_) {
      widget.json.Set("at", "top left");
      widget.json.Set("pos", Json::List{x, -height_ - (tallest - widget.size.y) / 2});
      objects_.Set(widget.name, std::move(widget.json));
      x += widget.size.x + Gap;
    }
    if (tallest > 0) height_ += tallest + Gap;
    used_ = 0;
    row_.clear();
  }

  float width_;
  std::string kind_;
  float used_ = 0;
  float height_ = 0;
  std::vector<Widget> row_;
  Json objects_ = Json::Object();
};

/// The description of an object below, entered when it is not there yet.
Json& Below(Json& object, std::string_view path) {
  Json* at = &object;
  for (const std::string& name : Split(path, "/"))
    for (const std::string& step : {std::string("children"), name}) {
      Json* const present = at->Find(step);
      at = present ? present : &at->Set(step, Json::Object());
    }
  return *at;
}

/// A field that refers to something.
struct Field {
  std::string name;
  Template::Target target;
};

/// Fields of one type together, in order of their first; buttons last, since they are
/// what a player turns to after looking.
std::vector<Field> FieldsOf(const ComponentType& type) {
  std::vector<Field> fields;
  std::vector<std::string> kinds;
  for (const Member& member : type.members()) {
    const std::optional<Template::Target> target = Template::TargetOf(member);
    if (!target || member.name == "_mainGroup" || member.name == "_maskGroup") continue;
    fields.push_back({member.name, *target});
    if (target->type != "Button") kinds.push_back(target->type);
  }
  const auto rank = [&kinds](const Field& field) {
    return std::find(kinds.begin(), kinds.end(), field.target.type);
  };
  std::stable_sort(fields.begin(), fields.end(),
                   [&rank](const Field& a, const Field& b) { return rank(a) < rank(b); });
  return fields;
}

class Layouter {
 public:
  /// A component with all that its fields refer to.
  Json Describe(const ComponentType& type, Vec2& size) {
    const bool isPanel = IsPanel(type);
    Json object = Json::Object{{type.fullName, {}}};
    if (!isPanel && FieldsOf(type).empty()) return object;
    around_.push_back(&type);
    const Ref<SceneObject> look = UseLook(object, isPanel ? "PlainPanel" : "PlainCell");
    if (isPanel) {
      // Panels rely on these, whatever the template looks like.
      for (const char* group : {"MaskGroup", "MainGroup"}) Below(object, group).Set("CanvasGroup", {});
      Below(object, "MaskGroup/Mask").Set("Button", {});
      const Ref<Node> card = look ? look->GetNode().FindChild("MainGroup/Card") : Ref<Node>();
      FillCard(Below(object, "MainGroup/Card"), card, type, size);
    } else {
      FillCard(object, look ? Ref<Node>(look->GetNode()) : Ref<Node>(), type, size);
    }
    around_.pop_back();
    return object;
  }

 private:
  static Ref<SceneObject> UseLook(Json& object, const std::string& name) {
    const Ref<SceneObject> look = Template::FindFile(name);
    if (look) object.Set("template", name);
    return look;
  }

  /// `look` is the card in the template: what surrounds its rows stays as wide as it is there.
  void FillCard(Json& card, Ref<Node> look, const ComponentType& type, Vec2& size) {
    const Ref<Node> area = look ? look->FindChild("Rows") : Ref<Node>();
    const Vec2 room = area ? SizeOf(area->Object()) : Vec2(800, 0);
    Rows rows(room.x);
    std::string close;
    for (const Field& field : FieldsOf(type)) {
      if (IsPanel(type) && close.empty() && field.target.type == "Button" &&
          ToLower(field.name).find("close") != std::string::npos) {
        close = field.name;
        continue;
      }
      Vec2 place(0, 0);
      Json widget = field.target.isList ? DescribeList(field, room.x, place)
                                        : DescribeOne(field.target.type, Readable(field.name), place);
      if (!widget.IsNull()) rows.Add(field.target.type, field.name, std::move(widget), place);
    }
    float height = 0;
    Json objects = rows.Finish(height);
    size = (look ? SizeOf(look->Object()) : room) - Vec2(0, room.y - height);
    card.Set("size", Json::List{size.x, size.y});
    if (size.y > TallestCard) card.Set("scale", TallestCard / size.y);
    Below(card, "Rows").Set("children", std::move(objects));
    if (look && look->FindChild("Title")) Below(card, "Title").Set("Text", Readable(type.name));
    if (!IsPanel(type)) return;
    Json& cross = Below(card, close.empty() ? "Close" : close);
    UseLook(cross, "PlainClose");
    cross.Set("Button", {});
    if (close.empty()) cross.Set("TapRelay", "Mask");
  }

  Json DescribeOne(const std::string& typeName, const std::string& label, Vec2& size) {
    const ComponentType* const type = ComponentType::Find(typeName);
    // What refers back to what holds it, or to another panel, is set by code.
    if (std::find(around_.begin(), around_.end(), type) != around_.end()) return {};
    if (type && type->members && IsPanel(*type)) return {};
    Json object = Json::Object();
    const std::string shortName(ShortTypeName(typeName));
    for (const std::string& name : {"Plain" + shortName, shortName}) {
      const Ref<SceneObject> look = UseLook(object, name);
      if (!look) continue;
      size = SizeOf(look);
      if (look->Get<Text>())
        object.Set("Text", label);
      else if (look->GetNode().FindChild("Label"))
        Below(object, "Label").Set("Text", label);
      return object;
    }
    return type && type->make && type->members ? Describe(*type, size) : Json();
  }

  Json DescribeList(const Field& field, float width, Vec2& size) {
    Rows rows(width);
    for (int i = 1; i <= ListLength; ++i) {
      Vec2 whole(0, 0);
      Json object = DescribeOne(field.target.type, Readable(field.name) + " " + std::to_string(i), whole);
      if (object.IsNull()) return object;
      object.Set("scale", 0.5);
      rows.Add("", field.name + "_" + std::to_string(i), std::move(object), whole * 0.5f);
    }
    size.x = width;
    Json objects = rows.Finish(size.y);
    return Json::Object{{"size", Json::List{size.x, size.y}}, {"children", std::move(objects)}};
  }

  /// Those that are being described: a cell of a panel may refer to the panel.
  std::vector<const ComponentType*> around_;
};

}  // namespace

Ref<SceneObject> PlainLayout::Build(const ComponentType& type) {
  Vec2 size(0, 0);
  return Template::Build(std::string(type.name), Layouter().Describe(type, size),
                         "the fields of " + type.fullName);
}

}  // namespace tansy
