#pragma once

#include <string>
#include <vector>

#include "engine/ui/controls/RecyclingList.h"
#include "game/events/cards/CollectCardDefinition.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Image;
class Text;
class UI_ChooseCardGroup;

/// Lets the player choose the card that a joker becomes, in a list of all groups.
class UIPanel_JokerCardChoose : public UIPanelBase, public RecyclingSource {
 public:
  Ref<Button> btn_Close, btn_ShowTip;
  Ref<SceneObject> commomCard, goldCard;
  Ref<RecyclingList> scrollRect;
  /// The template of the rows.
  Ref<UI_ChooseCardGroup> cardGroup;
  Ref<Button> btn_OnlyShowDontHaveCard;
  Ref<SceneObject> OnlyShowDontHaveCardTag;
  Ref<Text> t_CountDownTime, t_ChooseYouWant, t_OnlyShowLack;
  /// Shown if the list is empty, with the reason why there is nothing to choose.
  Ref<SceneObject> nothing;
  Ref<Image> img_Nothing;
  Ref<Text> t_Nothing;

  std::string jokerCardName;
  bool isGoldJoker = false;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void InitUI();
  /// Fills the list with the groups that have cards to choose.
  void CreateFrame();
  void RefreshUI();
  void RefreshLeftTime();

  int GetNumberOfCells(RecyclingView& /*view*/) override { return static_cast<int>(groups_.size()); }
  float GetCellViewSize(RecyclingView& view, int dataIndex) override;
  Ref<RecyclingCell> GetCellView(RecyclingView& view, int dataIndex, int cellIndex) override;

  HAS_MEMBERS(UIPanel_JokerCardChoose)

 private:
  void ShowNothing();

  std::vector<CardGroupData> groups_;
};

}  // namespace tansy
