#pragma once

#include <string_view>

#include "base/Members.h"
#include "engine/graphics/Painter.h"

namespace tansy {

class Component;

/// The box that a graphic without a picture draws, as a record for templates.
struct BoxLook : BoxStyle {
  MEMBERS(BoxLook, top, bottom, radius, border, borderWidth, shadow, shadowOffset, shadowBlur, gloss)
};

/// The named looks of the game, from the content's styles.json: sets of fields
/// that images and texts take over by SetStyle, and the palette that they share.
class Styles {
 public:
  /// Puts the fields that the style names into the component; one that does not
  /// exist is told in the log and changes nothing.
  static void Apply(std::string_view name, Component& component);
  static bool Has(std::string_view name);
  /// A colour of the palette by name; white when there is none.
  static Color Palette(std::string_view name);
};

}  // namespace tansy
