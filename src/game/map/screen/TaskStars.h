#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "engine/core/SceneObject.h"

namespace tansy {

struct TaskItem;

/// The stars over the map: one on the place of each task that the player can do next. A star shines if the
/// player has everything that the task costs. A tap on it opens the panel of the task.
class TaskStars {
 public:
  explicit TaskStars(Component& screen) : screen_(screen) {}

  /// Creates a star for each open task that doesn't have one yet. If the map has no place for a task, logs a
  /// warning and creates no stars for the tasks after it either.
  void RefreshAll();
  void RefreshRedPoints() const;
  /// Removes the star of a finished task.
  void DestroyOld(const std::string& taskId);
  void HideAll();
  void ShowAll();
  /// Removes all stars, for example when the map shows another saved game.
  void Clear();
  /// Whether the task has a star, or its star is being loaded.
  bool Has(const std::string& taskId) const { return stars_.Has(taskId); }
  /// Returns the parts of the screen, in pixels, that the visible stars take up.
  std::vector<Area> OnScreen() const;

 private:
  void Load(const std::string& taskId, const Ref<Node>& place);
  void AddStar(const std::string& taskId, Ref<SceneObject> star);

  Component& screen_;
  /// The stars by the ids of their tasks; null while a star is being loaded.
  OrderedMap<std::string, Ref<SceneObject>> stars_;
  /// Whether the stars are visible. If not, a star that is still being loaded is hidden as soon as it exists.
  bool areShown_ = true;
};

/// Animations for the marks over the map.
class MarkMoves {
 public:
  static void PopIn(const Ref<Node>& picture);
  /// Animates the picture until it has disappeared, then destroys `destroyed`, if it isn't null.
  static void PopOut(const Ref<Node>& picture, Ref<SceneObject> destroyed = nullptr);
  /// Sets whether the mark catches taps. A hidden mark must let them through to the map.
  static void SetTouchable(const SceneObject& mark, bool touchable);
};

}  // namespace tansy
