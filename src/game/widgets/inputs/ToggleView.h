#pragma once

#include <cstdint>
#include <vector>

#include "engine/ui/controls/Toggle.h"
#include "game/widgets/inputs/AutoScrollWindow.h"

namespace tansy {

/// The dots below a carousel, one for each page. The dot of the current page is on. A tap on a dot scrolls
/// the carousel to its page.
class ToggleView : public Component {
 public:
  /// Shows `count` dots for the pages of a carousel.
  void RefreshToggles(Ref<AutoScrollWindow> autoScrollWindow1, int32_t count);
  void InitToggle(int32_t index);
  void ShowToggle(int32_t page);
  void ChangePage(bool on);

  std::vector<Ref<Toggle>> toggleList;
  Ref<ToggleGroup> toggleGroup;
  Ref<AutoScrollWindow> autoScrollWindow;
  /// The dot that was switched on last.
  Ref<Toggle> toggle;
  int32_t pageCount = 0;
  /// `parent` and `nowPage` can be set in templates, but have no effect.
  Ref<Node> parent;
  int32_t nowPage = 0;

  HAS_MEMBERS(ToggleView)
};

}  // namespace tansy
