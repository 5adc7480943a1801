#pragma once

#include <functional>
#include <gtest/gtest.h>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Engine.h"
#include "engine/core/Scene.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Texture.h"
#include "engine/play/Eye.h"

namespace tansy {

/// Runs the real engine without a window. Each test has a simulated clock, a fixed random seed and an empty
/// scene. A test fails if an error is logged that it didn't announce with `ExpectError`.
class EngineTest : public ::testing::Test {
 protected:
  /// If `contentFolder` is empty, the game's own content is used.
  explicit EngineTest(std::string contentFolder = "");
  ~EngineTest() override;

  /// Ends the engine and starts it again with the same files, as if the player had closed the game and opened
  /// it again after `secondsAway`. Calls `meanwhile` in between.
  void Restart(double secondsAway = 0, const std::function<void()>& meanwhile = nullptr);
  /// Restarts the engine as if the phone had killed the game: what the game saves while it ends is lost.
  void Kill();
  const std::string& PersistentFolder() const { return options_.persistentFolder; }

  /// Runs frames of 1/60 s each until `seconds` have passed. Runs at least one frame.
  void Run(float seconds);
  void Frame() { Engine::Step(1.0f / 60); }

  /// Returns the object with this name, or at this path, which can begin at any object. Also finds inactive
  /// objects. Fails the test if there is none.
  Ref<SceneObject> Object(std::string_view path);
  /// Presses in the middle of the object and releases a frame later.
  void Tap(std::string_view path) { Tap(*Object(path)); }
  void Tap(const SceneObject& object);
  void Tap(Vec2 pixel);
  /// Presses at `from`, moves to `to` over a few frames, and releases there.
  void Drag(Vec2 from, Vec2 to);
  static Vec2 MiddleOf(const SceneObject& object) { return Eye::MiddleOf(object); }

  /// Returns the largest difference of any colour channel between two pictures of the same size.
  static int Difference(const Texture& one, const Texture& other);

  /// Announces an error whose text contains `part`. The test fails if it isn't logged.
  void ExpectError(std::string part) { expected_.push_back(std::move(part)); }

  /// The events that the test has noted, in order. Compare them once, at the end of the test.
  std::vector<std::string> happened;
  void Note(std::string what) { happened.push_back(std::move(what)); }
  /// Returns the events in `happened`, and empties the list.
  std::vector<std::string> Happened() { return std::exchange(happened, {}); }

  /// All warnings and errors that were logged so far.
  std::vector<std::string> log;

 private:
  void Listen();

  EngineOptions options_;
  std::vector<std::string> expected_;
  std::vector<std::string> unexpected_;
};

}  // namespace tansy
