#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "base/Members.h"
#include "engine/graphics/Painter.h"

namespace tansy {

/// A set of named values that change how a drawable is drawn. These
/// values have an effect; any others are only stored:
///
///     _Color       multiplies the colour
///     _Saturation  0 makes colours grey, 1 keeps them, higher values strengthen them
///     _Value       values below 1 make colours darker, values above 1 brighter
///     _Additive    1 adds the colours to those beneath
///     _Stencil     1 marks a hole instead of drawing, 2 draws nothing inside such holes
///     _MaskTex     a texture, placed by its offset and scale: nothing is drawn where it is opaque
///     _OutlineColor, _OutlineWidth   the outline of a text
class Material {
 public:
  explicit Material(std::string name) : name_(std::move(name)) {}

  /// Returns the built-in material with this path, or null if there is none. The
  /// material is shared: to change only a single object, use Drawable::OwnMaterial.
  static std::shared_ptr<Material> Find(std::string_view path);
  /// Returns the material of drawables for which no other was set.
  static std::shared_ptr<Material> SpriteDefault() { return Find("Sprites/Default"); }

  const std::string& Name() const { return name_; }
  bool HasValue(std::string_view name) const { return values_.find(name) != values_.end(); }

  /// The getters return white, 0 or null for a name that the material has no value for.
  Color GetColor(std::string_view name = "_Color") const { return Get(name).color; }
  void SetColor(Color color) { SetColor("_Color", color); }
  void SetColor(std::string_view name, Color color) { FindOrAdd(name).color = color; }
  float GetFloat(std::string_view name) const { return Get(name).number; }
  void SetFloat(std::string_view name, float number) { FindOrAdd(name).number = number; }
  Tone GetTone() const;

  std::shared_ptr<const Texture> GetTexture(std::string_view name = "_MainTex") const {
    return Get(name).texture;
  }
  void SetTexture(std::string_view name, std::shared_ptr<const Texture> texture) {
    FindOrAdd(name).texture = std::move(texture);
  }
  /// Returns the offset of a texture. Offset and scale place the texture on the rectangle: a point of the
  /// rectangle, from 0 to 1, shows the texture at `point * scale + offset`. Outside the texture it is
  /// transparent.
  Vec2 TextureOffset(std::string_view name = "_MainTex") const { return Get(name).offset; }
  void SetTextureOffset(Vec2 offset, std::string_view name = "_MainTex") { FindOrAdd(name).offset = offset; }
  Vec2 TextureScale(std::string_view name = "_MainTex") const { return Get(name).scale; }
  void SetTextureScale(Vec2 scale, std::string_view name = "_MainTex") { FindOrAdd(name).scale = scale; }

 private:
  struct Value {
    Color color;
    float number = 0;
    std::shared_ptr<const Texture> texture;
    Vec2 offset{0, 0};
    Vec2 scale{1, 1};
  };
  const Value& Get(std::string_view name) const;
  Value& FindOrAdd(std::string_view name);

  std::string name_;
  std::map<std::string, Value, std::less<>> values_;
};

/// The material of a single drawable. Other drawables may share it until Own() makes a copy for this one.
class MaterialSlot {
 public:
  MaterialSlot() = default;
  /// Copies the slot. A shared material stays shared, but a material that belongs to a single object is
  /// copied.
  MaterialSlot(const MaterialSlot& other) { *this = other; }
  MaterialSlot& operator=(const MaterialSlot& other);

  const std::shared_ptr<Material>& Get() const { return material_; }
  void Set(std::shared_ptr<Material> material);
  Material& Own();

 private:
  std::shared_ptr<Material> material_;
  bool own_ = false;
};

/// Templates refer to materials by their path.
template <>
struct ValueTraits<std::shared_ptr<Material>> {
  static void Read(std::shared_ptr<Material>& material, const Json& json, ReadContext& context);
  static Json Write(const std::shared_ptr<Material>& material) {
    return material ? Json(material->Name()) : Json();
  }
  static bool IsEmpty(const std::shared_ptr<Material>& material) { return !material; }
};
template <>
struct ValueTraits<MaterialSlot> {
  static void Read(MaterialSlot& slot, const Json& json, ReadContext& context);
  static Json Write(const MaterialSlot& slot) {
    return ValueTraits<std::shared_ptr<Material>>::Write(slot.Get());
  }
  static bool IsEmpty(const MaterialSlot& slot) { return !slot.Get(); }
};

}  // namespace tansy
