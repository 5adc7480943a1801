#pragma once

#include <cstdint>
#include <vector>

#include "base/RunState.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;

/// Asks how the player likes the game. Whoever gives many stars is led to the store, to say so there
/// as well; the others may tell what could be better.
class UIPanel_Evaluate : public UIPanelBase {
 public:
  Ref<Text> t_Title;
  Ref<Button> btn_Close;
  Ref<Text> t_Desc;
  Ref<Button> btn_Rate;
  Ref<Text> t_Rate;
  /// The places of the stars, and the stars themselves, which come and go.
  std::vector<Ref<Button>> btn_Star;
  std::vector<Ref<Node>> star;

  /// The last rating of this run.
  struct Rating {
    int32_t stars = 5;
  };
  static inline RunState<Rating> starNum;
  /// How many stars show.
  int showStar = 0;

  /// Whether the player has rated the game before; then nobody asks by himself again.
  static bool IsAnswered();

  void OnInitUI() override;
  Routine OnShowUI() override;

  void StarBtnClick(int index);
  /// The stars come or go one after another, until so many show.
  void PlayStarAction(int num, float delay);
  void ResetSatr();
  void RateBtnClick();

  HAS_MEMBERS(UIPanel_Evaluate)
};

}  // namespace tansy
