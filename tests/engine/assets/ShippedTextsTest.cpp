#include <algorithm>
#include <set>

#include "base/Utf.h"
#include "engine/assets/ContentJson.h"
#include "engine/assets/Texts.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/text/Fonts.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

/// What a translation must not lose, in the order of the alphabet: "{0}" and the like, and tags.
std::vector<std::string> MarksIn(const std::string& text) {
  std::vector<std::string> marks;
  for (size_t i = 0; (i = text.find_first_of("{<", i)) != std::string::npos; ++i) {
    const size_t end = text.find(text[i] == '{' ? '}' : '>', i);
    if (end != std::string::npos) marks.push_back(text.substr(i, end + 1 - i));
  }
  std::sort(marks.begin(), marks.end());
  return marks;
}

class ShippedTextsTest : public EngineTest {
 protected:
  /// Calls it with each term that differs between the languages, and with where it stands.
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

TEST_F(ShippedTextsTest, EveryTermIsThereInAllLanguagesWithItsMarks) {
  int count = 0;
  EachTerm([&count](const Json& term, const std::string& where) {
    ++count;
    const std::vector<std::string> marks = MarksIn(term["en"].ToText());
    for (const Texts::Language& language : Texts::Languages()) {
      if (!language.enabled) continue;
      const std::string text = term[language.code].ToText();
      if (text.empty())
        ADD_FAILURE() << where << " is missing in " << language.name;
      else
        EXPECT_EQ(MarksIn(text), marks) << where << " in " << language.name;
    }
  });
  EXPECT_GT(count, 100);
}

TEST_F(ShippedTextsTest, EveryLetterHasAFont) {
  FontFamily& family = Fonts::Installed().Family("");
  std::set<char32_t> known;
  EachTerm([&](const Json& term, const std::string& where) {
    for (const JsonMember& text : term.Members()) {
      const std::string words = text.value.ToText();
      for (size_t i = 0; i < words.size();) {
        const char32_t letter = NextCharacter(words, i);
        if (!known.insert(letter).second) continue;
        EXPECT_TRUE(family.FaceFor(letter, false)->Has(letter))
            << where << ": U+" << std::hex << static_cast<uint32_t>(letter) << " in " << words;
      }
    }
  });
}

}  // namespace
}  // namespace tansy
