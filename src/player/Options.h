#pragma once

#include <cstdint>
#include <string>

namespace tansy {

/// What was asked for on the command line.
struct Options {
  bool headless = false;
  bool help = false;
  std::string script;
  std::string pictures = "build/pictures";
  std::string content;
  std::string save;
  std::string scene;
  bool taught = false;
  uint64_t seed = 0;
  int height = 960;
  int notch = 0;

  /// Whether these words ask for a run without a window, be the others right or wrong.
  static bool AreHeadless(int count, char** words);
  /// Raises a FormatError for an option that the program does not know.
  static Options Read(int count, char** words);
  static std::string Help();
};

}  // namespace tansy
