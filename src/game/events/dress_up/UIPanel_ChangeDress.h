#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class DressIcon;

/// Lets the player change the look of an object in the town to another one that they own. The town stays
/// visible and shows a tapped look immediately. Only `btnSure` saves the choice.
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
  void SaveAndClose();
  /// Shows a look in the town without saving it.
  void Show(int32_t look);
  void Clear();

  Ref<Rect> DressGroup;
  Ref<Button> btnClose, btnSure;

  std::string indicator;
  /// The cells by the index of their look.
  std::map<int32_t, Ref<DressIcon>> dressItemDict;
  /// The indexes of the saved look and of the look that is shown now.
  int32_t SaveIndex = 0, SelectIndex = 0;
  /// The index of the look that every player has.
  int32_t DefaultIndex = 0;
};

}  // namespace tansy
