#pragma once

#include "game/lessons/TargetSteps.h"
#include "sdk/foundation/util/IntVector2.h"

namespace tansy {

class MergeMapData;

/// The base of the tutorial steps on the merge board. They open a hole in the dark layer over a cell. The
/// `MaskAdd...` fields enlarge the hole by whole cells.
class UI_TutorBoardStep : public UI_TutorTargetStep {
 public:
  int32_t MaskAddUp = 0, MaskAddDown = 0, MaskAddLeft = 0, MaskAddRight = 0;

  std::string CheckMember() const override;
  DERIVED_MEMBERS(UI_TutorBoardStep, UI_TutorTargetStep, MaskAddUp, MaskAddDown, MaskAddLeft, MaskAddRight)

 protected:
  /// Returns the settings of a hole in the dark layer over a cell of the board. The hole closes if the board
  /// closes, or if the item that is now in the cell leaves it.
  Opening OpeningOver(const MergeMapData& board, Osprey::IntVector2 cell) const;
};

/// A step in which the player taps an item on the board. The item reacts to the taps as usual.
class UI_TutorMergeClick : public UI_TutorBoardStep {
 public:
  /// Whether the target is the first item on the board whose name is in
  /// `TargetItemNameList`, instead of the item at `ClickMapPos`.
  bool IsClickTargetItem = false;
  std::vector<std::string> TargetItemNameList;
  /// Column and row of the item, counted from 1.
  Vec2 ClickMapPos{1, 1};
  int32_t ClickTimes = 1;

  void OnBeginTutor(UI_TutorLayer& layer) override;
  void OnEndTutor(UI_TutorLayer& layer) override;
  std::string CheckMember() const override;
  DERIVED_MEMBERS(UI_TutorMergeClick, UI_TutorBoardStep, IsClickTargetItem, TargetItemNameList, ClickMapPos,
                  ClickTimes)
};

/// A step in which the player drags an item to another cell or into the bag. The board starts the next step
/// when the item is dropped there.
class UI_TutorMergeDrag : public UI_TutorBoardStep {
 public:
  bool DragToBag = false;
  Vec2 DragStartPos{1, 1};
  Vec2 DragEndPos{1, 1};
  /// Name of the bag's node, which can be anywhere in `UIPanel_Merge`. Only needed if `DragToBag` is true.
  std::string BagControlName;
  std::shared_ptr<const Sprite> BagMaskImage_;
  ImageType BagMaskImageType_ = ImageType::Simple;
  /// Size of the hole in the dark layer over the bag, as a multiple of the bag's size.
  float BagMaskSacle_ = 1;
  std::optional<OspreyCore::ActionSequence> BagMaskImageEnterAction_;
  /// Whether the dark layer is invisible during the step.
  bool NotUseMaskLayer = false;

  void OnBeginTutor(UI_TutorLayer& layer) override;
  void OnEndTutor(UI_TutorLayer& layer) override;
  std::string CheckMember() const override;
  DERIVED_MEMBERS(UI_TutorMergeDrag, UI_TutorBoardStep, DragToBag, DragStartPos, DragEndPos, BagControlName,
                  BagMaskImage_, BagMaskImageType_, BagMaskSacle_, BagMaskImageEnterAction_, NotUseMaskLayer)

 private:
  void ShowDrag(UI_TutorLayer& layer, const Ref<SceneObject>& from, const Ref<SceneObject>& to);
  Ref<SceneObject> pointer_;
};

}  // namespace tansy
