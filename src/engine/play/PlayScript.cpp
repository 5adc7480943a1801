/*
 * Turns the text of a play script into steps and runs them on a ScriptPlayer. The constructor
 * looks up the first word of each line in a table, whose entry reads the rest of the line and
 * returns a step with these values bound into it. A script with an unknown word or a bad value
 * therefore throws FormatError before any step has run. A step returns an empty string on success,
 * or the reason for its failure, which ends the run. The help text is built from the same table.
 */
#include "engine/play/PlayScript.h"

#include <algorithm>
#include <optional>

#include "base/Errors.h"
#include "base/Format.h"
#include "base/Numbers.h"
#include "base/Utf.h"
#include "engine/play/Roamer.h"
#include "engine/play/ScriptPlayer.h"

namespace tansy {

namespace {

using Step = std::function<std::string(ScriptPlayer&)>;
using Place = ScriptPlayer::Place;

// --- Values ----------------------------------------------------------------------

double ReadSeconds(std::string_view text) {
  double seconds = 0;
  // The negated comparison also rejects NaN, which `seconds < 0` would let through.
  if (!TryParseDouble(text, seconds) || !(seconds >= 0))
    throw FormatError("\"" + std::string(text) + "\" is no number of seconds");
  return seconds;
}

int64_t ReadWhole(std::string_view text) {
  int64_t number = 0;
  if (!TryParseInt64(text, number) || number < 0)
    throw FormatError("\"" + std::string(text) + "\" is no whole number");
  return number;
}

int ReadPixels(std::string_view text) {
  const int64_t pixels = ReadWhole(text);
  // Checked on the 64-bit number, so that the cast below can't cut off a huge value. Both limits
  // are themselves allowed.
  if (pixels < 16 || pixels > 4096) throw FormatError("a window has 16 to 4096 pixels on each side");
  return static_cast<int>(pixels);
}

std::string ReadName(std::string_view text) {
  if (text.empty()) throw FormatError("a name is missing");
  return std::string(text);
}

/// Returns the parts of the text before and after the separator. Without a separator, the second part is
/// empty.
std::pair<std::string_view, std::string_view> Halve(std::string_view text, std::string_view separator) {
  // Only the first separator counts, and later ones stay in the second part: "tap 540 960" split
  // at a space gives "tap" and "540 960".
  const size_t place = text.find(separator);
  if (place == std::string_view::npos) return {text, {}};
  return {Trim(text.substr(0, place)), Trim(text.substr(place + separator.size()))};
}

std::string ReadPictureName(std::string_view text) {
  // The script could otherwise overwrite other files, such as a text in the folder of its pictures.
  if (!text.ends_with(".png")) throw FormatError("the name of a picture ends with .png");
  return std::string(text);
}

Place ReadPlace(std::string_view text) {
  const auto [x, y] = Halve(text, " ");
  Place place;
  // Only two numbers make a point. In "Order 2/btn_Serve", "Order" is no number, so the whole
  // text, including its space, becomes the name.
  if (!TryParseFloat(x, place.point.x) || !TryParseFloat(y, place.point.y)) place.name = ReadName(text);
  return place;
}

// --- Commands ----------------------------------------------------------------------

/// Returns a step of the script that calls this operation of ScriptPlayer with these values.
template <class... Parameters, class... Values>
Step Do(std::string (ScriptPlayer::*operation)(Parameters...), Values... values) {
  // Copies the values into the step, because it runs long after the line was read. Pass a
  // std::string here, not a string_view, which would point into text that is gone by then.
  return [=](ScriptPlayer& player) { return (player.*operation)(values...); };
}

// One command of the language. The first three texts are what the help shows; `read` turns the
// rest of the line into a step. It may throw FormatError without a line number, since the
// constructor adds that.
struct Word {
  std::string_view word;
  std::string_view values;
  std::string_view meaning;
  Step (*read)(std::string_view values);
};

// The order here is the order in the help. The lambdas must not capture anything and must return
// exactly Step, or they would not convert to the function pointer in Word.
const Word Words[] = {
    {"until", "NAME", "waits until the object is visible; fails after a minute",
     [](std::string_view values) { return Do(&ScriptPlayer::WaitUntilSeen, ReadName(values)); }},
    {"wait", "SECONDS", "lets the game run for this time",
     [](std::string_view values) { return Do(&ScriptPlayer::Wait, ReadSeconds(values)); }},
    {"expect", "NAME [= TEXT]", "fails if the object isn't visible or has another text",
     [](std::string_view values) {
       // The separator has no space after the "=", because the values are already trimmed: "Title
       // =" would not contain " = ". It gives the name "Title", which is shorter than the values,
       // so a text is expected, namely an empty one.
       const auto [name, text] = Halve(values, " =");
       // In "expect NAME =", the object's text must be empty. In "expect NAME", it may be any text.
       const bool hasText = name.size() < values.size();
       return Do(&ScriptPlayer::Expect, ReadName(name),
                 hasText ? std::optional(std::string(text)) : std::nullopt);
     }},
    {"read", "NAME", "fails if a text in the object is unreadable in some language",
     [](std::string_view values) { return Do(&ScriptPlayer::CheckTexts, ReadName(values)); }},
    {"tap", "PLACE", "taps the object or point",
     [](std::string_view values) { return Do(&ScriptPlayer::Tap, ReadPlace(values)); }},
    {"drag", "PLACE to PLACE", "moves a finger from one place to the other, then lifts it",
     [](std::string_view values) {
       const auto [from, to] = Halve(values, " to ");
       return Do(&ScriptPlayer::Drag, ReadPlace(from), ReadPlace(to));
     }},
    {"hold", "PLACE [to PLACE]", "touches or drags without lifting the finger",
     [](std::string_view values) {
       const auto [from, to] = Halve(values, " to ");
       // Without a destination, the drag ends where it began, so the finger just rests on the
       // place.
       return Do(&ScriptPlayer::DragAndHold, ReadPlace(from), ReadPlace(to.empty() ? from : to));
     }},
    {"release", "", "lifts the finger", [](std::string_view) { return Do(&ScriptPlayer::Release); }},
    {"back", "", "presses the back key", [](std::string_view) { return Do(&ScriptPlayer::PressBack); }},
    {"away", "SECONDS", "closes the game and opens it again after this time",
     [](std::string_view values) { return Do(&ScriptPlayer::LeaveFor, ReadSeconds(values)); }},
    {"scene", "KEY", "opens another scene in the running game",
     [](std::string_view values) { return Do(&ScriptPlayer::OpenScene, ReadName(values)); }},
    {"window", "WIDTH HEIGHT", "resizes the screen; in pixels, such as 1080 2400",
     [](std::string_view values) {
       const auto [width, height] = Halve(values, " ");
       return Do(&ScriptPlayer::SetWindow, ReadPixels(width), ReadPixels(height));
     }},
    {"language", "CODE", "restarts the game in this language, such as de or pt-BR",
     [](std::string_view values) { return Do(&ScriptPlayer::SetLanguage, ReadName(values)); }},
    {"picture", "FILE.png", "saves a picture of the whole screen",
     [](std::string_view values) { return Do(&ScriptPlayer::TakePicture, ReadPictureName(values)); }},
    {"roam", "SECONDS SEED", "plays at random; fails if an error is logged",
     [](std::string_view values) {
       const auto [seconds, seed] = Halve(values, " ");
       // Both values are read while the step is created, not when it runs, so a bad one is
       // reported with the script's other format errors. Each run of the step makes a new Roamer
       // from the same seed.
       return Step([seconds = ReadSeconds(seconds), seed = ReadWhole(seed)](ScriptPlayer& player) {
         return Roamer(static_cast<uint64_t>(seed)).Play(player, seconds);
       });
     }},
};

}  // namespace

std::string PlayScript::Help() {
  std::string help;
  for (const Word& word : Words) {
    std::string line = "  " + std::string(word.word) + " " + std::string(word.values);
    // Aligns the meanings at column 25, with at least one space before them. "  hold PLACE [to
    // PLACE]" has 23 characters and gets two spaces; a line of 30 would get one and push its
    // meaning to the right.
    if (!word.meaning.empty()) line.resize(std::max<size_t>(line.size() + 1, 25), ' ');
    help += line + std::string(word.meaning) + "\n";
  }
  return help +
         "  NAME is the name of an object, or a path that begins at any object, such as Order 2/btn_Serve.\n"
         "  PLACE is a NAME or a point, such as 540 960. Points are measured from the lower left corner of\n"
         "  a screen that is 1080 wide and 1920 high.\n";
}

PlayScript::PlayScript(std::string_view text) {
  int number = 0;
  for (const std::string& raw : Split(text, "\n")) {
    // Count empty lines and comments too, so that the numbers in messages match the lines of the
    // script.
    ++number;
    // A "#" starts a comment anywhere in a line, even inside a value, so a name or an expected
    // text can't contain one. Without a "#", `find` returns npos and the whole line is kept.
    const std::string_view content = Trim(std::string_view(raw).substr(0, raw.find('#')));
    if (content.empty()) continue;
    const auto [name, values] = Halve(content, " ");
    const auto word = std::find_if(std::begin(Words), std::end(Words),
                                   [name = name](const Word& one) { return one.word == name; });
    // The unknown word is thrown inside the try block, so that it gets its line number in the same
    // way as errors from `read`.
    try {
      if (word == std::end(Words))
        throw FormatError("\"" + std::string(name) + "\" is nothing that a player does");
      lines_.push_back({number, word->read(values)});
    } catch (const FormatError& error) {
      throw FormatError(Format("Line {0}: {1}.", number, error.Message()));
    }
  }
}

// Stops at the first step that fails and keeps its line number and reason in `problem_`. Later
// steps don't run, since they may depend on what the failed one should have reached. A script
// without steps succeeds.
bool PlayScript::Run(ScriptPlayer& player) {
  for (const Line& line : lines_) {
    const std::string reason = line.play(player);
    if (reason.empty()) continue;
    problem_ = Format("Line {0}: {1}", line.number, reason);
    return false;
  }
  return true;
}

}  // namespace tansy
