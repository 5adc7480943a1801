#include "engine/text/Emoji.h"

#include "base/RunState.h"
#include "base/Utf.h"
#include "engine/graphics/Texture.h"
#include "engine/text/Fonts.h"
#include "engine/text/PictureSet.h"
#include "engine/text/Scripts.h"
#include "engine/text/TextLayout.h"

namespace tansy {

namespace {

constexpr std::string_view AsPicture = "\uFE0F";
constexpr std::string_view AsLetter = "\uFE0E";

struct Pictures {
  RecentCache<std::shared_ptr<Texture>> recent{128};
};
RunState<Pictures> Drawn;

}  // namespace

bool IsEmoji(std::string_view character, FontFamily& family) {
  size_t position = 0;
  const char32_t first = NextCharacter(character, position);
  const std::string_view rest = character.substr(position);
  const bool asked = rest.starts_with(AsPicture);
  if ((first < 0x2000 && !asked) || rest.starts_with(AsLetter)) return false;
  // Some characters can be drawn as a letter or as a picture. Such a character is drawn as a letter if the
  // main font has it, unless the text asks for the picture.
  if (!asked && first < 0x1F000 && family.Main(false)->Has(first)) return false;
  return Fonts::Installed().Emoji().Has(first) || PictureSet::Has(character);
}

std::shared_ptr<Texture> EmojiTexture(std::string_view characters) {
  // A single byte is an ASCII character, never an emoji. Without this check, digits would count as emoji: the
  // emoji font has them, but only as parts of key caps.
  if (characters.size() < 2 || EndOfCharacter(characters, 0) != characters.size()) return nullptr;
  if (const std::shared_ptr<Texture>* const known = Drawn->recent.Find(characters)) return *known;
  std::shared_ptr<Texture> texture = PictureSet::Find(characters);
  size_t position = 0;
  if (!texture && Fonts::Installed().Emoji().Has(NextCharacter(characters, position)))
    texture = Fonts::Installed().Emoji().DrawColored(characters);
  if (texture) texture->SetName(std::string(characters));
  return Drawn->recent.Add(characters, texture);
}

}  // namespace tansy
