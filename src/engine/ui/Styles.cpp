#include "engine/ui/Styles.h"

#include "base/Log.h"
#include "base/Numbers.h"
#include "base/RunState.h"
#include "engine/core/Engine.h"
#include "engine/core/SceneObject.h"
#include "engine/files/Files.h"

namespace tansy {

namespace {

class StyleSheet {
 public:
  StyleSheet() {
    const std::string path = Engine::Options().contentFolder + "/styles.json";
    const std::optional<std::string> text = Files::Read(path);
    if (!text) return;
    try {
      source_ = Json::Parse(*text);
    } catch (const JsonError& error) {
      Log::Error("[Styles] " + path + ": " + error.Message());
    }
  }

  /// The style with all that it is like, and its colours in place; null when there is none.
  const Json* Find(std::string_view name) {
    const auto made = made_.find(name);
    if (made != made_.end()) return &made->second;
    const Json* const source = source_["styles"].Find(name);
    if (!source) return nullptr;
    // Entered before it is filled, so that a style that is like itself ends.
    Json& style = made_[std::string(name)] = Json::Object();
    if (const Json* like = source->Find("like"))
      if (const Json* base = Find(like->ToText())) style = *base;
    Merge(style, *source);
    style.Remove("like");
    return &style;
  }

  /// "honey", or "honey 40" for 40 per cent of its opacity.
  Color ColorOf(std::string_view reference) const {
    const size_t blank = std::min(reference.find(' '), reference.size());
    Color color;
    ReadContext context;
    if (const Json* found = source_["palette"].Find(reference.substr(0, blank)))
      ValueTraits<Color>::Read(color, *found, context);
    else
      Log::Warning("[Styles] The palette has no colour \"" + std::string(reference) + "\"");
    float percent = 100;
    if (TryParseFloat(reference.substr(blank), percent)) color.a *= percent / 100;
    return color;
  }

 private:
  void Merge(Json& style, const Json& source) {
    for (const JsonMember& member : source.Members()) {
      Json* const present = style.Find(member.name);
      if (present && present->IsObject() && member.value.IsObject())
        Merge(*present, member.value);
      else if (member.value.IsObject())
        Merge(style.Set(member.name, Json::Object()), member.value);
      else if (member.value.IsText() && member.value.ToText().starts_with('$'))
        style.Set(member.name, ValueTraits<Color>::Write(ColorOf(member.value.ToText().substr(1))));
      else
        style.Set(member.name, member.value);
    }
  }

  Json source_;
  /// Styles whose fields are ready.
  std::map<std::string, Json, std::less<>> made_;
};

RunState<StyleSheet> Sheet;

}  // namespace

void Styles::Apply(std::string_view name, Component& component) {
  if (name.empty()) return;
  const Json* const style = Sheet->Find(name);
  if (!style) {
    Log::Warning("[Styles] There is no style \"" + std::string(name) + "\" for " + component.Object().Path());
    return;
  }
  ReadContext context;
  context.report = [name](const std::string& field, const std::string& problem) {
    Log::Warning("[Styles] " + std::string(name) + "." + field + ": " + problem);
  };
  ReadMembers(component.Type().record(component), component.Type().members(), *style, context);
}

bool Styles::Has(std::string_view name) { return Sheet->Find(name) != nullptr; }

Color Styles::Palette(std::string_view name) { return Sheet->ColorOf(name); }

}  // namespace tansy
