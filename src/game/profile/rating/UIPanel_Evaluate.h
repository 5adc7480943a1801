#pragma once

#include <cstdint>
#include <vector>

#include "base/RunState.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;

/// The panel on which the player rates the game with 1 to 5 stars. A good rating opens the game's page in the
/// app store. After a low rating, `UIPanel_Suggest` asks what could be better.
class UIPanel_Evaluate : public UIPanelBase {
 public:
  Ref<Text> t_Title;
  Ref<Button> btn_Close;
  Ref<Text> t_Desc;
  Ref<Button> btn_Rate;
  Ref<Text> t_Rate;
  /// The five buttons for the ratings from 1 to 5 stars.
  std::vector<Ref<Button>> btn_Star;
  /// The stars that appear on the buttons.
  std::vector<Ref<Node>> star;

  /// The number of stars that the player has chosen last; 5 if they haven't chosen any since the game was
  /// started.
  struct Rating {
    int32_t stars = 5;
  };
  static inline RunState<Rating> starNum;
  /// Number of visible stars.
  int showStar = 0;

  void OnInitUI() override;
  Routine OnShowUI() override;

  void StarBtnClick(int index);
  /// Shows or hides stars one after another, until the first `num` stars are visible. The animation starts
  /// after `delay` seconds.
  void PlayStarAction(int num, float delay);
  void ResetSatr();
  void RateBtnClick();

  HAS_MEMBERS(UIPanel_Evaluate)
};

}  // namespace tansy
