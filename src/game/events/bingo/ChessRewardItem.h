#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/events/bingo/ChessboardManager.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// The reward of a line, shown at the end of the line on the bingo card.
class ChessRewardItem : public Component {
 public:
  Ref<Image> NotCompleteBg, CompleteBg, FinishedBg;
  Ref<Button> btn_getReward;
  Ref<Text> t_count;

  void ShowReward(const std::vector<MergeRewardItem>& rewards);
  void SetRewardState(ChessRewardState state);
  // The next two functions show the reward as claimed, at once or with a delay. Unused by this game.
  void SetFinished() { SetRewardState(ChessRewardState::Finished); }
  void SetFinishedAction();

  HAS_MEMBERS(ChessRewardItem)

 private:
  IconSlot icon_;
};

}  // namespace tansy
