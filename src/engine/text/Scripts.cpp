#include "engine/text/Scripts.h"

#include <iterator>
#include <unicode/uchar.h>
#include <unicode/uscript.h>

#include "base/Utf.h"

namespace tansy {

namespace {

// Chinese characters (Han), Japanese kana and their punctuation share a font, but count as different scripts,
// so that each is drawn as a text run of its own. In a common run, the font would move them too close
// together.
constexpr auto Han = static_cast<Script>(USCRIPT_HAN);
constexpr auto Kana = static_cast<Script>(USCRIPT_KATAKANA_OR_HIRAGANA);
constexpr auto Punctuation = static_cast<Script>(USCRIPT_SYMBOLS);
constexpr auto Hangul = static_cast<Script>(USCRIPT_HANGUL);

int32_t PropertyOf(char32_t character, UProperty property) {
  return u_getIntPropertyValue(static_cast<UChar32>(character), property);
}

/// Returns one of the scripts that share a character, such as the Arabic comma. Prefers Devanagari if it is
/// one of them. Returns USCRIPT_COMMON if the character belongs to no particular scripts.
UScriptCode SharedScript(UChar32 character) {
  if (uscript_hasScript(character, USCRIPT_DEVANAGARI)) return USCRIPT_DEVANAGARI;
  UErrorCode error = U_ZERO_ERROR;
  UScriptCode all[64];
  const int32_t count = uscript_getScriptExtensions(character, all, std::size(all), &error);
  return U_SUCCESS(error) && count > 0 ? all[0] : USCRIPT_COMMON;
}

/// Whether the character belongs to the character before it: an accent, a vowel sign, or the invisible joiner
/// that connects the parts of an emoji.
bool IsMark(char32_t character) {
  const int32_t kind = PropertyOf(character, UCHAR_GRAPHEME_CLUSTER_BREAK);
  return kind == U_GCB_EXTEND || kind == U_GCB_SPACING_MARK || kind == U_GCB_ZWJ;
}

/// Whether the character joins the consonants before and after it into one shape.
bool JoinsConsonants(char32_t character) {
  const int32_t kind = PropertyOf(character, UCHAR_INDIC_SYLLABIC_CATEGORY);
  return kind == U_INSC_VIRAMA || kind == U_INSC_INVISIBLE_STACKER;
}

/// Whether the character is a vowel of Thai or Lao that is written before its consonant, but spoken after it.
bool LeadsConsonant(char32_t c) { return (c >= 0x0E40 && c <= 0x0E44) || (c >= 0x0EC0 && c <= 0x0EC4); }

bool IsFlagLetter(char32_t c) { return c >= 0x1F1E6 && c <= 0x1F1FF; }

}  // namespace

Script ScriptOf(char32_t character) {
  // Characters below U+02EA are Latin letters, digits and common signs. Most texts contain no others, so this
  // check saves the search below.
  if (character < 0x02EA) return Script::Common;
  const auto c = static_cast<UChar32>(character);
  UErrorCode error = U_ZERO_ERROR;
  UScriptCode script = uscript_getScript(c, &error);
  if (c >= 0x3031 && c <= 0x312F) return Kana;
  const bool isEastern = (c >= 0x2E80 && c <= 0x33FF) || (c >= 0xFF00 && c <= 0xFFEF);
  if (isEastern && script != USCRIPT_HAN && script != USCRIPT_HANGUL) return Punctuation;
  if (script == USCRIPT_COMMON || script == USCRIPT_INHERITED) script = SharedScript(c);
  switch (script) {
    case USCRIPT_LATIN:
    case USCRIPT_GREEK:
    case USCRIPT_CYRILLIC:
    case USCRIPT_INHERITED:
    case USCRIPT_UNKNOWN:
      return Script::Common;
    case USCRIPT_HIRAGANA:
    case USCRIPT_KATAKANA:
    case USCRIPT_BOPOMOFO:
      return Kana;
    default:
      return static_cast<Script>(script);
  }
}

const char* TagOf(Script script) {
  if (script == Script::Common) return "Latn";
  return script == Kana || script == Punctuation ? "Hani"
                                                 : uscript_getShortName(static_cast<UScriptCode>(script));
}

std::string FontOf(Script script) {
  if (HasManyStrokes(script)) return "CJK";
  if (script == static_cast<Script>(USCRIPT_NKO)) return "NKo";
  std::string name = uscript_getName(static_cast<UScriptCode>(script));
  std::erase(name, '_');
  return name;
}

bool HasManyStrokes(Script script) {
  return script == Han || script == Kana || script == Punctuation || script == Hangul;
}

bool IsIdeograph(char32_t character) {
  const Script script = ScriptOf(character);
  return script != Hangul && HasManyStrokes(script);
}

size_t EndOfCharacter(std::string_view text, size_t position) {
  constexpr char32_t Joiner = 0x200D;
  char32_t before = NextCharacter(text, position);
  if (before == '\n') return position;
  bool halfFlag = IsFlagLetter(before);
  while (position < text.size()) {
    if (before < 0x80 && static_cast<unsigned char>(text[position]) < 0x80) break;
    size_t next = position;
    const char32_t c = NextCharacter(text, next);
    const bool isOneShape = (JoinsConsonants(before) || LeadsConsonant(before)) &&
                            ScriptOf(c) != Script::Common && ScriptOf(c) == ScriptOf(before);
    const bool isJoined = before == Joiner && PropertyOf(c, UCHAR_EXTENDED_PICTOGRAPHIC) != 0;
    if (!IsMark(c) && !isOneShape && !isJoined && !(halfFlag && IsFlagLetter(c))) break;
    halfFlag = false;
    before = c;
    position = next;
  }
  return position;
}

int CountCharacters(std::string_view text) {
  int count = 0;
  for (size_t i = 0; i < text.size(); i = EndOfCharacter(text, i))
    if (text[i] != '\n') ++count;
  return count;
}

bool CanBeSeen(std::string_view text) {
  constexpr char32_t EmptyBraille = 0x2800;
  for (size_t i = 0; i < text.size();) {
    const char32_t character = NextCharacter(text, i);
    const auto c = static_cast<UChar32>(character);
    if (character != EmptyBraille && !u_isUWhiteSpace(c) && !u_iscntrl(c) &&
        !u_hasBinaryProperty(c, UCHAR_DEFAULT_IGNORABLE_CODE_POINT))
      return true;
  }
  return false;
}

}  // namespace tansy
