#pragma once

#include <optional>
#include <string_view>

#include "base/Members.h"
#include "engine/graphics/Painter.h"

namespace tansy {

class Component;

ENUM_NAMES(Gradient, Down, Outwards)

/// The look of an image that shows a drawn box instead of a sprite. Lists the fields of `BoxStyle`, so that
/// templates can set them.
struct BoxLook : BoxStyle {
  MEMBERS(BoxLook, top, bottom, gradient, radius, lowerRadius, border, borderWidth, shadow, shadowOffset,
          shadowBlur, gloss)
};

/// The styles and the colour palette from the content's styles.json. A style is
/// a named set of fields, which Drawable::SetStyle applies to images and texts.
class Styles {
 public:
  /// Replaces the component's style `before` with the style `name`: resets the fields that `before` has set,
  /// then sets those of `name`. Each of the two may be empty, for no style. If `name` is unknown, logs a
  /// warning, changes nothing and returns false.
  static bool Replace(std::string_view before, std::string_view name, Component& component);
  static bool Has(std::string_view name);
  /// Returns a colour of the palette by name, such as "honey", or "honey 40" for 40 per cent of its opacity.
  /// Returns nullopt if the palette has no such colour.
  static std::optional<Color> FindColor(std::string_view name);
};

}  // namespace tansy
