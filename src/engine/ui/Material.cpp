/*
 * Makes the built-in materials on demand and decides when drawables share one. Material::Find
 * builds a material from a table on the first request and keeps it in Made, so later requests get
 * the same object. Materials read from JSON also come from Find, and a MaterialSlot holds that
 * shared object until Own replaces it with a copy for this slot alone.
 */
#include "engine/ui/Material.h"

#include <algorithm>

#include "base/RunState.h"

namespace tansy {

namespace {

struct ColorValue {
  const char* name;
  Color color;
};
struct FloatValue {
  const char* name;
  float number;
};
struct Recipe {
  const char* path;
  std::vector<ColorValue> colors;
  std::vector<FloatValue> floats;
};

const Recipe Recipes[] = {
    {"Sprites/Default", {{"_Color", Color::White}}, {}},
    {"Materials/Iris", {{"_Color", Color::White}}, {}},
    {"Materials/Light", {{"_Color", Color::White}}, {{"_Additive", 1}}},
    {"Materials/Grey", {{"_Color", Color::White}}, {{"_Saturation", 0}}},
    {"Materials/UISpriteHSVColor",
     {{"_Color", Color::White}},
     {{"_Hue", 0}, {"_Saturation", 1}, {"_Value", 1}}},
    {"Materials/WhiteOutline", {{"_OutlineColor", Color::White}}, {{"_OutlineWidth", 6}}},
    {"__UI__/__StencilWrite__", {}, {{"_Stencil", 1}}},
    {"__UI__/__StencilTest__", {}, {{"_Stencil", 2}}},
};

RunState<std::map<std::string, std::shared_ptr<Material>, std::less<>>> Made;

/// Returns a texture with a round spot that has a soft edge.
std::shared_ptr<const Texture> Spot() {
  constexpr int Size = 256;
  auto spot = std::make_shared<Texture>(Size, Size);
  for (int y = 0; y < Size; ++y)
    for (int x = 0; x < Size; ++x) {
      // Measures from the pixel's centre, so alpha falls from 255 to 0 over about one pixel. At x
      // = 0, y = 127 the distance is about 127.5, which gives 0.499 * 255, cut to 127.
      const float distance = glm::length(Vec2(x, y) + 0.5f - Size / 2.0f);
      spot->Row(y)[x] = {255, 255, 255,
                         static_cast<uint8_t>(std::clamp(Size / 2.0f - distance, 0.0f, 1.0f) * 255)};
    }
  return spot;
}

}  // namespace

std::shared_ptr<Material> Material::Find(std::string_view path) {
  const auto made = Made->find(path);
  if (made != Made->end()) return made->second;
  for (const Recipe& recipe : Recipes) {
    if (recipe.path != path) continue;
    auto material = std::make_shared<Material>(recipe.path);
    for (const ColorValue& value : recipe.colors) material->SetColor(value.name, value.color);
    for (const FloatValue& value : recipe.floats) material->SetFloat(value.name, value.number);
    // The spot is opaque in the middle, so this material leaves a round hole there.
    if (path == "Materials/Iris") material->SetTexture("_MaskTex", Spot());
    return Made->emplace(path, std::move(material)).first->second;
  }
  return nullptr;
}

const Material::Value& Material::Get(std::string_view name) const {
  static const Value missing;
  const auto found = values_.find(name);
  return found == values_.end() ? missing : found->second;
}

Material::Value& Material::FindOrAdd(std::string_view name) {
  const auto found = values_.find(name);
  // Only a new name is turned into a std::string; the lookup compares the string_view directly.
  return found == values_.end() ? values_[std::string(name)] : found->second;
}

Tone Material::GetTone() const {
  // A missing value has to count as 1, which changes nothing. GetFloat alone would return 0.
  const auto share = [this](std::string_view name) { return HasValue(name) ? GetFloat(name) : 1; };
  return {share("_Saturation"), share("_Value")};
}

MaterialSlot& MaterialSlot::operator=(const MaterialSlot& other) {
  // Where own_ is true, Own has made a material, so the pointer is not null here.
  material_ = other.own_ ? std::make_shared<Material>(*other.material_) : other.material_;
  own_ = other.own_;
  return *this;
}

void MaterialSlot::Set(std::shared_ptr<Material> material) {
  material_ = std::move(material);
  // The new material may be shared, so the next Own has to copy it again.
  own_ = false;
}

Material& MaterialSlot::Own() {
  if (!own_) material_ = std::make_shared<Material>(material_ ? *material_ : *Material::SpriteDefault());
  own_ = true;
  return *material_;
}

void ValueTraits<std::shared_ptr<Material>>::Read(std::shared_ptr<Material>& material, const Json& json,
                                                  ReadContext&) {
  material = json.IsNull() ? nullptr : Material::Find(json.ToText());
  if (!material && !json.IsNull()) throw JsonError("\"" + json.ToText() + "\" is no material");
}

void ValueTraits<MaterialSlot>::Read(MaterialSlot& slot, const Json& json, ReadContext& context) {
  // Reads into a local first, so an unknown path, which throws, leaves the slot unchanged.
  std::shared_ptr<Material> material;
  ValueTraits<std::shared_ptr<Material>>::Read(material, json, context);
  slot.Set(std::move(material));
}

}  // namespace tansy
