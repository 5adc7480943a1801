#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/controls/Toggle.h"
#include "game/widgets/inputs/AutoScrollWindow.h"

namespace tansy {

/// The dots below a carousel: one for each page, of which that of the current page is on.
/// Tapping one turns the carousel there.
class ToggleView : public Component {
 public:
  /// Shows so many of the dots for this carousel.
  void RefreshToggles(Ref<AutoScrollWindow> autoScrollWindow1, int32_t count);
  void InitToggle(int32_t index);
  void ShowToggle(int32_t page);
  void ChangePage(bool on);

  std::vector<Ref<Toggle>> toggleList;
  Ref<ToggleGroup> toggleGroup;
  Ref<AutoScrollWindow> autoScrollWindow;
  /// The dot that was on when somebody last looked.
  Ref<Toggle> toggle;
  int32_t pageCount = 0;
  /// Nothing reads these; templates may name them.
  Ref<Node> parent;
  int32_t nowPage = 0;

  HAS_MEMBERS(ToggleView)
};

}  // namespace tansy
