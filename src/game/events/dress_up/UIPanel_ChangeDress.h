#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class DressIcon;

/// Chooses among the looks of a place that the player owns. The town stays bright and free behind it,
/// and wears each look that is tapped at once; only the green button keeps one.
class UIPanel_ChangeDress : public UIPanelBase {
 public:
  /// A cell for every look that the player may use.
  void RefreshUI();
  void refreshSelectIcon();

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;

  HAS_MEMBERS(UIPanel_ChangeDress)

 private:
  void Select(int32_t look);
  void Keep();
  /// On the town, without keeping it.
  void Show(int32_t look);
  void Clear();

  Ref<Rect> DressGroup;
  Ref<Button> btnClose, btnSure;

  std::string indicator;
  /// By the look that they show.
  std::map<int32_t, Ref<DressIcon>> dressItemDict;
  /// What the town is to wear when the panel goes, and what it wears now.
  int32_t SaveIndex = 0, SelectIndex = 0;
  /// Everybody has this one.
  int32_t DefaultIndex = 0;
};

}  // namespace tansy
