#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/core/SceneObject.h"

namespace tansy {

/// Carries out the commands of a play script on the running engine. Each operation returns a description of
/// what went wrong, or an empty string if it succeeded.
class ScriptPlayer {
 public:
  using Problem = std::string;
  /// A place on the screen: the middle of the object with this name or path, or `point` if `name` is empty.
  struct Place {
    std::string name;
    /// In units of the interface, from the lower left corner of the screen.
    Vec2 point{0, 0};
  };

  /// Pictures are saved in `folder`. `open` is called after each restart of the engine, and has to open the
  /// game.
  ScriptPlayer(std::string folder, std::function<void()> open);

  Problem Wait(double seconds);
  Problem WaitUntilSeen(const std::string& name);
  Problem Expect(const std::string& name, const std::optional<std::string>& text);
  /// Checks in every language that the object's texts are large enough, fit into their places and are not
  /// covered.
  Problem CheckTexts(const std::string& name);

  Problem Tap(const Place& place);
  Problem Drag(const Place& from, const Place& to);
  /// Moves the finger like `Drag`, but does not lift it at the end.
  Problem DragAndHold(const Place& from, const Place& to);
  Problem Release();
  Problem PressBack();
  Problem LeaveFor(double seconds);

  /// Loads the scene with this key in place of the current one.
  Problem OpenScene(const std::string& key);
  Problem SetWindow(int width, int height);
  /// Restarts the game in this language.
  Problem SetLanguage(const std::string& nameOrCode);
  /// Saves a picture of the whole window, including the bars at the sides of the game.
  Problem TakePicture(const std::string& name);

  /// Returns the simulated seconds that have been played so far.
  double Played() const { return static_cast<double>(frames_) / FramesPerSecond; }
  std::string PathOf(const std::string& file) const;

 private:
  static constexpr int FramesPerSecond = 60;

  void Frame();
  /// Finds a pixel at which a finger reaches the place. Fails if other objects cover the place.
  Problem FindTouchablePixel(const Place& place, Vec2& pixel) const;
  /// Sets `pixel` to the position of the place on the screen, even if other objects cover it.
  static Problem FindPixel(const Place& place, Vec2& pixel);

  std::string folder_;
  std::function<void()> open_;
  int64_t frames_ = 0;
  int width_;
  int height_;
  /// The finger's position in pixels of the screen; empty while no finger is down.
  std::optional<Vec2> finger_;
};

}  // namespace tansy
