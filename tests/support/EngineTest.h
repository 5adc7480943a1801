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

/// Runs the real engine without a window: a simulated clock, a fixed seed and an
/// empty scene for each test. A line in the log that says error fails the test,
/// unless the test said that it would come.
class EngineTest : public ::testing::Test {
 protected:
  /// An empty content folder stands for the game's own.
  explicit EngineTest(std::string contentFolder = "");
  ~EngineTest() override;

  /// Ends this run and begins another with the same files, as a player does who
  /// closes the game and opens it again that much later. `meanwhile` runs while no game does.
  void Restart(double secondsAway = 0, const std::function<void()>& meanwhile = nullptr);
  /// Ends this run as a phone does that needs the memory, without a word to the game.
  void Kill();
  const std::string& PersistentFolder() const { return options_.persistentFolder; }

  /// Frames of 1/60 s until this much time has passed; one frame at least.
  void Run(float seconds);
  void Frame() { Engine::Step(1.0f / 60); }

  /// By name, or by a path that begins at any object; inactive objects too. Fails the
  /// test when there is none.
  Ref<SceneObject> Object(std::string_view path);
  /// Presses and releases at the middle of the object, a frame each.
  void Tap(std::string_view path) { Tap(*Object(path)); }
  void Tap(const SceneObject& object);
  void Tap(Vec2 pixel);
  /// Presses, moves in a few frames and releases.
  void Drag(Vec2 from, Vec2 to);
  static Vec2 MiddleOf(const SceneObject& object) { return Eye::MiddleOf(object); }

  /// One error whose text holds this must come, and is no failure.
  void ExpectError(std::string part) { expected_.push_back(std::move(part)); }

  /// What happened in time, for one comparison at the end.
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
