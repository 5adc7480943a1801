#pragma once

#include <vector>

#include "base/DateTime.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"
#include "game/events/bingo/ChessboardManager.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class ChessRewardItem;
class UI_BingoItem;

/// The panel of the bingo card: its cells, and the rewards of its lines around them.
class UIPanel_Bingo : public UIPanelBase {
 public:
  Ref<Text> title, t_topDes, t_BottomDes, t_timeCount, t_level;
  Ref<Slider> s_progress;
  Ref<Text> t_progress;
  Ref<Node> Item_Container;
  /// The rewards of the rows, from top to bottom, and those of the columns, from left to right.
  std::vector<Ref<ChessRewardItem>> rightRewardItemTrans, bottomRewardItemTrans;
  Ref<ChessRewardItem> diagonal1RewardItemTrans, diagonal2RewardItemTrans;
  Ref<Node> Totalrewards_Container;
  Ref<Button> btnGetAllReward;
  Ref<Button> btn_free, btn_startByGems, btn_goToMerge, btn_tip, btn_close;
  Ref<Text> t_Begin, t_GemsCost, t_goToMerge;

  void OnCreate() override;
  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnFrame() override;
  void OnDispose() override;

  void RefreshLanguage();
  void RefreshChessBoardUI();
  void GetFinishReward(ChessBoradRewardType line, int32_t index);
  /// Makes the reward for the whole card hop while the player can claim it.
  void CheckPlayAllRewardAni();
  /// If all rewards of the round are claimed, shows the card of the next round. After the last round, removes
  /// the card and closes the panel.
  void CheckAndEnterToNextLevel();

  HAS_MEMBERS(UIPanel_Bingo)

 private:
  /// A line of the card, and the cell at its end that shows its reward.
  struct LineEnd {
    Ref<ChessRewardItem> marker;
    ChessBoradRewardType line;
    int32_t index;
  };
  std::vector<LineEnd> LineEnds() const;

  void RefreshItemUIData();
  void RefreshItem(const ChessboardManager::CellRef& cell, UI_BingoItem& view);
  void RefreshStartButton();
  void RefreshAllRewardUIData();
  void InitRewardItem();
  void CheckCanGetReward();
  void CheckAndPlayAni(const Ref<SceneObject>& icon);
  void ClickTipBtnClick();
  void BeginRound();
  void ShowTimeLeft();

  std::vector<Ref<UI_BingoItem>> allBingoItemList;
  IconSlot allRewardsObj;
  Tween jumpTween_;
  DateTime timeOffset;
  float timer = 0;
};

}  // namespace tansy
