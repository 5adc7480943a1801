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
  /// Returns the English name of the device's language, such as "English" or "Japanese".
  static std::string SystemLanguage();
  /// Returns the device's language with its country, such as "en-US" or "zh-TW".
  static std::string SystemCulture();
  /// Raised when the device runs short of memory. Some devices never report that.
  static Multicast<>& LowMemory();
  /// Raised when the progress can't be written because the disk is
  /// full. Listeners delete files that can be restored.
  static Multicast<>& DiskFull();
  /// Copies the text to the clipboard.
  static void CopyText(const std::string& text);
  /// Opens a web page in the browser. Refuses addresses that are not http or https.
  static void OpenUrl(const std::string& address);
};

}  // namespace tansy
