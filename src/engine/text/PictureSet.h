#pragma once

#include <memory>
#include <string_view>

namespace tansy {

class Texture;

/// The emoji of the game as round, lit figures of 256 pixels: a package of pictures that
/// set-up fetches into the user's cache (tools/prepare.sh). Without it, and for what it
/// lacks, the emoji font serves.
class PictureSet {
 public:
  static bool Has(std::string_view characters);
  /// None for what the set lacks. A picture is unpacked beside the game; in a run without a
  /// window, where every picture must come out alike, when it is first painted.
  static std::shared_ptr<Texture> Find(std::string_view characters);
};

}  // namespace tansy
