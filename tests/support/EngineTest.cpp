/*
 * Gives a test a running engine with a temporary folder of its own, steps it frame by frame and
 * turns surprises in the log into test failures. The log listener is installed before the engine
 * starts and removed after it has quit, so errors from both phases count. It sorts errors into two
 * lists, which the destructor reports. Taps and drags run a frame after each change of the input,
 * so that the engine sees the changes one by one.
 */
#include "support/EngineTest.h"

#include <algorithm>
#include <filesystem>
#include <unistd.h>

#include "base/Log.h"
#include "engine/input/Input.h"
#include "engine/play/LeaveAndReturn.h"

namespace tansy {

namespace {

// `mkdtemp` replaces the six X in place, so the pattern must be a writable string. If it fails,
// the result is empty.
std::string NewFolder() {
  std::string pattern = (std::filesystem::temp_directory_path() / "tansy-test-XXXXXX").string();
  return mkdtemp(pattern.data()) ? pattern : std::string();
}

}  // namespace

EngineTest::EngineTest(std::string contentFolder) {
  options_.contentFolder = contentFolder.empty() ? TANSY_CONTENT_FOLDER : std::move(contentFolder);
  options_.persistentFolder = NewFolder();
  Listen();
  Engine::Start(options_);
}

EngineTest::~EngineTest() {
  Engine::Quit();
  Log::SetListener(nullptr);
  std::error_code ignored;
  std::filesystem::remove_all(options_.persistentFolder, ignored);
  for (const std::string& text : unexpected_) ADD_FAILURE() << "Unexpected error in the log: " << text;
  for (const std::string& part : expected_) ADD_FAILURE() << "An announced error was not logged: " << part;
}

void EngineTest::Listen() {
  Log::SetListener([this](LogLevel level, std::string_view text) {
    if (level == LogLevel::Info) return;
    log.emplace_back(text);
    if (level != LogLevel::Error) return;
    // An announcement covers a single error, because the first match uses it up: if an error is
    // announced once and logged twice, the second one is unexpected. It must be announced before
    // it is logged.
    const auto expected = std::find_if(expected_.begin(), expected_.end(), [text](const std::string& part) {
      return text.find(part) != std::string_view::npos;
    });
    if (expected != expected_.end())
      expected_.erase(expected);
    else
      unexpected_.emplace_back(text);
  });
}

void EngineTest::Restart(double secondsAway, const std::function<void()>& meanwhile) {
  LeaveAndReturn(secondsAway, meanwhile);
}

void EngineTest::Kill() {
  // Copy the files now and restore them later, because the engine still writes to them while it ends.
  namespace fs = std::filesystem;
  const fs::path folder = PersistentFolder(), asItWas = PersistentFolder() + "-as-it-was";
  fs::copy(folder, asItWas, fs::copy_options::recursive);
  LeaveAndReturn(0, [&] {
    fs::remove_all(folder);
    fs::rename(asItWas, folder);
  });
}

void EngineTest::Run(float seconds) {
  // Rounds to the nearest frame: 0.1 s are 6 frames, while 0.001 s would be 0 and is raised to 1.
  const int frames = std::max(1, static_cast<int>(std::lround(seconds * 60)));
  for (int i = 0; i < frames; ++i) Frame();
}

Ref<SceneObject> EngineTest::Object(std::string_view path) {
  const std::vector<Ref<SceneObject>> found = Eye::FindAll(path, Search::All);
  if (!found.empty()) return found.front();
  ADD_FAILURE() << "The scene has no object " << path;
  return {};
}

void EngineTest::Tap(const SceneObject& object) { Tap(MiddleOf(object)); }

void EngineTest::Tap(Vec2 pixel) {
  Input::Press(0, pixel);
  Frame();
  Input::Release(0, pixel);
  Frame();
}

void EngineTest::Drag(Vec2 from, Vec2 to) {
  Input::Press(0, from);
  Frame();
  // A drag from x = 0 to 100 stops at 25, 50, 75 and 100, so the pointer is at `to` a frame before
  // the release.
  for (const float share : {0.25f, 0.5f, 0.75f, 1.0f}) {
    Input::Move(0, from + (to - from) * share);
    Frame();
  }
  Input::Release(0, to);
  Frame();
}

int EngineTest::Difference(const Texture& one, const Texture& other) {
  int most = 0;
  for (int y = 0; y < one.Height(); ++y)
    for (int x = 0; x < one.Width(); ++x) {
      const Pixel a = one.Get(x, y), b = other.Get(x, y);
      most = std::max({most, std::abs(a.r - b.r), std::abs(a.g - b.g), std::abs(a.b - b.b)});
    }
  return most;
}

}  // namespace tansy
