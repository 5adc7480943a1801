/*
 * Runs the tutorial steps in which the player taps or drags an item on the board. OnBeginTutor
 * finds the item and gives up the tutorial if the board, the item or the goal of the drag is
 * missing; otherwise it opens a hole in the dark layer over the cell. The cells in use are
 * published through static positions of UI_TutorManager, which OnEndTutor resets. A drag also gets
 * a hand that repeats the movement until the step ends.
 */
#include "game/lessons/BoardSteps.h"

#include <algorithm>

#include "base/Format.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Canvas.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/view/MergeGrid.h"
#include "game/board/view/MergeItem.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/tools/TransformExtension.h"

namespace tansy {

RECORD_TYPE(UI_TutorAtomBaseData, UI_TutorMergeClick)
RECORD_TYPE(UI_TutorAtomBaseData, UI_TutorMergeDrag)

namespace {

using Cell = Osprey::IntVector2;
// Drops the fraction: (3.9, 2) becomes the cell (3, 2).
Cell ToCell(Vec2 position) { return {static_cast<int>(position.x), static_cast<int>(position.y)}; }

/// Whether the column and the row of the cell are at least 1. The size of the board isn't checked.
bool IsOnBoard(Vec2 cell) { return cell.x >= 1 && cell.y >= 1; }

std::string TextOf(Cell cell) { return Format("({0}, {1})", cell.x, cell.y); }

/// Returns the data of the open board; nullptr if the board is closed.
std::shared_ptr<MergeMapData> OpenBoard() {
  Ref<UIPanel_Merge> screen;
  // A board that exists but is hidden counts as closed too.
  if (!UISystem::Instance().TryGetUI(Consts::UIPanel_Merge, screen) || !screen->Object().ActiveInScene())
    return nullptr;
  return MergeLevelManager::Instance().CurrentMapData;
}

// Returns an empty reference if the cell has no entry, the entry holds no item, or the item has no
// object in the scene yet. Callers need only this one check.
Ref<SceneObject> ItemIn(const MergeMapData& board, Cell cell) {
  const auto* const item = board.itemDataDict.Find(cell);
  return item && *item && (*item)->ItemGO ? Ref<SceneObject>((*item)->ItemGO->Object()) : Ref<SceneObject>();
}

Ref<SceneObject> Ground(const MergeMapData& board, Cell cell) {
  const auto* const ground = board.gridDataDict.Find(cell);
  return ground && ground->GridGO ? Ref<SceneObject>(ground->GridGO->Object()) : Ref<SceneObject>();
}

}  // namespace

// The hole belongs to the item that is in the cell now. The check looks up the open board again on
// each call, so the target vanishes once the board closes or the item is moved, merged or replaced
// by another in the same cell. The place comes from the ground, so the hole doesn't follow an item
// that is being dragged.
UI_TutorTargetStep::Opening UI_TutorBoardStep::OpeningOver(const MergeMapData& board, Cell cell) const {
  const auto isThere = [cell, item = ItemIn(board, cell)] {
    const auto open = OpenBoard();
    return open && item && ItemIn(*open, cell) == item;
  };
  return {.target = [isThere,
                     place = PlaceOf(Ground(board, cell))] { return isThere() ? place() : std::nullopt; },
          .grownLow = {MaskAddLeft, MaskAddDown},
          .grownHigh = {MaskAddRight, MaskAddUp},
          .delay = mDelayTouchVaildTime_};
}

std::string UI_TutorBoardStep::CheckMember() const {
  return std::min({MaskAddUp, MaskAddDown, MaskAddLeft, MaskAddRight}) < 0
             ? "遮罩区域扩展非法 (a MaskAdd value is below 0)"
             : "";
}

// --- Taps ---------------------------------------------------------------------------------

void UI_TutorMergeClick::OnBeginTutor(UI_TutorLayer& layer) {
  const auto board = OpenBoard();
  if (!board) return UI_TutorManager::GiveUp("the board is closed");
  Cell cell = ToCell(ClickMapPos);
  if (IsClickTargetItem) {
    // The default cell stands for "not found", which works because cells of the board start at 1.
    // The first match is kept, in the order of the dictionary. If there is none, ItemIn finds
    // nothing in the default cell and the step gives up.
    cell = {};
    for (const auto& [place, item] : board->itemDataDict)
      if (cell == Cell() &&
          std::ranges::find(TargetItemNameList, item->PrefabName) != TargetItemNameList.end())
        cell = place;
  }
  const Ref<SceneObject> item = ItemIn(*board, cell);
  if (!item)
    return UI_TutorManager::GiveUp(IsClickTargetItem ? "no item of TargetItemNameList is on the board"
                                                     : "there is no item in the cell " + TextOf(cell));
  *UI_TutorManager::curMergeClickPos = cell;
  MakeTouchable(item);
  Open(layer, OpeningOver(*board, cell));
  ShowDialog(layer);
  // The lambda counts down its own copy, so `ClickTimes` stays intact for the next run. With 3
  // taps, the first two leave 2 and 1 and listen again; the third reaches 0 and goes on.
  ListenForTap(item, [this, left = ClickTimes, goOn = UI_TutorManager::GoOnFromHere()]() mutable {
    if (--left <= 0) return goOn();
    ListenForNextTap();
  });
}

void UI_TutorMergeClick::OnEndTutor(UI_TutorLayer& layer) {
  UI_TutorTargetStep::OnEndTutor(layer);
  *UI_TutorManager::curMergeClickPos = {};
}

std::string UI_TutorMergeClick::CheckMember() const {
  // `ClickMapPos` is ignored when the step searches by name, so only the value in use is checked.
  if (IsClickTargetItem ? TargetItemNameList.empty() : !IsOnBoard(ClickMapPos))
    return "点击位置非法 (ClickMapPos is below 1, or TargetItemNameList is empty)";
  return ClickTimes < 1 ? "点击次数非法 (ClickTimes is below 1)" : UI_TutorBoardStep::CheckMember();
}

// --- Drags --------------------------------------------------------------------------------

void UI_TutorMergeDrag::OnBeginTutor(UI_TutorLayer& layer) {
  // Everything that can fail is checked before the shared positions and the layer are changed, so
  // giving up leaves nothing to undo. Keep new checks above those changes.
  const auto board = OpenBoard();
  if (!board) return UI_TutorManager::GiveUp("the board is closed");
  const Cell from = ToCell(DragStartPos), to = ToCell(DragEndPos);
  const Ref<SceneObject> item = ItemIn(*board, from);
  Ref<SceneObject> end;
  if (!DragToBag) end = Ground(*board, to);
  if (DragToBag) {
    const Ref<Node> screen = UISystem::Instance().uiPanel_Merge->GetNode();
    if (const Ref<Node> bag = TransformExtension::GetChildByName(screen, BagControlName, true))
      end = bag->Object();
  }
  // If the player has used the board before the tutorial, they may have moved or merged the item. Its cell
  // may then be empty, or contain an item in a bubble, which can't be merged or put into the bag.
  if (!item || !board->itemDataDict.At(from)->IsFree())
    return UI_TutorManager::GiveUp("there is no free item in the cell " + TextOf(from));
  // A bag control that exists but is inactive counts as missing, since the player couldn't drop
  // anything on it.
  if (!end || !end->ActiveInScene())
    return UI_TutorManager::GiveUp(DragToBag ? "the board has no \"" + BagControlName + "\""
                                             : "there is no cell " + TextOf(to));
  *UI_TutorManager::curMergeDragStartPos = from;
  if (!DragToBag) *UI_TutorManager::curMergeDragEndPos = to;
  if (NotUseMaskLayer) layer.SetAlpha(0);
  MakeTouchable(item);
  const Ref<SceneObject> ground = Ground(*board, from);
  Opening opening = OpeningOver(*board, from);
  if (!DragToBag) {
    // Open a single hole in the dark layer, from the first cell to the second.
    const Area start = AreaOf(*ground), goal = AreaOf(*end);
    // The distance is measured in sizes of the first cell, the unit by which the hole grows. For a
    // goal two cells to the right, without gaps, `way` is (2, 0): the high side grows by 2 and the
    // hole spans three cells. Two cells to the left give (-2, 0), and subtracting it grows the low
    // side by 2. A diagonal drag opens the whole rectangle between the cells.
    const Vec2 way = (goal.Center() - start.Center()) / Vec2(start.width, start.height);
    opening.grownLow -= glm::min(way, Vec2(0, 0));
    opening.grownHigh += glm::max(way, Vec2(0, 0));
  }
  Open(layer, std::move(opening), Pointer::Without);
  // The growth is applied to both sides, so each gets half of what the scale adds: 1.5 gives 0.25
  // per side.
  const Vec2 grown((BagMaskSacle_ - 1) / 2);
  if (DragToBag)
    OpenSecond(layer, {.target = PlaceOf(end), .grownLow = grown, .grownHigh = grown},
               {BagMaskImage_, BagMaskImageType_, BagMaskImageEnterAction_, {}});
  // Open was told to add no pointer, because this one has to travel from cell to cell. It must
  // exist before ShowDrag, which returns at once without it.
  pointer_ = MakePointer(layer);
  ShowDrag(layer, ground, end);
  ShowDialog(layer);
}

// Plays the movement once, in 1.9 seconds (0.1 + 0.3 + 1 + 0.3 + 0.2), then starts itself again.
// The loop ends when the pointer or either end of the drag is gone.
void UI_TutorMergeDrag::ShowDrag(UI_TutorLayer& layer, const Ref<SceneObject>& from,
                                 const Ref<SceneObject>& to) {
  if (!pointer_ || !from || !to) return;
  // The cell, the bag and the hand can have different parents, so the centre is converted through
  // world space into the space of the layer, in which the hand moves.
  const auto place = [&layer](const SceneObject& object) {
    return layer.GetNode().ToLocal(
        object.GetRect()->ToWorld(Vec3(object.GetRect()->LocalArea().Center(), 0)));
  };
  const Ref<Node> hand = pointer_->GetNode();
  const Ref<CanvasGroup> group = pointer_->GetOrAdd<CanvasGroup>();
  // Hide the hand first, so that the player doesn't see it jump back to the start.
  group->SetAlpha(0);
  // When the animation is over, call this function again instead of looping the animation. The positions are
  // then read again, since the board may have moved, for example when a foldable phone was unfolded.
  Sequence()
      .Append(Tween::LocalPosition(hand, place(*from), 0.1f))
      .Append(Tween::Alpha(group, 1, 0.3f))
      .Append(Tween::LocalPosition(hand, place(*to), 1).Ease(Ease::InOutSine))
      .Append(Tween::Alpha(group, 0, 0.3f))
      .AppendPause(0.2f)
      .OnComplete(pointer_.Get(),
                  [this, layer = Ref<UI_TutorLayer>(layer), from, to] { ShowDrag(*layer, from, to); });
}

void UI_TutorMergeDrag::OnEndTutor(UI_TutorLayer& layer) {
  UI_TutorTargetStep::OnEndTutor(layer);
  // This also ends the loop of ShowDrag, whose next round is tied to the pointer.
  if (pointer_) pointer_->Destroy();
  if (NotUseMaskLayer) layer.SetAlpha(UI_TutorLayer::DarkAgain);
  *UI_TutorManager::curMergeDragStartPos = *UI_TutorManager::curMergeDragEndPos = {};
}

std::string UI_TutorMergeDrag::CheckMember() const {
  if (!IsOnBoard(DragStartPos)) return "拖拽起点位置非法 (DragStartPos is below 1)";
  // A drag to the bag needs the name of its control instead of an end cell, so `DragEndPos` may
  // hold anything then.
  if (DragToBag && BagControlName.empty()) return "背包UI控件名称非法 (BagControlName is empty)";
  if (!DragToBag && !IsOnBoard(DragEndPos)) return "拖拽终点位置非法 (DragEndPos is below 1)";
  return UI_TutorBoardStep::CheckMember();
}

}  // namespace tansy
