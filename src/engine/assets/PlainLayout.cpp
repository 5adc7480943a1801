#include "engine/assets/PlainLayout.h"

#include <algorithm>
#include <array>
#include <cctype>

#include "base/Utf.h"
#include "engine/assets/Template.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"

namespace tansy {

/// Makes a button do the same as another button: a tap on it raises `Clicked` of the other one. Used for the
/// cross in a panel's corner, which mostly does the same as a tap outside the panel.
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

/// Number of objects that are created for a field that is a list of references.
constexpr int ListLength = 8;
/// The most buttons of a panel that stay fixed below its scrolling rows. If a panel has more, all of them
/// scroll with the rows.
constexpr int MostFixedButtons = 4;

/// Turns the name of a type or field into words: "btn_BuyCoins", "t_buyCoins" and
/// "buyCoinsBtn" become "Buy coins".
std::string Readable(std::string_view name) {
  while (name.starts_with('_')) name.remove_prefix(1);
  // Drops a short prefix before an underscore, such as "btn_": it only tells the kind of widget.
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

/// A word in a field's name, and what an object with such a name looks like: a style, or an emoji.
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
/// Emoji for objects that the game only shows and hides, such as the lock of a locked reward.
constexpr Hint Marks[] = {
    {"lock", "🔒"}, {"locked", "🔒"}, {"claimed", "✅"}, {"finish", "✅"}, {"finished", "✅"},
    {"done", "✅"}, {"red", "🔴"},    {"light", "✨"},   {"arrow", "👇"},  {"hand", "👆"},
};
/// Placeholder pictures, shown until code sets the real ones.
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

/// Goes through the words in order, and returns the style or emoji of the first one that is in `hints`.
/// Empty if none of them is.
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

/// Returns the part of the description `object` that describes the descendant at `path`, such as
/// "MainGroup/Title". If the path leads to objects that are not described yet, adds empty descriptions for
/// them.
Json& Below(Json& object, std::string_view path) {
  Json* at = &object;
  for (const std::string& name : Split(path, "/"))
    for (const std::string& step : {std::string("children"), name}) {
      Json* const present = at->Find(step);
      at = present ? present : &at->Set(step, Json::Object());
    }
  return *at;
}

/// A reference field of a component. It refers to an object, to another component, or to a list of these.
struct Field {
  std::string name;
  std::string type;
  bool isList = false;
  /// The name as words that a player can read.
  std::string words;

  bool Is(std::string_view kind) const { return type == kind && !isList; }
  bool Says(std::string_view word) const {
    const std::vector<std::string> all = Split(ToLower(words), " ");
    return std::find(all.begin(), all.end(), word) != all.end();
  }
};

/// Returns the fields that refer to an object or component, in the order of their declaration. This is mostly
/// their order on the screen, too.
std::vector<Field> FieldsOf(const ComponentType& type) {
  std::vector<Field> fields;
  for (const Member& member : type.members())
    if (const auto target = Template::TargetOf(member);
        target && member.name != "_mainGroup" && member.name != "_maskGroup")
      fields.push_back({member.name, target->type, target->isList, Readable(member.name)});
  return fields;
}

/// Writes the template for a component that has none. It describes an object with this component, and with a
/// child for each field that refers to an object or component.
class Layouter {
 public:
  Layouter(std::vector<const ComponentType*>& around, const ComponentType& type)
      : around_(around), type_(type), fields_(FieldsOf(type)) {}

  Json Describe() {
    if (IsPanel(type_)) {
      UseLook("PlainPanel");
      // Every panel needs these objects, even if the template "PlainPanel" lacks them.
      for (const char* group : {"MaskGroup", "MainGroup"}) Below(object_, group).Set("CanvasGroup", {});
      Below(object_, "MaskGroup/Mask").Set("Button", {});
      TakeCross();
    } else if (fields_.empty()) {
      UseLook("PlainSceneObject");
    } else {
      // Buttons, toggles, sliders, text inputs and lists need the width of a row, so a component with any of
      // them uses the template "PlainCell". Pictures and texts fit the smaller "PlainTile".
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
  /// Returns the path of the first object called `name` in the template `look_`; empty if there is none.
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
  /// Returns the first field that passes the test, and removes it from `fields_`, so that no object is
  /// created for it.
  template <class Test>
  std::optional<Field> Take(const Test& test) {
    const auto found = std::find_if(fields_.begin(), fields_.end(), test);
    if (found == fields_.end()) return {};
    Field field = std::move(*found);
    fields_.erase(found);
    return field;
  }

  /// Decides what the cross in the panel's corner does. If the panel has a field for a close button, the
  /// field refers to the cross. If it has no such field, but a button for refusing, such as "Cancel", the
  /// cross is hidden. In all other panels, the cross does the same as a tap outside the panel.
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

  /// Shows the panel's name as its title. If the panel has a field of type Text for the title, such as
  /// "t_Title", the field refers to the shown title, so that code can change it.
  void TakeTitle() {
    const std::string path = PathOf("Title");
    if (path.empty()) return;
    const std::optional<Field> title =
        Take([](const Field& field) { return field.Is("Text") && field.Says("title"); });
    if (title) references_.Set(title->name, path);
    Below(object_, path).Set("Text", Readable(type_.name));
  }

  /// Makes fields of type Text refer to the labels of buttons, sliders and toggles. The field "t_Buy" gets
  /// the label of the button "btn_Buy", which has the same name apart from the prefix. A field such as
  /// "buttonText" gets the first button label that no other field has.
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
      // A CanvasGroup among the fields is there to fade the whole object, so it gets no object of its own.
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
    // Each widget gets a parent of its own. Panels may hide this parent, which must not hide other widgets,
    // too. And if the layout of the rows changes, it moves only the parents, so animations of the widgets
    // continue undisturbed.
    Json& place = Below(object_, (zone.empty() ? "" : zone + "/") + "Place of " + field.name);
    if (Template::FindFile("PlainPlace")) place.Set("template", "PlainPlace");
    Below(place, field.name) = std::move(widget);
  }

  /// Describes the object for a field. Returns null for references that code sets: those from a cell back to
  /// the component that contains it, and those to other panels.
  Json DescribeWidget(const Field& field) {
    const ComponentType* const type = ComponentType::Find(field.type);
    if (std::find(around_.begin(), around_.end(), type) != around_.end()) return {};
    if (type && type->members && IsPanel(*type)) return {};
    const std::string name(ShortTypeName(field.type));
    const bool isHolder = name == "SceneObject" || name == "Node" || name == "Rect";
    if (const std::string mark = isHolder ? LookFor(field.words, Marks) : ""; !mark.empty())
      return Json::Object{{"template", "PlainMark"}, {"Image", mark}};

    // A widget may have a special template for cells or tiles. In a cell, a text uses "PlainCellText" if this
    // template exists, otherwise "PlainText".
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

  /// Chooses the button's style by the words in its name. If no word has a style, the button becomes the main
  /// button, with the green style "button". If there is a main button already, it gets "button.lead" instead.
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

  /// The component types that are being described, outermost first. Fields that refer to one of them get no
  /// object. Otherwise, the description would never end if a cell refers back to its panel.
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
