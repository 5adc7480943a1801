#include "device/NativeNotices.h"

#include <fcntl.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>
#include <utility>

#include "base/Utf.h"
#include "engine/core/Clock.h"

namespace tansy {

namespace {

std::string TimerOf(const std::string& key) { return "tansy-brae-" + key; }

/// Quotes a text for the arguments of `gdbus`, so that none of its characters has a special meaning.
std::string Quoted(const std::string& text) {
  return "'" + ReplaceAll(ReplaceAll(text, "\\", "\\\\"), "'", "\\'") + "'";
}

/// Runs a program and waits until it ends.
void Run(std::vector<std::string> words) {
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);

  // Keeps the program's output out of the player's terminal.
  posix_spawn_file_actions_t silence;
  posix_spawn_file_actions_init(&silence);
  for (const int output : {STDOUT_FILENO, STDERR_FILENO})
    posix_spawn_file_actions_addopen(&silence, output, "/dev/null", O_WRONLY, 0);
  pid_t program = 0;
  if (posix_spawnp(&program, arguments[0], &silence, nullptr, arguments.data(), environ) == 0)
    waitpid(program, nullptr, 0);
  posix_spawn_file_actions_destroy(&silence);
}

}  // namespace

void NativeNotices::Schedule(const std::string& key, int seconds, const std::string& title,
                             const std::string& text) {
  // The timer is set to a calendar time and not to a duration, because a duration would not count the time
  // during which the machine sleeps.
  const std::string moment = "@" + std::to_string(Clock::UtcNow().UnixSeconds() + seconds);
  changed_[TimerOf(key)] = {"systemd-run",
                            "--user",
                            "--collect",
                            "--unit=" + TimerOf(key),
                            "--on-calendar=" + moment,
                            "--timer-property=AccuracySec=1s",
                            "gdbus",
                            "call",
                            "--session",
                            "--dest=org.freedesktop.Notifications",
                            "--object-path=/org/freedesktop/Notifications",
                            "--method=org.freedesktop.Notifications.Notify",
                            "'Tansy Brae'",
                            "uint32 0",
                            "''",
                            Quoted(title),
                            Quoted(text),
                            "@as []",
                            "@a{sv} {}",
                            "int32 -1"};
}

void NativeNotices::Cancel(const std::string& key) { changed_[TimerOf(key)].clear(); }

void NativeNotices::ApplyChanges() {
  // A shell script that stops the timer named by its first argument, and then runs its remaining arguments as
  // a command, if there are any. The texts of the notification are arguments, too, and no part of the script,
  // so the shell can't execute them.
  constexpr const char* Script =
      "timeout 2 systemctl --user stop \"$0.timer\"; [ $# -eq 0 ] || exec timeout 2 \"$@\"";
  for (auto& [timer, command] : std::exchange(changed_, {})) {
    // `setsid` starts the command in a session of its own, so that it isn't ended together with the game or
    // its terminal.
    std::vector<std::string> words{"setsid", "--fork", "sh", "-c", Script, timer};
    words.insert(words.end(), command.begin(), command.end());
    Run(std::move(words));
  }
}

}  // namespace tansy
