#pragma once

#include <memory>
#include <string_view>

namespace tansy {

class Texture;

/// The game's own emoji pictures, 256 pixels high. tools/prepare.sh installs them as a package into the
/// user's cache. The emoji font replaces missing pictures.
class PictureSet {
 public:
  static bool Has(std::string_view characters);
  /// Returns the picture of an emoji; nullptr if the set lacks it. With a window, a thread unpacks the
  /// picture while the game goes on without it. Without a window, it is unpacked when it is first painted, so
  /// that tests always get the same frames.
  static std::shared_ptr<Texture> Find(std::string_view characters);
};

}  // namespace tansy
