#pragma once

#include <string>

#include "base/Delegate.h"

namespace tansy {

/// Information about the program, and services of the device that it runs on.
class App {
 public:
  static int TargetFrameRate();
  static void SetTargetFrameRate(int framesPerSecond);
  static std::string Version();
  static std::string Platform() { return "Android"; }
  /// Returns the English name of the device's language, such as "Japanese" or "ChineseSimplified".
  static std::string SystemLanguage();
  /// Returns the device's language, usually with its country, such as "en-US" or "zh-TW".
  static std::string SystemCulture();
  /// Meant for phones, which report when they run short of memory. Never raised on a desktop.
  static Multicast<>& LowMemory();
  /// Copies the text to the clipboard.
  static void CopyText(const std::string& text);
  /// Opens a web page in the browser. Refuses URLs that are not HTTP or HTTPS.
  static void OpenUrl(const std::string& address);
};

}  // namespace tansy
