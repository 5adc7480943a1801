#include "game/widgets/inputs/ToggleView.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Numbers.h"

namespace tansy {

COMPONENT(ToggleView)
MEMBERS_OF(ToggleView, toggleList, toggleGroup, autoScrollWindow, pageCount, parent, nowPage)

void ToggleView::RefreshToggles(Ref<AutoScrollWindow> autoScrollWindow1, int32_t count) {
  autoScrollWindow = autoScrollWindow1;
  pageCount = count;
  const auto dots = static_cast<int32_t>(toggleList.size());
  if (count > dots)
    Log::Warning(Object().Path() + " has " + std::to_string(dots) + " dots for " + std::to_string(count) +
                 " pages");
  for (int32_t i = 0; i < std::min(count, dots); ++i) InitToggle(i);
  for (size_t i = static_cast<size_t>(count); i < toggleList.size(); ++i)
    toggleList[i]->Object().SetActive(false);
  autoScrollWindow->OnIndexChange = {this, &ToggleView::ShowToggle};
  // Also update the dots when the carousel stops. If the player taps a dot while the carousel is moving, the
  // tap switches the dot on, but the carousel may stop at another page.
  autoScrollWindow->OnRest = {this, &ToggleView::ShowToggle};
  toggle = toggleGroup->FirstOn();
  if (toggle) ShowToggle(0);
}

void ToggleView::InitToggle(int32_t index) {
  const Ref<Toggle> dot = toggleList.at(static_cast<size_t>(index));
  dot->Object().SetActive(true);
  dot->SetGroup(toggleGroup);
  dot->Object().SetName(std::to_string(index));
  dot->Changed.Remove(this, &ToggleView::ChangePage);
  dot->Changed.Add(this, &ToggleView::ChangePage);
}

void ToggleView::ShowToggle(int32_t page) {
  for (int32_t i = 0; i < pageCount && i < std::ssize(toggleList); ++i)
    toggleList[static_cast<size_t>(i)]->SetOn(i == page);
}

void ToggleView::ChangePage(bool on) {
  if (!on) return;
  toggle = toggleGroup->FirstOn();
  int32_t page = 0;
  if (!toggle || !TryParseInt32(toggle->Name(), page)) return;
  autoScrollWindow->MoveToIndex(page);
  autoScrollWindow->ClearTime();
}

}  // namespace tansy
