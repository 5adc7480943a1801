#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class DressIcon;

/// The choice among the player's looks for a place in the town. The town stays visible and shows a tapped
/// look at once. Only `btnSure` saves the choice.
class UIPanel_ChangeDress : public UIPanelBase {
 public:
  /// Creates a cell for each look that the player can use.
  void RefreshUI();
  void refreshSelectIcon();

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;

  HAS_MEMBERS(UIPanel_ChangeDress)

 private:
  void Select(int32_t look);
  void Keep();
  /// Shows a look in the town without saving it.
  void Show(int32_t look);
  void Clear();

  Ref<Rect> DressGroup;
  Ref<Button> btnClose, btnSure;

  std::string indicator;
  /// The cells by their look.
  std::map<int32_t, Ref<DressIcon>> dressItemDict;
  /// The saved look, and the look shown now.
  int32_t SaveIndex = 0, SelectIndex = 0;
  /// The look that every player has.
  int32_t DefaultIndex = 0;
};

}  // namespace tansy
