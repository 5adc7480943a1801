#include "engine/text/PictureSet.h"

#include <cstdlib>
#include <string>

#include "base/Format.h"
#include "base/Utf.h"
#include "engine/core/Engine.h"
#include "engine/files/Files.h"
#include "engine/graphics/Texture.h"

namespace tansy {

namespace {

/// The variation selector. This invisible character follows a symbol, such as the heart U+2764, to show it as
/// an emoji instead of a plain sign. Texts may leave it out, but the names of picture files contain it.
constexpr char32_t AsPicture = 0xFE0F;
constexpr char32_t KeyCap = 0x20E3;
bool IsSkinTone(char32_t c) { return c >= 0x1F3FB && c <= 0x1F3FF; }

std::string Folder() {
  const char *const cache = std::getenv("XDG_CACHE_HOME"), *const home = std::getenv("HOME");
  const std::string caches = cache && *cache ? cache : std::string(home ? home : ".") + "/.cache";
  return caches + "/tansy-brae/fluent-emoji-3d/assets/";
}

/// Returns the path of an emoji's picture, such as ".../1f575-fe0f-200d-2640-fe0f.webp"; empty if there is no
/// such file.
std::string FileOf(std::string_view characters) {
  std::u32string plain;
  for (size_t i = 0; i < characters.size();)
    if (const char32_t character = NextCharacter(characters, i); character != AsPicture) plain += character;
  const std::string folder = Folder();
  const auto named = [](char32_t character) { return Format("{0:x4}", static_cast<int64_t>(character)); };
  std::string path = folder;
  for (size_t i = 0; i < plain.size(); ++i) {
    const char32_t next = i + 1 < plain.size() ? plain[i + 1] : 0;
    if (i > 0) path += '-';
    path += named(plain[i]);
    // File names contain the variation selector after characters on a key cap, such as digits, and after
    // symbols that have a file of their own with it, such as "2764-fe0f.webp". A skin tone replaces it.
    const bool isAsked = next == KeyCap || Files::Exists(folder + named(plain[i]) + "-fe0f.webp");
    if (isAsked && !IsSkinTone(next)) path += "-fe0f";
  }
  path += ".webp";
  return Files::Exists(path) ? path : "";
}

}  // namespace

bool PictureSet::Has(std::string_view characters) { return !FileOf(characters).empty(); }

std::shared_ptr<Texture> PictureSet::Find(std::string_view characters) {
  const std::string file = FileOf(characters);
  if (file.empty()) return nullptr;
  return Texture::LoadLater(
      file, Engine::Options().window ? Texture::Unpacking::Beside : Texture::Unpacking::WhenNeeded);
}

}  // namespace tansy
