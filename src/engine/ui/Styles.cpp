#include "engine/ui/Styles.h"

#include <memory>

#include "base/Log.h"
#include "base/Numbers.h"
#include "base/RunState.h"
#include "engine/assets/ContentJson.h"
#include "engine/core/SceneObject.h"

namespace tansy {

namespace {

class StyleSheet {
 public:
  StyleSheet() : source_(ReadContent("styles.json")) {}

  /// Returns the style with this name; null if there is none. If the style names another one in its field
  /// `like`, the result also contains the fields of that other style.
  const Json* Find(std::string_view name) {
    const auto made = made_.find(name);
    if (made != made_.end()) return &made->second;
    const Json* const source = source_["styles"].Find(name);
    if (!source) return nullptr;
    // Add the entry before filling it, so that a style whose `like`
    // leads back to itself does not recurse forever.
    Json& style = made_[std::string(name)] = Json::Object();
    if (const Json* like = source->Find("like")) {
      if (const Json* base = Find(like->ToText()))
        style = *base;
      else
        Log::Warning("[Styles] " + std::string(name) + " is like " + like->Quoted() + ", which there is not");
    }
    Merge(style, *source);
    style.Remove("like");
    return &style;
  }

  std::optional<Color> FindColor(std::string_view reference) const {
    const size_t blank = std::min(reference.find(' '), reference.size());
    const Json* const found = source_["palette"].Find(reference.substr(0, blank));
    // Ignore a colour of the palette that refers to another one ("$..."), since such references could form a
    // loop.
    if (!found || found->ToText().starts_with('$')) return std::nullopt;
    Color color = ReadRecord<Color>(*found);
    float percent = 100;
    if (blank < reference.size() && !TryParseFloat(reference.substr(blank), percent)) return std::nullopt;
    color.a *= percent / 100;
    return color;
  }

  /// Returns a component of this type whose fields have their default values. Used to reset the fields that a
  /// previous style has set.
  Component& Plain(const ComponentType& type) {
    std::unique_ptr<Component>& plain = plain_[&type];
    if (!plain) plain.reset(type.make());
    return *plain;
  }

 private:
  static void Merge(Json& style, const Json& source) {
    for (const JsonMember& member : source.Members()) {
      Json* const present = style.Find(member.name);
      if (present && present->IsObject() && member.value.IsObject())
        Merge(*present, member.value);
      else
        style.Set(member.name, member.value);
    }
  }

  Json source_;
  /// Cache for `Find`: the styles that it has already returned, by name.
  std::map<std::string, Json, std::less<>> made_;
  std::map<const ComponentType*, std::unique_ptr<Component>> plain_;
};

RunState<StyleSheet> Sheet;

}  // namespace

bool Styles::Replace(std::string_view before, std::string_view name, Component& component) {
  const Json* const style = name.empty() ? nullptr : Sheet->Find(name);
  if (!style && !name.empty()) {
    Log::Warning("[Styles] There is no style \"" + std::string(name) + "\" for " + component.Object().Path());
    return false;
  }
  const ComponentType& type = component.Type();
  void* const record = type.record(component);
  if (const Json* const old = before.empty() ? nullptr : Sheet->Find(before)) {
    const void* const plain = type.record(Sheet->Plain(type));
    for (const Member& member : type.members())
      if (old->FindIgnoringCase(member.name)) member.type->copy(member.Of(record), member.Of(plain));
  }
  if (!style) return true;
  ReadContext context;
  context.report = [name](const std::string& field, const std::string& problem) {
    Log::Warning("[Styles] " + std::string(name) + "." + field + ": " + problem);
  };
  ReadMembers(record, type.members(), *style, context);
  return true;
}

bool Styles::Has(std::string_view name) { return Sheet->Find(name) != nullptr; }

std::optional<Color> Styles::FindColor(std::string_view name) { return Sheet->FindColor(name); }

}  // namespace tansy
