/*
 * Turns the command line into an Options value in one pass from left to right. AreHeadless
 * searches the words first, then Read takes each option and, where it needs one, the word after it
 * as its value. If an option is repeated, its last value counts. Invalid input throws a
 * FormatError, so a partly filled Options is not returned.
 */
#include "player/Options.h"

#include <algorithm>
#include <string_view>

#include "base/Errors.h"
#include "base/Numbers.h"
#include "engine/play/PlayScript.h"

namespace tansy {

std::string Options::Help() {
  // The defaults named here repeat the initial values in Options.h, so change both together.
  return "Tansy Brae\n"
         "  --script FILE     runs a play script without a window, as fast as possible, then quits\n"
         "  --headless        runs without a window; needs a --script, which already implies it\n"
         "  --pictures FOLDER saves the script's pictures in this folder; default: build/pictures\n"
         "  --seed N          uses this random seed\n"
         "  --save FOLDER     saves the player's progress in this folder\n"
         "  --content FOLDER  uses this folder instead of the game's own content\n"
         "  --scene KEY       starts with this scene or panel, without the tutorials\n"
         "  --taught          skips the intro and all tutorials\n"
         "  --developer-keys  enables the keyboard shortcuts for developers\n"
         "  --height N        height of the simulated screen in pixels, without a window; default: 960\n"
         "  --notch N         simulates a notch that covers this many pixels at the top of the screen\n"
         "\n"
         "Commands of play scripts, one on each line:\n" +
         PlayScript::Help();
}

bool Options::AreHeadless(int count, char** words) {
  return std::any_of(words, words + count,
                     [](std::string_view word) { return word == "--headless" || word == "--script"; });
}

Options Options::Read(int count, char** words) {
  Options options;
  options.headless = AreHeadless(count, words);
  for (int i = 1; i < count; ++i) {
    const std::string word = words[i];
    // Moves i on to the value, so that the loop doesn't read it as an option. For --seed 7, i goes
    // from the index of --seed to that of 7.
    const auto next = [&]() -> std::string {
      if (i + 1 >= count) throw FormatError(word + " needs a value.");
      return words[++i];
    };
    // Negative numbers are refused here, so the seed can't wrap when it is cast to uint64_t.
    // Height and notch are capped before they are cast to int: --height 5000 gives 4096.
    const auto number = [&] {
      int64_t value = 0;
      const std::string text = next();
      if (!TryParseInt64(text, value) || value < 0)
        throw FormatError(word + " takes a whole number, not \"" + text + "\".");
      return value;
    };
    // AreHeadless has already counted this word. Without this line, it would end in the error for
    // unknown options.
    if (word == "--headless") continue;
    if (word == "--help" || word == "-h")
      options.help = true;
    else if (word == "--script")
      options.script = next();
    else if (word == "--pictures")
      options.pictures = next();
    else if (word == "--content")
      options.content = next();
    else if (word == "--save")
      options.save = next();
    else if (word == "--scene")
      options.scene = next();
    else if (word == "--taught")
      options.taught = true;
    else if (word == "--developer-keys")
      options.developerKeys = true;
    else if (word == "--seed")
      options.seed = static_cast<uint64_t>(number());
    else if (word == "--height")
      options.height = static_cast<int>(std::min<int64_t>(number(), 4096));
    else if (word == "--notch")
      options.notch = static_cast<int>(std::min<int64_t>(number(), 1024));
    else
      throw FormatError("There is no option " + word + ".");
  }
  return options;
}

}  // namespace tansy
