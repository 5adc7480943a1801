#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/Coverage.h"
#include "engine/text/FontFile.h"
#include "engine/text/RecentCache.h"

namespace tansy {

enum class Script : int;
class Texture;

/// Script and direction of a text run, which determine the shapes of its letters.
struct Shaping {
  Script script{};
  bool toLeft = false;

  friend bool operator==(const Shaping&, const Shaping&) = default;
};

/// Keeps the library SDL_ttf initialised for as long as this object exists. Each face has a FontLibrary of
/// its own, so that faces can be destroyed in any order. SDL_ttf shuts down when the last FontLibrary is
/// destroyed.
struct FontLibrary {
  FontLibrary();
  ~FontLibrary();
  FontLibrary(const FontLibrary&) = delete;

  const bool began;
};

/// A font from a file. Texts are measured at a fixed large size, so that the results do not depend on their
/// size on the screen. A face without a file stands for a font that is not installed: it estimates widths and
/// draws nothing.
class Face {
 public:
  enum class Slant { None, Slanted };

  /// Opens the font file. If it contains several fonts, `index` selects one of them.
  explicit Face(const std::string& file = "", Slant slant = Slant::None, int index = 0);
  ~Face();

  bool IsOpen() const { return font_ != nullptr; }
  bool Has(char32_t character) const;
  /// Returns the advance width of the text as a multiple of the font size.
  float Width(std::string_view text, const Shaping& shaping);
  /// Height of a line above its baseline, as a multiple of the font size.
  float Ascent() const { return ascent_; }
  /// Height of a line below its baseline, as a multiple of the font size.
  float Descent() const { return descent_; }

  Coverage Draw(std::string_view text, const Shaping& shaping, float pixels);
  /// Draws emoji in the colours of the font, as large as the pictures of the `PictureSet`. Returns nullptr if
  /// nothing is visible.
  std::shared_ptr<Texture> DrawColored(std::string_view text);

 private:
  struct Font;

  void Prepare(float pixels, const Shaping& shaping);

  // `file_` and `library_` are declared before `font_`, because the font needs them until it is closed.
  FontFile file_;
  FontLibrary library_;
  /// The opened font. It is used for all sizes: opening a font takes milliseconds, while changing its size
  /// takes almost no time.
  std::unique_ptr<Font> font_;
  unsigned resolution_ = 0;
  float ascent_ = 1.07f;
  float descent_ = 0.29f;
  RecentCache<float> widths_{4096};
};

}  // namespace tansy
