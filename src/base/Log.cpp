#include "base/Log.h"

#include <cstdio>
#include <mutex>
#include <utility>

namespace tansy {

bool Log::Enabled = true;

namespace {

Log::Listener Listening;

void Write(LogLevel level, std::string_view text) {
  // Lets only one thread write at a time, because painting and loading threads log warnings, too. The mutex
  // is recursive, because a listener may log.
  static std::recursive_mutex writing;
  const std::lock_guard lock(writing);
  if (level != LogLevel::Error && !Log::Enabled) return;
  if (Listening) {
    Listening(level, text);
    return;
  }
  static constexpr std::string_view Marks[] = {"", "[warning] ", "[error] "};
  // The whole line is written in one call, so that no output of another program gets in between.
  const std::string line = std::string(Marks[static_cast<int>(level)]).append(text).append("\n");
  std::fwrite(line.data(), 1, line.size(), stderr);
}

}  // namespace

void Log::Info(std::string_view text) { Write(LogLevel::Info, text); }
void Log::Warning(std::string_view text) { Write(LogLevel::Warning, text); }
void Log::Error(std::string_view text) { Write(LogLevel::Error, text); }
Log::Listener Log::SetListener(Listener listener) { return std::exchange(Listening, std::move(listener)); }

}  // namespace tansy
