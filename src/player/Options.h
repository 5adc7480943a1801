#pragma once

#include <cstdint>
#include <string>

namespace tansy {

/// The options from the command line. `Help` explains each of them.
struct Options {
  bool headless = false;
  bool help = false;
  std::string script;
  std::string pictures = "build/pictures";
  std::string content;
  std::string save;
  std::string scene;
  bool taught = false;
  bool developerKeys = false;
  uint64_t seed = 0;
  int height = 960;
  int notch = 0;

  /// Returns whether the command line asks to run the game without a window. Unlike `Read`, it never throws,
  /// so it can be used when the command line is invalid.
  static bool AreHeadless(int count, char** words);
  /// Reads the command line. Raises a FormatError for an unknown option or an invalid value.
  static Options Read(int count, char** words);
  static std::string Help();
};

}  // namespace tansy
