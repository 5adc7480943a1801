/*
 * Checks the layout and drawing of text: line breaks, the order of mixed writing directions,
 * sizes, fonts, emoji and sprites. Tests of the layout measure with `TextLayout` or read the lines
 * of `TextLines`. Tests of the drawing paint onto a black picture and examine its pixels, mostly
 * through `Draw` and the `Ink` it returns. Fonts, emoji pictures and `TextLayout::FindSprite` are
 * shared state, so some tests restart the engine or restore what they have changed.
 */
#include <cmath>
#include <cstdlib>
#include <gtest/gtest.h>
#include <limits>
#include <optional>

#include "base/Utf.h"
#include "engine/files/Files.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/text/Fonts.h"
#include "engine/text/Scripts.h"
#include "engine/text/TextLayout.h"
#include "engine/text/TextLines.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

class TextLayoutTest : public EngineTest {
 protected:
  // The function is static and would otherwise stay in place for the tests that follow.
  ~TextLayoutTest() override { TextLayout::FindSprite = nullptr; }

  // A width of 0 means no limit, so the text is measured without being wrapped.
  static float WidthOf(std::string_view text, const TextStyle& style = {}) {
    return TextLayout(text, style, 0).Size().x;
  }

  /// Returns the lines, separated by "/". The parts of a line (`TextLine::runs`) are in their order on the
  /// screen, trimmed and joined by `between`.
  static std::string Lines(std::string_view text, float width, std::string_view between,
                           const TextStyle& style = {}) {
    const TextLines lines(text, style, width);
    std::vector<std::string> all;
    for (const TextLine& line : lines.lines) {
      std::vector<std::string> runs;
      // Parts that consist only of spaces are left out, so the expected strings needn't mention
      // them.
      for (const TextRun& run : line.runs)
        if (const std::string_view shown = Trim(lines.TextOf(run)); !shown.empty()) runs.emplace_back(shown);
      all.push_back(Join(runs, between));
    }
    return Join(all, "/");
  }
};

TEST_F(TextLayoutTest, BreaksLinesByTheRulesOfEachLanguage) {
  const struct {
    // `text` is wrapped into lines that are as wide as the string `room`. `expected` contains these lines.
    std::string text, room, expected;
  } cases[] = {
      {"one two three", "one two", "one two/three"},
      {"one two three", "one twO", "one two/three"},
      {"one two   ", "one two", "one two"},
      {"one    two", "two", "one/two"},
      {"one two\nthree\n\nfour", "one two three", "one two/three//four"},
      {"unbelievable", "unbelie", "unbelie/vable"},
      {"an unbelievable", "unbelie", "an/unbelie/vable"},
      {"well-known -5-6", "well-kn", "well-/known/-5-6"},
      {"春眠不覚暁。処処", "春眠不覚暁", "春眠不覚/暁。処処"},
      {"Ça va bien ?", "Ça va bien", "Ça va/bien ?"},
      {"👩‍🌾👩‍🌾👩‍🌾", "👩‍🌾👩‍🌾", "👩‍🌾👩‍🌾/👩‍🌾"},
      {"e\u0301e\u0301e\u0301", "e", "e\u0301/e\u0301/e\u0301"},
      {"wide", ".", "w/i/d/e"},
      {"ann.smith@example.com", "ann.smith@exam", "ann.smith/@example.com"},
      {"Il dit « oui »", "Il dit « o", "Il dit/« oui »"},
      // Where possible, all lines are about equally long, and no line consists of a single short word.
      {"one two three four a", "one two three four", "one two/three four a"},
      {"vuelve 1 <sprite=🌻>.", "vuelve 1 <sprite=🌻>", "vuelve/1\uFFFC."},
      // Also in languages without spaces, lines break only between words.
      {"五月の女王の花冠", "五月の女王の花", "五月の/女王の花冠"},
      {"サーカスまるごと", "サーカスまる", "サーカス/まるごと"},
      {"入って。やかんがおばあちゃんを覚えてる。", "入って。やかんがおばあち",
       "入って。やかんが/おばあちゃんを覚えてる。"},
      {"今はショップが（いちばん）いい", "今はショップが（", "今はショップが/（いちばん）いい"},
      {"两头牛，一个意见", "两头牛，一个意", "两头牛，/一个意见"},
      {"ยินดีต้อนรับสู่เมือง", "ยินดีต้อนรับสู่เ", "ยินดีต้อนรับสู่/เมือง"},
      // If there isn't enough room for a word, it is broken, but no line begins with a small kana or a full
      // stop.
      {"ちょっと。", "ちょっ", "ちょっ/と。"},
  };
  // The width is measured from a sample string instead of given as a number, so the expected
  // breaks don't depend on the exact widths of the font.
  for (const auto& [text, room, expected] : cases)
    EXPECT_EQ(Lines(text, WidthOf(room), ""), expected) << text;

  TextStyle oneLine;
  // Without wrapping, even a width of 10 doesn't break the text.
  oneLine.wrap = false;
  EXPECT_EQ(Lines("one two three", 10, "", oneLine), "one two three");
}

TEST_F(TextLayoutTest, RunsOfOppositeDirectionsAreOrderedForReading) {
  const struct {
    std::string text, expected;
  } cases[] = {
      {"שלום עולם", "שלום עולם"},           {"Say שלום now", "Say,שלום,now"},
      {"שלום Rose עולם", "עולם,Rose,שלום"}, {"מחיר 12,450 זהב", "זהב,12,450,מחיר"},
      {"Rose: שלום 12", "Rose:,12,שלום"},
  };
  // Without a width limit each text is a single line, so only the order of its parts matters. The
  // parts are listed from left to right: in a line that begins in Hebrew, the first word comes
  // last, while the digits of a number keep their order.
  for (const auto& [text, expected] : cases) EXPECT_EQ(Lines(text, 0, ","), expected) << text;
}

TEST_F(TextLayoutTest, SizesFollowTheStyle) {
  TextStyle style, twice, spaced, loose;
  twice.size = 2 * style.size;
  spaced.letterSpacing = 5;
  loose.lineSpacing = 2;
  const Vec2 one = TextLayout("1,250", style, 0).Size();
  EXPECT_GT(one.x, 2 * style.size);
  EXPECT_GT(one.y, style.size);
  EXPECT_NEAR(WidthOf("1,250", twice), 2 * one.x, 0.1f);
  // Five characters have four gaps; nothing is added behind the last one.
  EXPECT_NEAR(WidthOf("1,250", spaced), one.x + 4 * 5, 0.1f);
  EXPECT_NEAR(TextLayout("a\nb", style, 0).Size().y, 2 * one.y, 0.1f);
  // The spacing counts only from line to line: the first line takes one height and the second
  // takes two.
  EXPECT_NEAR(TextLayout("a\nb", loose, 0).Size().y, 3 * one.y, 0.1f);
  EXPECT_NEAR(WidthOf("1,<b>2</b><color=red>50</color>"), one.x, 1);

  // If a label is exactly as wide as its text, the text stays on one line.
  const std::string sentence = "Merge <b>three</b> saplings 🌱 to grow مرحبا a tree";
  EXPECT_EQ(TextLayout(sentence, style, WidthOf(sentence)).LineCount(), 1);

  // The joined emoji, the flag and the letter with its accent each count as one character, though
  // they consist of several code points.
  const TextLines counted("a <b>b</b>\n👩‍🌾🇩🇪e\u0301", style, 0);
  EXPECT_EQ(CountCharacters(counted.rich.text), 6);
  const TextLayout empty("", style, 100);
  EXPECT_EQ(empty.Size(), Vec2(0, 0));
  EXPECT_EQ(empty.LineCount(), 0);
}

TEST_F(TextLayoutTest, SizesDontDependOnEarlierDrawing) {
  const float one = WidthOf("1");
  // Draws at another size between the two measurements. If that size stayed behind in the shared
  // fonts, the second width would differ.
  Painter painter;
  painter.Begin(50, 50, Color::Black);
  TextLayout("1", {.size = 12}, 0).Draw(painter, {0, 0, 50, 50});
  // All digits have the same width. Measures "2", because the width of "1" is cached.
  EXPECT_EQ(WidthOf("2"), one);
}

TEST_F(TextLayoutTest, BestSizeIsTheLargestThatFitsWithWholeWords) {
  const TextStyle style;
  const std::string text = "Collect everything";
  // Tells whether the text fits at a given size without a broken word. It uses the layout itself,
  // independently of the search in `BestSize`.
  const auto fits = [&](float size, Vec2 space) {
    TextStyle smaller = style;
    smaller.size = size;
    const TextLines lines(text, smaller, space.x);
    return !lines.brokenWord && lines.size.x <= space.x && lines.size.y <= space.y;
  };
  for (const Vec2 space : {Vec2(300, 40), Vec2(150, 100), Vec2(200, 60)}) {
    const float best = TextLayout::BestSize(text, style, space, 10);
    EXPECT_TRUE(fits(best, space)) << best;
    // One unit more must already be too much, which shows that the result isn't merely some size
    // that fits.
    EXPECT_FALSE(fits(best + 1, space)) << best;
  }
  // With plenty of room, the size doesn't grow beyond that of the style.
  EXPECT_EQ(TextLayout::BestSize(text, style, {1000, 100}, 10), style.size);
  // If nothing fits, the smallest allowed size is returned, even though the text is too large for
  // the space.
  EXPECT_EQ(TextLayout::BestSize(text, style, {5, 5}, 10), 10);
}

TEST_F(TextLayoutTest, EveryScriptHasAFont) {
  for (const std::string sample :
       {"Größe Ελλάδα Привет Việt", "مرحبا", "שלום", "नमस्ते", "ยินดี", "မင်္ဂ", "გამარჯობა", "ሰላም", "வணக்கம்", "★→",
        "안녕!", "あ、ア。々！？", "你好，“朋友”：……（國）"}) {
    for (const std::string_view font : {"", "title"}) {
      FontFamily& family = Fonts::Installed().Family(font);
      // `NextCharacter` moves `i` forward, so the loop has no step of its own.
      for (size_t i = 0; i < sample.size();) {
        const char32_t character = NextCharacter(sample, i);
        EXPECT_TRUE(family.FaceFor(character, false)->Has(character)) << sample;
        EXPECT_TRUE(family.FaceFor(character, true)->Has(character)) << sample;
      }
    }
  }
  // No font has a glyph for an unassigned character, but the character still has a width.
  EXPECT_GT(WidthOf("\U000E0FFF\U0003FFFD"), 0);
  // `log.front()` is evaluated only if the expectation fails, that is, when the log has an entry.
  EXPECT_TRUE(log.empty()) << log.front();
}

TEST_F(TextLayoutTest, EastAsianLanguagesHaveTheirOwnGlyphs) {
  Fonts& fonts = Fonts::Installed();
  std::vector<std::vector<uint8_t>> drawn;
  // The same character has a different shape in each of the first three languages. English, which
  // has no shape of its own for it, gets the Japanese one.
  for (const std::string_view code : {"ja", "zh-CN", "zh-TW", "en"}) {
    fonts.SetLanguage(code);
    drawn.push_back(fonts.Family("").FaceFor(U'骨', false)->Draw("骨", {ScriptOf(U'骨')}, 60).pixels);
  }
  EXPECT_NE(drawn[0], drawn[1]);
  EXPECT_NE(drawn[1], drawn[2]);
  EXPECT_EQ(drawn[0], drawn[3]);
}

TEST_F(TextLayoutTest, EachEmojiBecomesOnePicture) {
  const struct {
    std::string characters;
    bool picture;
  } cases[] = {{"🌻", true},      {"👩‍🌾", true}, {"👍🏽", true}, {"🇩🇪", true},
               {"❤️", true}, {"1️⃣", true},     {"", false},        {"A", false},
               {"1", false},     {"🌻🌻", false},         {"coin", false},    {"\xF0\x9F\x8C", false}};
  // Among the cases without a picture are two emoji in a row and the first three bytes of a
  // four-byte character.
  for (const auto& [characters, picture] : cases) {
    const std::shared_ptr<Texture> texture = EmojiTexture(characters);
    ASSERT_EQ(texture != nullptr, picture) << characters;
    if (!texture) continue;
    // Joined emoji are drawn as one picture, not as several pictures side by side.
    EXPECT_NEAR(texture->Width(), texture->Height(), texture->Height() / 4) << characters;
  }
}

/// Sets an environment variable, and restores its previous value when it is destroyed.
class VariableChange {
 public:
  VariableChange(const char* name, const std::string& value) : name_(name) {
    // The old value is copied before the change, because the pointer from `getenv` may become
    // invalid with `setenv`.
    if (const char* const before = std::getenv(name)) before_ = before;
    setenv(name, value.c_str(), 1);
  }
  ~VariableChange() {
    if (before_)
      setenv(name_, before_->c_str(), 1);
    else
      unsetenv(name_);
  }
  // A copy would restore the variable a second time, possibly while the original is still in use.
  VariableChange(const VariableChange&) = delete;

 private:
  // Not copied, so the name must outlive the object. String literals do.
  const char* name_;
  std::optional<std::string> before_;
};

TEST_F(TextLayoutTest, EmojiPicturesAreUsedBeforeTheFont) {
  const VariableChange cache("XDG_CACHE_HOME", PersistentFolder());
  const std::string folder = PersistentFolder() + "/tansy-brae/fluent-emoji-3d/assets";
  Files::MakeFolder(folder);
  // Blue and 9 pixels high, so it can't be confused with a picture drawn from the font, which is
  // 256 pixels high.
  const std::string picture = Texture(9, 9, {0, 0, 255, 255}).EncodePng();
  // A file is named after the emoji's code points in hexadecimal, joined by hyphens: a thumb with
  // a skin tone is 1f44d-1f3fd.
  for (const char* const name :
       {"1f33b", "2764-fe0f", "1f3f3-fe0f", "1f3f3-fe0f-200d-1f308", "1f44d-1f3fd", "0031-fe0f-20e3"})
    Files::Write(folder + "/" + name + ".webp", picture);
  // A file that can't be decoded. The pig must then be drawn from the font, just like the tulip,
  // which has no file.
  Files::Write(folder + "/1f437.webp", "no picture");
  Restart();
  // The variation selector U+FE0F may be absent or present in the text, and the same file has to
  // be found either way: the sunflower's file name lacks it, the heart's contains it.
  for (const char* const characters : {"🌻", "🌻\uFE0F", "❤", "❤\uFE0F", "🏳\u200D🌈",
                                       "🏳\uFE0F\u200D🌈", "👍🏽", "1\u20E3", "1\uFE0F\u20E3"}) {
    const std::shared_ptr<Texture> texture = EmojiTexture(characters);
    ASSERT_TRUE(texture) << characters;
    EXPECT_EQ(texture->Width(), 9) << characters;
    EXPECT_EQ(texture->Get(4, 4), (Pixel{0, 0, 255, 255})) << characters;
  }
  for (const char* const characters : {"🐷", "🌷"}) EXPECT_EQ(EmojiTexture(characters)->Height(), 256);
}

/// The bounds and the summed colours of a text that was drawn on a black picture of 1080 by 400 pixels.
struct Ink {
  // The bounds start inverted, so the first pixel replaces them all. If nothing was drawn, `right`
  // is still -1.
  int left = 1080, right = -1, bottom = 1080, top = -1;
  float r = 0, g = 0, b = 0;
};

Ink Draw(std::string_view text, const TextStyle& style, const Affine& placement) {
  Painter painter;
  painter.Begin(1080, 400, Color::Black);
  painter.SetPlacement(placement);
  // The area spans 100 to 500 across and 100 to 200 upwards, so centred text has its middle at 300
  // and 150.
  TextLayout(text, style, 0).Draw(painter, {100, 100, 400, 100});
  // Drawing may change the placement for its own purposes but has to put it back.
  EXPECT_EQ(painter.Placement(), placement);
  painter.Finish();
  const std::shared_ptr<Texture> picture = painter.Capture();
  Ink ink;
  for (int y = 0; y < 400; ++y) {
    for (int x = 0; x < 1080; ++x) {
      const Pixel pixel = picture->Get(x, y);
      // Leaves out the background and the faintest edges of the letters, both from the bounds and
      // from the sums.
      if (pixel.r + pixel.g + pixel.b < 100) continue;
      ink = {std::min(ink.left, x), std::max(ink.right, x), std::min(ink.bottom, y), std::max(ink.top, y),
             ink.r + pixel.r,       ink.g + pixel.g,        ink.b + pixel.b};
    }
  }
  return ink;
}

TEST_F(TextLayoutTest, SpritesAreLookedUpOrDrawnAsEmoji) {
  auto coin = std::make_shared<Sprite>();
  // Four times as wide as high, so that its width in the text differs clearly from that of a
  // square emoji.
  coin->texture = std::make_shared<Texture>(40, 10);
  coin->area = {0, 0, 40, 10};
  // The function shares ownership of the coin, which therefore lives until the fixture's
  // destructor clears the function. A name that it doesn't know may still be an emoji.
  TextLayout::FindSprite = [coin](std::string_view name) { return name == "coin" ? coin : nullptr; };
  const float square = WidthOf("<sprite=🌻>");
  EXPECT_GT(Draw("<sprite=🌻>", TextStyle(), Affine()).r, 0);
  EXPECT_GT(WidthOf("<sprite=coin>"), 3 * square);
  EXPECT_TRUE(log.empty());
  EXPECT_EQ(WidthOf("<sprite=nosuch>"), 0);
  EXPECT_EQ(Draw("<sprite=nosuch>", TextStyle(), Affine()).right, -1)
      << "Something was drawn for a sprite that doesn't exist.";
  // The unknown sprite was laid out twice but is reported once.
  EXPECT_EQ(log.size(), 1u);
}

TEST_F(TextLayoutTest, WithoutFontsTextIsLaidOutButInvisible) {
  {
    // Points the folders where fonts are looked for to the test's own folder, where there are
    // none. The inner scope restores them before the restart below.
    const VariableChange changes[] = {{"HOME", PersistentFolder()},
                                      {"XDG_DATA_HOME", PersistentFolder()},
                                      {"XDG_DATA_DIRS", PersistentFolder()},
                                      {"XDG_CACHE_HOME", PersistentFolder()}};
    const TextLayout layout("Hello مرحبا 🌻", TextStyle(), 100);
    EXPECT_GT(layout.LineCount(), 1);
    Painter painter;
    painter.Begin(100, 100, Color::Black);
    layout.Draw(painter, {0, 0, 100, 100});
    EXPECT_EQ(EmojiTexture("🌻"), nullptr);
    EXPECT_FALSE(log.empty());
  }

  // After a restart of the engine in the same process, the fonts are found again.
  Restart();
  EXPECT_NE(EmojiTexture("🌻"), nullptr);
}

TEST_F(TextLayoutTest, TextIsDrawnIntoItsAreaAtTheScaleSeen) {
  TextStyle style;
  style.size = 60;
  const Ink one = Draw("HOH", style, Affine());
  // Left plus right is twice the middle, so this checks the centring without knowing the width of
  // the text.
  EXPECT_NEAR(one.left + one.right, 2 * 300, 4);
  EXPECT_NEAR(one.bottom + one.top, 2 * 150, 6);
  // Letters of a text that doesn't move are drawn at whole pixels, even if the text's position isn't a whole
  // number.
  EXPECT_EQ(Draw("HOH", style, Affine::Shift({0.4f, -0.4f})).r, one.r);
  const Ink twice = Draw("HOH", style, Affine::Scale(2, 2));
  EXPECT_NEAR(twice.right - twice.left, 2 * (one.right - one.left), 4);
  // At this scale, the text counts as moving (see `Pen` in TextLayout.cpp): its letters are drawn at a
  // similar size and stretched. The text must still be as wide as expected.
  const Ink moving = Draw("HOH", style, Affine::Scale(1.517f, 1.517f));
  EXPECT_NEAR(static_cast<float>(moving.right - moving.left),
              1.517f * static_cast<float>(one.right - one.left), 4);

  style.horizontal = HorizontalAlign::Left;
  style.vertical = VerticalAlign::Top;
  const Ink corner = Draw("HOH", style, Affine());
  EXPECT_NEAR(corner.left, 100, 8);
  // Heights count upwards, so text at the top of its area has a larger `bottom` than centred text.
  EXPECT_GT(corner.bottom, one.bottom + 5);

  style.outline = Color::White;
  style.outlineWidth = 6;
  // The outline lies outside the letters and moves the left edge by its own width.
  EXPECT_NEAR(Draw("HOH", style, Affine()).left, corner.left - 6, 1);
}

TEST_F(TextLayoutTest, TagsColourLetters) {
  TextStyle style;
  style.color = {0, 1, 0, 1};
  const Ink green = Draw("HH", style, Affine());
  EXPECT_EQ(green.r, 0);
  const Ink mixed = Draw("H<color=red>H</color>", style, Affine());
  // Two equal letters, one red and one green, leave about the same amount of each colour.
  EXPECT_NEAR(mixed.r, mixed.g, 0.1f * mixed.g);
}

TEST_F(TextLayoutTest, StrikeAndUnderlineContinueAcrossPictures) {
  const Ink plain = Draw("🌻", TextStyle(), Affine());
  // A line through or under the emoji shows as additional blue in the sum.
  for (const char* const marked : {"<s>🌻</s>", "<u>🌻</u>"})
    EXPECT_GT(Draw(marked, TextStyle(), Affine()).b, plain.b) << marked;
}

TEST_F(TextLayoutTest, InvalidStylesAndHugeTextsDoNoHarm) {
  const float none = std::numeric_limits<float>::quiet_NaN();
  for (const float odd : {none, -50.0f, 0.0f, 1e30f, INFINITY}) {
    TextStyle style;
    // All measures take the odd value at once, and below it also serves as the width, the height
    // and the smallest size. Apart from the check for NaN, the calls only have to return.
    style.size = style.lineSpacing = style.letterSpacing = style.outlineWidth = odd;
    style.outline = Color::White;
    Painter painter;
    painter.Begin(1080, 100, Color::Black);
    const TextLayout layout("A<b>b</b>🌻\nש", style, odd);
    layout.Draw(painter, {0, 0, 100, odd});
    EXPECT_FALSE(std::isnan(layout.Size().x));
    TextLayout::BestSize("Hello", style, {odd, 10}, odd);
    TextLayout::BestSize("Hello", style, {odd, 10}, 5);
  }
  std::string tags;
  // None of the tags is closed, so the nesting becomes 40,000 deep.
  for (int i = 0; i < 20'000; ++i) tags += "<b><size=5>";
  TextLayout(tags, TextStyle(), 100);
  const TextLayout word(std::string(20'000, 'x'), TextStyle(), 500);
  // A single word without any place to break still has to be split: more than 500 lines means
  // fewer than 40 letters per line on average.
  EXPECT_GT(word.LineCount(), 500);
}

}  // namespace
}  // namespace tansy
