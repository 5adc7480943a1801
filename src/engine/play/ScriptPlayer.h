#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/core/SceneObject.h"

namespace tansy {

/// Does what a play script says: with one finger, an eye and a calendar, on the engine
/// that runs. Each operation returns what went wrong, and an empty text when all went well.
class ScriptPlayer {
 public:
  using Problem = std::string;
  /// An object by name or path, or else a point.
  struct Place {
    std::string name;
    /// Units of the interface from the lower left.
    Vec2 point{0, 0};
  };

  /// Pictures go to the folder. `open` opens the game again after it was left.
  ScriptPlayer(std::string folder, std::function<void()> open);

  Problem Wait(double seconds);
  Problem Until(const std::string& name);
  Problem Expect(const std::string& name, const std::optional<std::string>& text);
  /// The texts there, in every language.
  Problem Read(const std::string& name);

  Problem Tap(const Place& place);
  Problem Drag(const Place& from, const Place& to);
  /// Leaves the finger where the drag ends.
  Problem Hold(const Place& from, const Place& to);
  Problem Release();
  Problem Back();
  Problem Away(double seconds);

  /// In place of the one that is open.
  Problem OpenScene(const std::string& key);
  Problem SetWindow(int width, int height);
  /// The game is opened anew in it.
  Problem SetLanguage(const std::string& nameOrCode);
  /// Of the whole window, with the bars beside the game's picture.
  Problem TakePicture(const std::string& name);

  /// Simulated seconds so far.
  double Played() const { return static_cast<double>(frames_) / FramesPerSecond; }
  std::string PathOf(const std::string& file) const;

 private:
  static constexpr int FramesPerSecond = 60;

  void Frame();
  /// Where a finger meets the place.
  Problem Reach(const Place& place, Vec2& pixel) const;
  /// Where it lies, whatever lies on top.
  static Problem Locate(const Place& place, Vec2& pixel);

  std::string folder_;
  std::function<void()> open_;
  int64_t frames_ = 0;
  int width_;
  int height_;
  /// Where the finger is while it is down.
  std::optional<Vec2> finger_;
};

}  // namespace tansy
