#pragma once

#include <functional>
#include <gtest/gtest.h>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Engine.h"
#include "engine/core/Scene.h"
#include "engine/core/SceneObject.h"
#include "engine/play/Eye.h"

namespace tansy {

/// Runs the real engine without a window, with a simulated clock, a fixed seed and an empty scene for each
/// test. An error in the log fails the test unless `ExpectError` announced it.
class EngineTest : public ::testing::Test {
 protected:
  /// An empty `contentFolder` stands for the game's own folder.
  explicit EngineTest(std::string contentFolder = "");
  ~EngineTest() override;

  /// Ends this run and starts another one with the same files after `secondsAway`, as if the player closed
  /// the game and opened it again. Calls `meanwhile` between the two runs.
  void Restart(double secondsAway = 0, const std::function<void()>& meanwhile = nullptr);
  /// Ends this run without telling the game, as a phone does that needs the memory.
  void Kill();
  const std::string& PersistentFolder() const { return options_.persistentFolder; }

  /// Steps frames of 1/60 s until `seconds` have passed; at least one frame.
  void Run(float seconds);
  void Frame() { Engine::Step(1.0f / 60); }

  /// Finds an object by its name, or by a path that begins at any object. Finds inactive objects, too. Fails
  /// the test if there is none.
  Ref<SceneObject> Object(std::string_view path);
  /// Presses and releases in the middle of the object, one frame each.
  void Tap(std::string_view path) { Tap(*Object(path)); }
  void Tap(const SceneObject& object);
  void Tap(Vec2 pixel);
  /// Presses, moves over a few frames, and releases.
  void Drag(Vec2 from, Vec2 to);
  static Vec2 MiddleOf(const SceneObject& object) { return Eye::MiddleOf(object); }

  /// Expects one logged error whose text contains `part`. The test fails if it doesn't come.
  void ExpectError(std::string part) { expected_.push_back(std::move(part)); }

  /// Events that the test noted, in order, for one comparison at the end.
  std::vector<std::string> happened;
  void Note(std::string what) { happened.push_back(std::move(what)); }

  /// Every warning and error so far.
  std::vector<std::string> log;

 private:
  void Listen();

  EngineOptions options_;
  std::vector<std::string> expected_;
  std::vector<std::string> unexpected_;
};

}  // namespace tansy
