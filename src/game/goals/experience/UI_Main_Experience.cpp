/*
 * Turns the player's experience into a fill fraction and shows it, at once or as an animation. The
 * fraction is kept in `sValue`, and the label changes only when the bar arrives there.
 */
#include "game/goals/experience/UI_Main_Experience.h"

#include "engine/tween/Tween.h"
#include "game/board/player/PlayerData.h"
#include "game/shell/manager/GameManager.h"

namespace tansy {

COMPONENT(UI_Main_Experience)
MEMBERS_OF(UI_Main_Experience, img_fill, lbl_exp)

void UI_Main_Experience::SetSlider(bool needAni) {
  const Ref<GameManager> game = GameManager::Instance();
  if (!game || !game->playerData || !img_fill) return;
  const auto showLevel = [this] {
    if (lbl_exp) lbl_exp->SetText(std::to_string(GameManager::Instance()->playerData->CurrentExpLevel));
  };
  const int32_t has = game->playerData->UnCollectedExp(), needs = game->playerData->NextExpLevelNeedExp();
  // 30 of 120 gives 0.25. The comparison also catches a need of 0, which would otherwise be a
  // divisor.
  sValue = has >= needs ? 1 : static_cast<float>(has) / static_cast<float>(needs);
  if (!needAni) {
    // Stop a running animation of the bar, which would end at an outdated value.
    Tween::StopAll(img_fill);
    img_fill->SetFillAmount(sValue);
    showLevel();
  } else if (sValue > img_fill->FillAmount()) {
    Tween::Fill(img_fill, sValue, 1).Ease(Ease::Linear).OnComplete(this, showLevel);
  } else {
    // A value that isn't above the shown one is taken as a new level: from 0.8 to 0.3, the bar
    // fills to 1, drops to 0 and rises to 0.3, in two seconds.
    Tween::Fill(img_fill, 1, 1).Ease(Ease::Linear).OnComplete(this, [this, showLevel] {
      img_fill->SetFillAmount(0);
      Tween::Fill(img_fill, sValue, 1).Ease(Ease::Linear).OnComplete(this, showLevel);
    });
  }
}

}  // namespace tansy
