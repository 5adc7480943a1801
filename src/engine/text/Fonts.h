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

/// A font that texts can choose by its name. It consists of several faces: the main faces draw Latin, Greek
/// and Cyrillic, and other scripts have faces of their own.
class FontFamily {
 public:
  FontFamily(Fonts& fonts, float growth, float spacing);

  /// Returns the face that draws the character, or the main face if no font has the character.
  const std::shared_ptr<Face>& FaceFor(char32_t character, bool italic);
  /// Returns the upright or italic main face. The upright one sets the height of all lines.
  const std::shared_ptr<Face>& Main(bool italic);
  /// How far the edges of letters are moved outwards to make them thicker, as a fraction of the font size.
  /// This also rounds their corners.
  float Growth() const { return growth_; }
  /// Extra space between two letters, as a fraction of the font size.
  float Spacing() const { return spacing_; }
  /// Forgets which faces draw the characters that the main faces lack. Called after a change of language, so
  /// that these faces are chosen again.
  void ForgetOthers();

 private:
  Fonts& fonts_;
  float growth_;
  float spacing_;
  // The main faces, and the faces for characters that the main faces lack. In both arrays, index 0 is for
  // upright text and index 1 for italic text.
  std::array<std::shared_ptr<Face>, 2> main_;
  std::array<std::unordered_map<char32_t, std::shared_ptr<Face>>, 2> others_;
};

/// The fonts that are installed on this device. Each is opened when a text first needs it.
class Fonts {
 public:
  static Fonts& Installed();

  /// Returns the font of this name: "" is the interface font, "title" the font for headings. Logs a
  /// warning for an unknown name and returns the interface font.
  FontFamily& Family(std::string_view name);
  /// Returns the font with colour emoji. If it is not installed, returns a face that draws nothing.
  Face& Emoji();

  /// Selects the shapes of Chinese characters, which differ between Japanese, Korean, simplified
  /// and traditional Chinese.
  void SetLanguage(std::string_view code);

  /// Opens a font by its file name without extension. Returns nullptr if it is not installed.
  std::shared_ptr<Face> Open(std::string_view file, Face::Slant slant);
  /// Opens the first of these fonts that is installed. Logs a warning if it is not the first of the list. If
  /// none is installed, returns a face that draws nothing; never nullptr.
  std::shared_ptr<Face> OpenBest(std::span<const std::string_view> files, Face::Slant slant);
  /// Opens a font that has the character: the one for its script, or else a fallback font. Returns nullptr if
  /// none of these fonts has it.
  std::shared_ptr<Face> OpenFor(char32_t character, Face::Slant slant);

 private:
  /// The paths of all installed fonts, by their file names without extension.
  const std::map<std::string, std::string, std::less<>>& Files();

  std::map<std::string, std::string, std::less<>> files_;
  std::map<std::string, std::shared_ptr<Face>, std::less<>> faces_;
  std::map<std::string, FontFamily, std::less<>> families_;
  std::shared_ptr<Face> emoji_;
  /// Some font files contain several fonts: for Japanese, Korean and Chinese. This is the index of the font
  /// for the current language.
  int eastern_ = 0;
};

}  // namespace tansy
