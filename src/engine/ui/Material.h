#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "base/Members.h"
#include "engine/graphics/Painter.h"

namespace tansy {

/// How something is drawn beyond its own picture and colour: a set of named
/// values. Drawing obeys these; any other is kept and can be read back:
///
///     _Color       multiplies the colour
///     _Saturation  from 0 for grey to 1 for the own colours, and beyond
///     _Value       makes colours darker below 1 and brighter above
///     _Additive    1 adds the light to what lies beneath
///     _Stencil     1 marks a hole instead of drawing, 2 leaves such holes uncovered
///     _MaskTex     where this picture is opaque, placed by its offset and scale,
///                  the graphic leaves its rectangle uncovered
///     _OutlineColor, _OutlineWidth   around the letters of a text
class Material {
 public:
  explicit Material(std::string name) : name_(std::move(name)) {}

  /// One that ships with the engine, by path; none for any other. Shared by all
  /// who ask: what shall change for one object only belongs to its OwnMaterial.
  static std::shared_ptr<Material> Find(std::string_view path);
  /// What sprites are drawn with unless another was set.
  static std::shared_ptr<Material> SpriteDefault() { return Find("Sprites/Default"); }

  const std::string& Name() const { return name_; }
  bool HasValue(std::string_view name) const { return values_.find(name) != values_.end(); }

  /// White, 0 or none for a value that the material does not have.
  Color GetColor(std::string_view name = "_Color") const { return Get(name).color; }
  void SetColor(Color color) { SetColor("_Color", color); }
  void SetColor(std::string_view name, Color color) { At(name).color = color; }
  float GetFloat(std::string_view name) const { return Get(name).number; }
  void SetFloat(std::string_view name, float number) { At(name).number = number; }
  Tone GetTone() const;

  std::shared_ptr<const Texture> GetTexture(std::string_view name = "_MainTex") const {
    return Get(name).texture;
  }
  void SetTexture(std::string_view name, std::shared_ptr<const Texture> texture) {
    At(name).texture = std::move(texture);
  }
  /// A point of the rectangle, from 0 to 1, shows the texture's point at
  /// `point * scale + offset`; outside the texture there is nothing.
  Vec2 TextureOffset(std::string_view name = "_MainTex") const { return Get(name).offset; }
  void SetTextureOffset(Vec2 offset, std::string_view name = "_MainTex") { At(name).offset = offset; }
  Vec2 TextureScale(std::string_view name = "_MainTex") const { return Get(name).scale; }
  void SetTextureScale(Vec2 scale, std::string_view name = "_MainTex") { At(name).scale = scale; }

 private:
  struct Value {
    Color color;
    float number = 0;
    std::shared_ptr<const Texture> texture;
    Vec2 offset{0, 0};
    Vec2 scale{1, 1};
  };
  const Value& Get(std::string_view name) const;
  Value& At(std::string_view name);

  std::string name_;
  std::map<std::string, Value, std::less<>> values_;
};

/// The material of one object: shared with others until it is to be changed.
class MaterialSlot {
 public:
  MaterialSlot() = default;
  /// A copy of the object shares what was shared, and copies what was the object's own.
  MaterialSlot(const MaterialSlot& other) { *this = other; }
  MaterialSlot& operator=(const MaterialSlot& other);

  const std::shared_ptr<Material>& Get() const { return material_; }
  void Set(std::shared_ptr<Material> material);
  Material& Own();

 private:
  std::shared_ptr<Material> material_;
  bool own_ = false;
};

/// Materials are named by their path.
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
