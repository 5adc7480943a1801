#include "player/Options.h"

#include <algorithm>
#include <string_view>

#include "base/Errors.h"
#include "base/Numbers.h"
#include "engine/play/PlayScript.h"

namespace tansy {

std::string Options::Help() {
  return "Tansy Brae\n"
         "  --headless        plays without a window, as fast as the machine allows\n"
         "  --script FILE     plays what the file says, without a window, then quits\n"
         "  --pictures FOLDER where the script's pictures go (build/pictures)\n"
         "  --seed N          makes the run's chances the same every time\n"
         "  --save FOLDER     keeps the progress there\n"
         "  --content FOLDER  plays other content\n"
         "  --scene KEY       begins with another scene\n"
         "  --taught          as for somebody who knows the game: no first scene, no tutorials\n"
         "  --developer-keys  lets parts of the screen obey the keys that developers try them with\n"
         "  --height N        the height of pictures without a window (960)\n"
         "  --notch N         as on a phone whose notch covers so much of the top\n"
         "\n"
         "What a script says, one line each:\n" +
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
    const auto next = [&]() -> std::string {
      if (i + 1 >= count) throw FormatError(word + " needs a value.");
      return words[++i];
    };
    const auto number = [&] {
      int64_t value = 0;
      const std::string text = next();
      if (!TryParseInt64(text, value) || value < 0)
        throw FormatError(word + " takes a whole number, not \"" + text + "\".");
      return value;
    };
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
