#pragma once

#include <optional>
#include <string_view>

#include "base/Members.h"
#include "engine/graphics/Painter.h"

namespace tansy {

class Component;

ENUM_NAMES(Gradient, Down, Outwards)

/// The box that a graphic without a picture draws, as a record for templates.
struct BoxLook : BoxStyle {
  MEMBERS(BoxLook, top, bottom, gradient, radius, lowerRadius, border, borderWidth, shadow, shadowOffset,
          shadowBlur, gloss)
};

/// The named looks of the game, from the content's styles.json: sets of fields
/// that images and texts take over by SetStyle, and the palette that they share.
class Styles {
 public:
  /// Puts the fields that the style names into the component. Those that only the one
  /// before it named go back to what they are without a style. False for a name that there
  /// is not: it is told in the log and changes nothing.
  static bool Replace(std::string_view before, std::string_view name, Component& component);
  static bool Has(std::string_view name);
  /// A colour of the palette by name, "honey", or "honey 40" for 40 per cent of its opacity.
  static std::optional<Color> FindColor(std::string_view name);
};

}  // namespace tansy
