#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/Coverage.h"
#include "engine/text/FontFile.h"
#include "engine/text/RecentCache.h"

struct _TTF_Font;

namespace tansy {

struct Script;
class Texture;

/// What decides which shapes the letters of a run take.
struct Shaping {
  const Script* script = nullptr;
  bool toLeft = false;

  friend bool operator==(const Shaping&, const Shaping&) = default;
};

/// The font library counts how often it was begun. Every face holds it open for
/// itself, so that a run can end in any order and another can begin.
struct FontLibrary {
  FontLibrary();
  ~FontLibrary();
  FontLibrary(const FontLibrary&) = delete;

  const bool began;
};

/// One font file. It measures at a fixed large size, so that measures do not
/// depend on how large the text is seen. Without a file it stands for the
/// missing font: it measures by guess and draws nothing.
class Face {
 public:
  enum class Slant { None, Slanted };

  /// A collection has several fonts in one file, counted by `index`.
  explicit Face(const std::string& file = "", Slant slant = Slant::None, int index = 0);
  ~Face();

  bool IsOpen() const { return font_ != nullptr; }
  bool Has(char32_t character) const;
  /// How far the pen moves, as a share of the font size.
  float Width(std::string_view text, const Shaping& shaping);
  /// How far a line reaches above and below its baseline, as shares of the font size.
  float Ascent() const { return ascent_; }
  float Descent() const { return descent_; }

  Coverage Draw(std::string_view text, const Shaping& shaping, float pixels);
  /// In the font's own colours and at its own size; none when nothing shows.
  std::shared_ptr<Texture> DrawColored(std::string_view text);

 private:
  struct Closer {
    void operator()(_TTF_Font* font) const;
  };

  void Prepare(float pixels, const Shaping& shaping);

  // These two stand before the font, so that they outlive it.
  FontFile file_;
  FontLibrary library_;
  /// To open it takes milliseconds, another size takes none.
  std::unique_ptr<_TTF_Font, Closer> font_;
  unsigned resolution_ = 0;
  float ascent_ = 1.07f;
  float descent_ = 0.29f;
  RecentCache<float> widths_{4096};
};

}  // namespace tansy
