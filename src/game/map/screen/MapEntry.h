#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"

namespace tansy {

/// A button at the edge of the town's map, and what its feature says of it. Only the tap is needed:
/// what has no rule stays as the template has it.
struct MapEntry {
  Ref<Button> button;
  std::function<void()> tap;
  std::function<bool()> isShown;
  /// Something waits there.
  std::function<bool()> hasNews;
  /// The time that is left, or a name.
  std::function<std::string()> label;
};

/// The buttons of the map's screen. Each feature adds its own; they are looked after once a second,
/// and only what has changed is touched.
class MapEntries {
 public:
  /// Nothing for a button that the template lacks.
  void Add(MapEntry entry);
  void Refresh() const;

 private:
  struct Shown {
    MapEntry entry;
    Ref<SceneObject> badge;
    Ref<Text> label;
  };

  std::vector<Shown> entries_;
};

}  // namespace tansy
