#include <algorithm>
#include <nlohmann/json.hpp>
#include <set>
#include <utility>

#include "base/Utf.h"
#include "engine/assets/ContentJson.h"
#include "engine/assets/Texts.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/text/Fonts.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

/// Returns the placeholders such as "{0}" and the tags of a text, sorted. A translation must keep them.
std::vector<std::string> MarksIn(const std::string& text) {
  std::vector<std::string> marks;
  for (size_t i = 0; (i = text.find_first_of("{<", i)) != std::string::npos; ++i) {
    const size_t end = text.find(text[i] == '{' ? '}' : '>', i);
    if (end != std::string::npos) marks.push_back(text.substr(i, end + 1 - i));
  }
  std::sort(marks.begin(), marks.end());
  return marks;
}

/// Returns each quoted string with a slash, and the number of its line. Such a string may be a term, which is
/// the key of a translated text. If the string ends in a slash or is followed by `+`, it is only the
/// beginning of a term. "{" is then added to it, to mark that the rest is unknown.
std::vector<std::pair<std::string, size_t>> NamesIn(const std::string& text) {
  std::vector<std::pair<std::string, size_t>> names;
  size_t line = 1, counted = 0;
  for (size_t begin = 0; (begin = text.find('"', begin)) != std::string::npos;) {
    const size_t end = text.find_first_of("\"\n", ++begin);
    if (end == std::string::npos) break;
    std::string name = text.substr(begin, end - begin);
    line += static_cast<size_t>(std::count(text.begin() + static_cast<std::ptrdiff_t>(counted),
                                           text.begin() + static_cast<std::ptrdiff_t>(begin), '\n'));
    counted = begin;
    if (name.ends_with('/') || text.compare(end, 3, "\" +") == 0) name += "{";
    if (name.find('/') != std::string::npos) names.emplace_back(std::move(name), line);
    begin = end + 1;
  }
  return names;
}

class ShippedTextsTest : public EngineTest {
 protected:
  /// Calls `call` for each term that has translations. The arguments are the translations, and a text with
  /// the term's file and name.
  template <class Call>
  static void EachTerm(const Call& call) {
    for (const std::string& file : Files::List(Folders::Data() + "/texts", "*.json")) {
      const Json table = ReadContent("texts/" + file);
      if (!table.IsObject()) continue;
      for (const JsonMember& term : table.Members())
        if (term.value.IsObject()) call(term.value, file + ", " + term.name);
    }
  }
};

/// If an object has two members of one name, only one of them takes effect, and editing the other changes
/// nothing.
TEST_F(ShippedTextsTest, ShippedJsonHasNoDuplicateNames) {
  using nlohmann::json;
  std::set<std::string> terms;
  for (const std::string& file : Files::List(Folders::Data(), "*.json")) {
    std::vector<std::set<std::string>> objects;
    const json::parser_callback_t look = [&](int depth, json::parse_event_t event, json& value) {
      if (event == json::parse_event_t::object_start) objects.emplace_back();
      if (event == json::parse_event_t::object_end) objects.pop_back();
      if (event != json::parse_event_t::key) return true;
      const auto name = value.get<std::string>();
      EXPECT_TRUE(objects.back().insert(name).second) << file << " has two members with the name " << name;
      const bool isTerm = file.starts_with("texts/") && depth == 1;
      EXPECT_TRUE(!isTerm || terms.insert(name).second)
          << name << " is defined in two files. The second one is " << file;
      return true;
    };
    const std::string text = Files::Read(Folders::Data() + "/" + file).value_or("");
    EXPECT_FALSE(json::parse(text, look, false, true).is_discarded()) << file;
  }
  EXPECT_GT(terms.size(), 100u);
}

TEST_F(ShippedTextsTest, EveryTermIsTranslatedWithAllItsPlaceholders) {
  int count = 0;
  EachTerm([&count](const Json& term, const std::string& where) {
    ++count;
    const std::vector<std::string> marks = MarksIn(term["en"].ToText());
    for (const Texts::Language& language : Texts::Languages()) {
      if (!language.enabled) continue;
      const std::string text = term[language.code].ToText();
      if (text.empty())
        ADD_FAILURE() << where << " has no translation in " << language.name;
      else
        EXPECT_EQ(MarksIn(text), marks)
            << where << " has other placeholders or tags than the English text in " << language.name;
    }
  });
  EXPECT_GT(count, 100);
}

/// Checks that every term used in code, templates, tables and data exists. A string such as "Shop/Buy" counts
/// as a term if any term in `content/texts` begins with "Shop/". If the code adds the rest of the term, as in
/// `"Shop/" + name`, at least one term must begin with the string.
TEST_F(ShippedTextsTest, EveryReferencedTermExists) {
  std::set<std::string> terms, groups;
  for (const std::string& file : Files::List(Folders::Data() + "/texts", "*.json")) {
    const Json table = ReadContent("texts/" + file);
    if (!table.IsObject()) continue;
    for (const JsonMember& term : table.Members()) {
      terms.insert(term.name);
      groups.insert(term.name.substr(0, term.name.find('/')));
    }
  }
  // Strings that begin with "Level/" are not checked, because they may also be the asset keys of pictures.
  groups.erase("Level");
  const auto check = [&](const std::string& folder, const std::string& pattern) {
    int count = 0;
    for (const std::string& file : Files::List(folder, pattern)) {
      if (file.starts_with("texts/") || file.starts_with("Resources/")) continue;
      for (const auto& [name, line] : NamesIn(*Files::Read(folder + "/" + file))) {
        if (!groups.contains(name.substr(0, name.find('/')))) continue;
        ++count;
        const size_t open = name.find('{');
        const auto found = terms.lower_bound(name.substr(0, open));
        EXPECT_TRUE(found != terms.end() &&
                    (open == std::string::npos ? *found == name : found->starts_with(name.substr(0, open))))
            << file << ":" << line << " uses a term that doesn't exist: " << name;
      }
    }
    return count;
  };
  EXPECT_GT(check(TANSY_SOURCE_FOLDER, "*.cpp"), 100);
  check(TANSY_SOURCE_FOLDER, "*.h");
  EXPECT_GT(check(Folders::Data(), "*.json"), 500);
}

TEST_F(ShippedTextsTest, FrenchTextsHaveASpaceBeforePunctuation) {
  EachTerm([](const Json& term, const std::string& where) {
    const std::string text = term["fr"].ToText();
    bool isMark = false;
    char32_t before = ' ';
    for (size_t i = 0; i < text.size();) {
      // Skip the format of a placeholder, such as the colon in "{0:00}".
      if (text[i] == '{') i = std::min(text.find('}', i), text.size() - 1);
      const char32_t letter = NextCharacter(text, i);
      const bool wasMark =
          std::exchange(isMark, std::u32string_view(U":;!?»").find(letter) != std::string::npos);
      const bool isApart = before == ' ' || before == 0xA0 || before == 0x202F;
      EXPECT_TRUE(!isMark || wasMark || isApart) << where << ": " << text;
      before = letter;
    }
  });
}

TEST_F(ShippedTextsTest, EveryLetterHasAFont) {
  Fonts& fonts = Fonts::Installed();
  FontFamily& family = fonts.Family("");
  std::set<char32_t> known;
  EachTerm([&](const Json& term, const std::string& where) {
    for (const JsonMember& text : term.Members()) {
      const std::string words = text.value.ToText();
      for (size_t i = 0; i < words.size();) {
        const char32_t letter = NextCharacter(words, i);
        // A variation selector only chooses how the previous character looks. It needs no glyph of its own.
        const bool isSelector = letter >= 0xFE00 && letter <= 0xFE0F;
        if (letter == '\n' || isSelector || !known.insert(letter).second) continue;
        EXPECT_TRUE(family.FaceFor(letter, false)->Has(letter) || fonts.Emoji().Has(letter))
            << where << ": U+" << std::hex << static_cast<uint32_t>(letter) << " in " << words;
      }
    }
  });
}

}  // namespace
}  // namespace tansy
