#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "engine/core/SceneObject.h"

namespace tansy {

struct TaskItem;

/// The stars over the map: one on the place of each task that the player can do next. It shines when
/// he has what the task costs; a tap opens the task's tip.
class TaskStars {
 public:
  explicit TaskStars(Component& screen) : screen_(screen) {}

  /// Every open task gets its star. One whose place is missing keeps those after it waiting.
  void RefreshAll();
  void RefreshRedPoints() const;
  /// The task is done.
  void DestroyOld(const std::string& taskId);
  void HideAll();
  void ShowAll();
  /// Another player's town.
  void Clear();
  /// Whether the task has one, or will have in a moment.
  bool Has(const std::string& taskId) const { return stars_.Has(taskId); }
  /// Where the player sees them, in pixels.
  std::vector<Area> OnScreen() const;

 private:
  void Load(const std::string& taskId, const Ref<Node>& place);
  void Take(const std::string& taskId, Ref<SceneObject> star);

  Component& screen_;
  /// None while a star is still on its way.
  OrderedMap<std::string, Ref<SceneObject>> stars_;
  /// A star that comes while the player decorates waits with the others.
  bool areShown_ = true;
};

/// How marks of the map come and go.
class MarkMoves {
 public:
  static void PopIn(const Ref<Node>& picture);
  /// The object goes for good when it has shrunk, if it shall.
  static void PopOut(const Ref<Node>& picture, Ref<SceneObject> destroyed = nullptr);
  /// A mark that is hidden takes no taps.
  static void SetTouchable(const SceneObject& mark, bool touchable);
};

}  // namespace tansy
