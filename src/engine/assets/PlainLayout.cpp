#include "engine/assets/PlainLayout.h"

#include <algorithm>
#include <array>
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

/// How many objects a list of references gets.
constexpr int ListLength = 8;
/// So many buttons stand below what scrolls; more of them scroll too.
constexpr int MostFixedButtons = 4;

/// The words of a name: "btn_BuyCoins", "t_buyCoins" and "buyCoinsBtn" as "Buy coins".
std::string Readable(std::string_view name) {
  while (name.starts_with('_')) name.remove_prefix(1);
  // What stands before an underscore says what kind of thing it is.
  if (const size_t mark = name.find('_'); mark < name.size() - 1 && (mark <= 6 || name.starts_with("UI")))
    name.remove_prefix(mark + 1);
  for (const std::string_view kind : {"btn", "text", "txt", "lbl", "img", "slider", "toggle"})
    if (name.starts_with(kind) && name.size() > kind.size() &&
        std::isupper(static_cast<unsigned char>(name[kind.size()])))
      name.remove_prefix(kind.size());
  for (const std::string_view kind : {"Btn", "Button", "Root"})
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

/// What a word in a name tells of the look.
struct Hint {
  std::string_view word;
  std::string_view look;
};
constexpr Hint Buttons[] = {
    {"no", "button.no"},      {"not", "button.no"},        {"cancel", "button.no"},
    {"close", "button.no"},   {"later", "button.no"},      {"skip", "button.no"},
    {"back", "button.no"},    {"keep", "button.no"},       {"exit", "button.no"},
    {"help", "button.no"},    {"buy", "button.buy"},       {"pay", "button.buy"},
    {"shop", "button.buy"},   {"unlock", "button.buy"},    {"info", "button.lead"},
    {"watch", "button.lead"}, {"delete", "button.danger"}, {"remove", "button.danger"},
    {"ok", "button"},         {"yes", "button"},           {"sure", "button"},
    {"claim", "button"},      {"collect", "button"},       {"confirm", "button"},
};
/// Marks that code switches on and off.
constexpr Hint Marks[] = {
    {"lock", "🔒"}, {"locked", "🔒"}, {"claimed", "✅"}, {"finish", "✅"}, {"finished", "✅"},
    {"done", "✅"}, {"red", "🔴"},    {"light", "✨"},   {"arrow", "👇"},  {"hand", "👆"},
};
/// Pictures that stand in until code sets the right ones.
constexpr Hint Pictures[] = {
    {"coin", "🪙"},
    {"coins", "🪙"},
    {"gem", "💎"},
    {"gems", "💎"},
    {"diamond", "💎"},
    {"energy", "⚡"},
    {"star", "⭐"},
    {"exp", "⭐"},
    {"reward", "🎁"},
    {"gift", "🎁"},
    {"time", "⏰"},
    {"clock", "⏰"},
    {"head", "👩‍🌾"},
    {"avatar", "👩‍🌾"},
    {"user", "👩‍🌾"},
};

/// The look for the first word that has one; empty without any.
template <size_t Count>
std::string LookFor(const std::string& words, const Hint (&hints)[Count]) {
  for (const std::string& word : Split(ToLower(words), " "))
    for (const Hint& hint : hints)
      if (hint.word == word) return std::string(hint.look);
  return "";
}

bool IsPanel(const ComponentType& type) {
  return std::any_of(type.members().begin(), type.members().end(),
                     [](const Member& one) { return one.name == "_mainGroup"; });
}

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
  std::string type;
  bool isList = false;
  /// What a player may read.
  std::string words;

  bool Is(std::string_view kind) const { return type == kind && !isList; }
  bool Says(std::string_view word) const {
    const std::vector<std::string> all = Split(ToLower(words), " ");
    return std::find(all.begin(), all.end(), word) != all.end();
  }
};

/// In the order of their declaration, which mostly is that on the screen.
std::vector<Field> FieldsOf(const ComponentType& type) {
  std::vector<Field> fields;
  for (const Member& member : type.members())
    if (const auto target = Template::TargetOf(member);
        target && member.name != "_mainGroup" && member.name != "_maskGroup")
      fields.push_back({member.name, target->type, target->isList, Readable(member.name)});
  return fields;
}

/// Describes one component with all that its fields refer to.
class Layouter {
 public:
  Layouter(std::vector<const ComponentType*>& around, const ComponentType& type)
      : around_(around), type_(type), fields_(FieldsOf(type)) {}

  Json Describe() {
    if (IsPanel(type_)) {
      UseLook("PlainPanel");
      // Panels rely on these, whatever the template looks like.
      for (const char* group : {"MaskGroup", "MainGroup"}) Below(object_, group).Set("CanvasGroup", {});
      Below(object_, "MaskGroup/Mask").Set("Button", {});
      TakeCross();
    } else if (fields_.empty()) {
      UseLook("PlainSceneObject");
    } else {
      // Pictures and numbers make a tile; what can be used, or shows progress, takes a row.
      UseLook(std::any_of(fields_.begin(), fields_.end(), [](const Field& field) { return IsWide(field); })
                  ? "PlainCell"
                  : "PlainTile");
    }
    hasMainButton_ = HasButton("button");
    around_.push_back(&type_);
    TakeTitle();
    TakeLabels();
    const bool areFixed = std::count_if(fields_.begin(), fields_.end(), [](const Field& field) {
                            return field.Is("Button");
                          }) <= MostFixedButtons;
    for (const Field& field : fields_) Add(field, areFixed);
    around_.pop_back();
    for (const char* zone : {"Pictures", "Rows", "Buttons"})
      if (const std::string path = PathOf(zone); !path.empty() && !Below(object_, path).Find("children"))
        Below(object_, path).Set("active", false);
    object_.Set(type_.fullName, std::move(references_));
    return std::move(object_);
  }

 private:
  static bool IsWide(const Field& field) {
    constexpr std::string_view kinds[] = {"Button", "Toggle", "Slider", "TextInput", "ScrollView"};
    return field.isList || std::find(std::begin(kinds), std::end(kinds), field.type) != std::end(kinds);
  }

  bool HasButton(std::string_view look) const {
    return std::any_of(fields_.begin(), fields_.end(), [look](const Field& field) {
      return field.Is("Button") && LookFor(field.words, Buttons) == look;
    });
  }

  void UseLook(const std::string& name) {
    look_ = Template::FindFile(name);
    if (look_) object_.Set("template", look_->Name());
  }
  /// Where the look has an object of this name; empty when it has none.
  std::string PathOf(std::string_view name) const {
    std::string path;
    if (look_)
      VisitBranch(*look_, Search::All, [&](const SceneObject& object) {
        if (path.empty() && &object != look_.Get() && object.Name() == name)
          path = object.Path().substr(look_->Name().size() + 1);
        return path.empty();
      });
    return path;
  }
  /// Takes the first such field out of those that are still to be laid out.
  template <class Test>
  std::optional<Field> Take(const Test& test) {
    const auto found = std::find_if(fields_.begin(), fields_.end(), test);
    if (found == fields_.end()) return {};
    Field field = std::move(*found);
    fields_.erase(found);
    return field;
  }

  /// The cross in the corner belongs to the button that closes. Without one it does what a
  /// tap beside the panel does, unless a "no" is the way out.
  void TakeCross() {
    const std::string path = PathOf("btn_Close");
    if (path.empty()) return;
    if (const std::optional<Field> close =
            Take([](const Field& field) { return field.Is("Button") && field.Says("close"); }))
      references_.Set(close->name, path);
    else if (HasButton("button.no"))
      Below(object_, path).Set("active", false);
    else
      Below(object_, path).Set("TapRelay", "Mask");
  }

  /// The name of the panel or, where code sets one, its own text.
  void TakeTitle() {
    const std::string path = PathOf("Title");
    if (path.empty()) return;
    const std::optional<Field> title =
        Take([](const Field& field) { return field.Is("Text") && field.Says("title"); });
    if (title) references_.Set(title->name, path);
    Below(object_, path).Set("Text", Readable(type_.name));
  }

  /// A text that is named like a bar or a button is what stands on it, and one that is
  /// only called "button" belongs to the first.
  void TakeLabels() {
    for (const Field& owner : std::vector(fields_)) {
      if (!owner.Is("Button") && !owner.Is("Slider") && !owner.Is("Toggle")) continue;
      const std::optional<Field> label = Take([&owner](const Field& field) {
        return field.Is("Text") && (EqualsIgnoringCase(field.words, owner.words) ||
                                    (owner.Is("Button") && (field.Says("btn") || field.Says("button"))));
      });
      if (label) references_.Set(label->name, owner.name + "/Label");
    }
  }

  void Add(const Field& field, bool areButtonsFixed) {
    if (field.Is("CanvasGroup")) {
      // Fades the whole of what it stands on.
      object_.Set("CanvasGroup", {});
      references_.Set(field.name, ".");
      return;
    }
    Json widget = field.isList ? DescribeList(field) : DescribeWidget(field);
    if (widget.IsNull()) return;
    std::string zone;
    if (field.Is("Button") && areButtonsFixed)
      zone = PathOf("Buttons");
    else if (!IsWide(field) && field.type != "Text")
      zone = PathOf("Pictures");
    if (zone.empty()) zone = PathOf("Rows");
    // Each has a place of its own: panels move widgets from where they rest, and hide
    // what they stand on.
    Json& place = Below(object_, (zone.empty() ? "" : zone + "/") + "Place of " + field.name);
    if (Template::FindFile("PlainPlace")) place.Set("template", "PlainPlace");
    Below(place, field.name) = std::move(widget);
  }

  /// None for what code sets: references back to what holds it, and to other panels.
  Json DescribeWidget(const Field& field) {
    const ComponentType* const type = ComponentType::Find(field.type);
    if (std::find(around_.begin(), around_.end(), type) != around_.end()) return {};
    if (type && type->members && IsPanel(*type)) return {};
    const std::string name(ShortTypeName(field.type));
    const bool isHolder = name == "SceneObject" || name == "Node" || name == "Rect";
    if (const std::string mark = isHolder ? LookFor(field.words, Marks) : ""; !mark.empty())
      return Json::Object{{"template", "PlainMark"}, {"Image", mark}};

    // What stands in a cell may look different there.
    const std::string around = look_ ? look_->Name() : "Plain";
    for (const std::string& key : {around + name, "Plain" + name, name}) {
      const Ref<SceneObject> look = Template::FindFile(key);
      if (!look) continue;
      Json object = Json::Object{{"template", key}};
      if (look->Get<Text>()) object.Set("Text", field.words);
      if (name == "Button" || name == "Toggle") Below(object, "Label").Set("Text", field.words);
      if (name == "Button") ColourButton(object, field);
      if (name == "Image")
        if (const std::string picture = LookFor(field.words, Pictures); !picture.empty())
          object.Set("Image", picture);
      return object;
    }
    return type && type->make && type->members ? Layouter(around_, *type).Describe() : Json();
  }

  /// Green is what to do next: where no name says it, the first of the others.
  void ColourButton(Json& button, const Field& field) {
    std::string look = LookFor(field.words, Buttons);
    if (look.empty()) look = std::exchange(hasMainButton_, true) ? "button.lead" : "button";
    button.Set("Image", Json::Object{{"style", look}});
    if (look == "button.no")
      Below(button, "Label").Set("Text", Json::Object{{"text", field.words}, {"style", "text.button.dark"}});
  }

  Json DescribeList(const Field& field) {
    Json objects = Json::Object();
    for (int i = 1; i <= ListLength; ++i) {
      const std::string number = std::to_string(i);
      Json object = DescribeWidget({field.name, field.type, false, field.words + " " + number});
      if (object.IsNull()) return object;
      objects.Set(field.name + "_" + number, std::move(object));
    }
    return Json::Object{{"template", "PlainSceneObject"}, {"children", std::move(objects)}};
  }

  /// Those that are being described: a cell of a panel may refer to the panel.
  std::vector<const ComponentType*>& around_;
  const ComponentType& type_;
  std::vector<Field> fields_;
  Ref<SceneObject> look_;
  Json object_ = Json::Object();
  Json references_ = Json::Object();
  bool hasMainButton_ = false;
};

}  // namespace

Ref<SceneObject> PlainLayout::Build(const ComponentType& type) {
  std::vector<const ComponentType*> around;
  return Template::Build(std::string(type.name), Layouter(around, type).Describe(),
                         "the fields of " + type.fullName);
}

}  // namespace tansy
