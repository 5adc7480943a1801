#pragma once

#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/dungeons/PlotDefinition.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class ImageSpritesContainer;

/// The parts of the story that the player has unlocked on a side board, one on each page.
class UIPanel_Plot : public UIPanelBase {
 public:
  Ref<Button> Btn_Close, Btn_TweenLeft, Btn_TweenRight;
  Ref<Text> t_Title, t_Name, t_Desc;
  /// The dots that show which page is open. `tipItemBgs` has a dot for each page. `tipItems` has a highlight
  /// for each dot; only the highlight of the current page is visible.
  std::vector<Ref<SceneObject>> tipItemBgs, tipItems;
  Ref<Image> img_icon;
  Ref<ImageSpritesContainer> ImageSprites;
  std::vector<PlotDefinition> plotDefinitionList;
  std::string dungeonType;
  int32_t curIndex = -1;

  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_Plot)

 private:
  /// Moves by a number of pages; negative numbers move back. The first page follows after the last one.
  void TurnPages(int32_t pages);
  void ShowPage(int32_t index);
};

}  // namespace tansy
