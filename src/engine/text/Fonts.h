#pragma once

#include <array>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/text/Face.h"

namespace tansy {

class Fonts;

/// A look that texts choose by name. Its own faces draw Latin, Greek and
/// Cyrillic; every other script comes from the face made for it.
class FontFamily {
 public:
  FontFamily(Fonts& fonts, float growth, float spacing);

  /// The one that draws the character; the family's own when no font has it.
  const std::shared_ptr<Face>& FaceFor(char32_t character, bool italic);
  /// The family's own face, whose height is that of a line.
  const std::shared_ptr<Face>& Main(bool italic);
  /// How much fatter letters are drawn than the font has them, as a share of its
  /// size. Corners become round by it.
  float Growth() const { return growth_; }
  /// What is added between two letters, as a share of the font's size.
  float Spacing() const { return spacing_; }
  /// Other scripts are looked for anew.
  void ForgetOthers();

 private:
  Fonts& fonts_;
  float growth_;
  float spacing_;
  // Upright and italic.
  std::array<std::shared_ptr<Face>, 2> main_;
  std::array<std::unordered_map<char32_t, std::shared_ptr<Face>>, 2> others_;
};

/// The fonts of this machine, each opened when a text first needs it.
class Fonts {
 public:
  static Fonts& Installed();

  /// The empty name is the interface font, "title" the one for headings.
  FontFamily& Family(std::string_view name);
  /// The colour-emoji font; the missing font when there is none.
  Face& Emoji();

  /// The same characters are drawn in other shapes in Japan, Korea and both kinds of Chinese.
  void SetLanguage(std::string_view code);

  /// By the file's name without extension; none when it is not installed.
  std::shared_ptr<Face> Open(std::string_view file, Face::Slant slant);
  /// The first of these that is installed, with a warning when that is not the
  /// best one. Never none: without any font it is the missing font.
  std::shared_ptr<Face> OpenBest(std::span<const std::string_view> files, Face::Slant slant);
  /// The font made for the character's script, else any that has it, else none.
  std::shared_ptr<Face> OpenFor(char32_t character, Face::Slant slant);

 private:
  /// The paths of all installed fonts by their names without extension.
  const std::map<std::string, std::string, std::less<>>& Files();

  std::map<std::string, std::string, std::less<>> files_;
  std::map<std::string, std::shared_ptr<Face>, std::less<>> faces_;
  std::map<std::string, FontFamily, std::less<>> families_;
  std::shared_ptr<Face> emoji_;
  /// Which font of the collections for these languages is taken.
  int eastern_ = 0;
};

}  // namespace tansy
