#include <SDL_hints.h>
#include <SDL_messagebox.h>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <optional>
#include <thread>
#include <unistd.h>

#include "base/Errors.h"
#include "device/NativeSdk.h"
#include "engine/assets/Assets.h"
#include "engine/core/App.h"
#include "engine/core/Engine.h"
#include "engine/core/FramePace.h"
#include "engine/core/Scene.h"
#include "engine/core/Screen.h"
#include "engine/files/Files.h"
#include "engine/files/Prefs.h"
#include "engine/input/Input.h"
#include "engine/play/PlayScript.h"
#include "engine/play/ScriptPlayer.h"
#include "game/shell/manager/GameLoader.h"
#include "player/Options.h"
#include "player/Window.h"

namespace tansy {

namespace {

/// The most seconds that a frame can count for. This is much less than the time in which a second tap on a
/// price is ignored (see `TapRest`). Otherwise, a double tap would buy twice if the game hangs after the
/// first purchase.
constexpr float LongestFrame = 0.25f;
constexpr const char* FirstScene = "Start";

namespace fs = std::filesystem;

/// Sets the handler for the signals that ask the program to end. Signals that are already ignored stay
/// ignored. So a game that was started with nohup continues after its terminal is closed.
void HandleEnding(void (*handler)(int)) {
  for (const int ending : {SIGHUP, SIGINT, SIGTERM})
    if (std::signal(ending, handler) == SIG_IGN) std::signal(ending, SIG_IGN);
}

/// A temporary folder for the player's progress. When the game runs without a window, it uses this folder by
/// default, so that experiments don't change the real progress. Deleted when the program ends. Only one
/// instance may exist at a time.
class TemporaryFolder {
 public:
  TemporaryFolder() {
    path_ = (fs::temp_directory_path() / "tansy-brae-headless-XXXXXX").string();
    if (!mkdtemp(path_.data())) throw UsageError("The folder " + path_ + " can't be made.");
    HandleEnding(&Interrupt);
  }
  ~TemporaryFolder() { Delete(); }
  TemporaryFolder(const TemporaryFolder&) = delete;
  const std::string& Path() const { return path_; }

  /// Ends the program if a signal has asked for it. Called after each frame,
  /// when nothing is being written to the folder.
  static void LeaveIfInterrupted() {
    if (!interruption_) return;
    Delete();
    std::raise(interruption_);
  }

 private:
  static void Delete() {
    std::error_code error;
    fs::remove_all(path_, error);
  }
  /// Stores the signal for LeaveIfInterrupted. A second signal ends the program immediately, in case a frame
  /// never ends.
  static void Interrupt(int signal) {
    interruption_ = signal;
    std::signal(signal, SIG_DFL);
  }
  static inline std::string path_;
  static inline volatile std::sig_atomic_t interruption_ = 0;
};

/// Returns the default folder for the player's progress.
std::string PlayersFolder() {
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data)
    return (fs::path(data) / "tansy-brae").string();
  const char* home = std::getenv("HOME");
  return (fs::path(home ? home : ".") / ".local/share/tansy-brae").string();
}

/// Starts the game. The options `--taught` and `--scene` skip the intro and the tutorials, and `--scene` also
/// opens a panel or scene. With one of these options and without a window, returns only after the game has
/// started, so that a script can begin.
void OpenGame(const Options& options) {
  const std::string first = options.scene.empty() ? FirstScene : options.scene;
  if (!Assets::Has(first))
    throw UsageError("The game can't begin: there is no \"" + first + "\" in its content folder " +
                     Engine::Options().contentFolder + ".");
  Engine::WriteDown().Add(&TemporaryFolder::LeaveIfInterrupted);
  Screen::SetCovered(options.notch, 0);
  // Opens the files with the player's progress and settings. If one can't be opened, the program ends here.
  // Otherwise, the game would start without them.
  NativeSdk::Get();
  Prefs::Flush();
  if (options.scene.empty() && !options.taught) return Scene::Load(FirstScene);
  const Ref<GameLoader> start = GameLoader::Begin(options.scene);
  while (options.headless && !start->IsOver()) Engine::Step(1.0f / 60);
}

bool PlayFile(const Options& options) {
  std::ifstream file(options.script);
  if (!file) throw FormatError(options.script + " can't be read.");
  PlayScript script(std::string(std::istreambuf_iterator<char>(file), {}));
  ScriptPlayer player(options.pictures, [&options] { OpenGame(options); });
  if (script.Run(player)) return true;
  std::cerr << options.script << ": " << script.Problem() << "\n";
  return false;
}

FramePace::Clock RealClock() {
  using Time = std::chrono::steady_clock;
  using Seconds = std::chrono::duration<double>;
  return {[] { return Seconds(Time::now().time_since_epoch()).count(); },
          [](double time) {
            std::this_thread::sleep_until(
                Time::time_point(std::chrono::duration_cast<Time::duration>(Seconds(time))));
          }};
}

volatile std::sig_atomic_t IsEndWanted = 0;

/// Makes the game save and quit when a signal asks it to end. Further signals do not interrupt the saving.
void EndInOrder() {
  HandleEnding([](int) { IsEndWanted = 1; });
  // When the terminal is closed, writing to the log may fail and send SIGPIPE, before the signal to end
  // arrives. SIGPIPE would end the program without saving.
  std::signal(SIGPIPE, SIG_IGN);
}

/// Runs the game at its frame rate, until the window is closed, a signal arrives or the game asks to quit.
void PlayInWindow() {
  EndInOrder();
  Window window;
  FramePace pace(RealClock());
  while (window.HandleEvents() && !IsEndWanted && !Engine::QuitRequested()) {
    if (Engine::IsPaused()) {
      // While the game is paused, no frames run. The loop still checks for signals twice a second.
      window.WaitForEvents(0.5);
      continue;
    }
    Engine::Step(std::min(pace.Next(App::TargetFrameRate(), window.RefreshRate()), LongestFrame));
    pace.Wait();
    window.Show();
    // Skips every second frame while the player does nothing and little moves, to save energy.
    if (window.IsCalm()) window.WaitForEvents(pace.UntilNext(App::TargetFrameRate()));
  }
}

int Play(const Options& options) {
  std::optional<TemporaryFolder> temporary;
  if (options.headless && options.save.empty()) temporary.emplace();
  const std::string save = temporary              ? temporary->Path()
                           : options.save.empty() ? PlayersFolder()
                                                  : options.save;
  if (!Files::MakeFolder(save))
    throw UsageError("There is no place for your progress: the folder " + save + " can't be made.");

  EngineOptions engine;
  engine.contentFolder =
      options.content.empty() ? TANSY_CONTENT_FOLDER : std::filesystem::absolute(options.content).string();
  engine.persistentFolder = save;
  engine.window = !options.headless;
  engine.simulated = options.headless;
  engine.seed = options.seed ? options.seed : options.headless ? 1 : 0;
  engine.height = options.height;
  engine.width = options.height * 9 / 16;
  Engine::Start(engine);
  Input::AllowDeveloperKeys(options.developerKeys);
  OpenGame(options);

  bool success = true;
  if (!options.script.empty())
    success = PlayFile(options);
  else if (!options.headless)
    PlayInWindow();
  else
    throw FormatError("A run without a window needs a --script.");
  Engine::Quit();
  if (success && !options.script.empty())
    std::cout << "The script was played to its end. Pictures it took lie in " << options.pictures << ".\n";
  return success ? EXIT_SUCCESS : EXIT_FAILURE;
}

}  // namespace
}  // namespace tansy

int main(int count, char** words) {
  // Sets the name that the desktop shows for the game, for example in its volume control.
  SDL_SetHint(SDL_HINT_APP_NAME, "Tansy Brae");
  try {
    const tansy::Options options = tansy::Options::Read(count, words);
    if (options.help) {
      std::cout << tansy::Options::Help();
      return EXIT_SUCCESS;
    }
    return tansy::Play(options);
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    // If the player started the game by its icon, there is no terminal to show the error, so it is shown in a
    // window.
    const bool hasTerminal = isatty(STDIN_FILENO) || isatty(STDERR_FILENO);
    if (!hasTerminal && !tansy::Options::AreHeadless(count, words))
      SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Tansy Brae", error.what(), nullptr);
    return EXIT_FAILURE;
  }
}
