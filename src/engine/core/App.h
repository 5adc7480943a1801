#pragma once

#include <string>

#include "base/Delegate.h"

namespace tansy {

/// What the program knows of itself and of the device it runs on.
class App {
 public:
  static int TargetFrameRate();
  static void SetTargetFrameRate(int framesPerSecond);
  static std::string Version();
  static std::string Platform() { return "Android"; }
  /// The English name of the device's language, such as "English" or "Japanese".
  static std::string SystemLanguage();
  /// The same with the country, as "en-US" or "zh-TW".
  static std::string SystemCulture();
  /// The device runs short of memory. It may never say so.
  static Multicast<>& LowMemory();
  /// Raised when the progress can't be written. Listeners delete files that can be had again.
  static Multicast<>& DiskFull();
  /// To the clipboard.
  static void CopyText(const std::string& text);
  /// Shows a page in the browser. Takes http and https addresses only.
  static void OpenUrl(const std::string& address);
};

}  // namespace tansy
