#pragma once

#include <functional>
#include <memory>
#include <string>

#include "base/EnumNames.h"
#include "engine/ui/controls/Button.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class ShowItemInfo;
struct ChessBoardData;

/// The view of a cell of the bingo card. Shows the items that it needs, and whether the player has them.
class UI_BingoItem : public Component {
 public:
  enum class BingoItemState : int32_t { NONE, Locked, NoComplete, Complete, Finished };

  Ref<Button> btn_complete;
  Ref<ShowItemInfo> tip;
  Ref<SceneObject> NoCompleteObj, CompleteObj, Icon_right, FinishedObj, Icon_finished, LockedObj;
  Ref<Node> itemRoot;

  BingoItemState ItemState = BingoItemState::NONE;
  std::string strLastNeedItem;
  std::shared_ptr<ChessBoardData> chessBoard;
  std::function<void()> refreshAction;
  /// The check mark that appears when the player fills the cell. It stays while the cell is shown as filled.
  Ref<SceneObject> effectGo;

  /// Shows the cell as locked. Used before the round starts.
  void SetData() { RefreshItemState(BingoItemState::Locked); }
  /// Shows the cell with its items. `refresh` updates the panel. It is called after the player has filled the
  /// cell, or has tried to.
  void SetData(std::shared_ptr<ChessBoardData> cell, std::function<void()> refresh);
  void RefreshItemState(BingoItemState state);
  BingoItemState GetItemState() const { return ItemState; }
  /// Fills the cell with items from the board or the bags.
  void GetChessGameReward();
  /// Shows the cell as filled and calls `refresh`. Called a second after the cell was filled.
  void SetFinishedAct();

  void OnBegin() override;

  HAS_MEMBERS(UI_BingoItem)

 private:
  IconSlot icon_;
};

ENUM_NAMES(UI_BingoItem::BingoItemState, NONE, Locked, NoComplete, Complete, Finished)

}  // namespace tansy
