#pragma once

#include "game/lessons/TargetSteps.h"
#include "sdk/foundation/util/IntVector2.h"

namespace tansy {

class MergeMapData;

/// What both steps on the merge board have in common: their hole may cover more cells.
class UI_TutorBoardStep : public UI_TutorTargetStep {
 public:
  int32_t MaskAddUp = 0, MaskAddDown = 0, MaskAddLeft = 0, MaskAddRight = 0;

  std::string CheckMember() const override;
  DERIVED_MEMBERS(UI_TutorBoardStep, UI_TutorTargetStep, MaskAddUp, MaskAddDown, MaskAddLeft, MaskAddRight)

 protected:
  /// The cell, as long as this item lies there.
  Opening Over(const MergeMapData& board, Osprey::IntVector2 cell) const;
};

/// Taps on one item, which then does what it does.
class UI_TutorMergeClick : public UI_TutorBoardStep {
 public:
  /// By the names of items instead of the cell.
  bool IsClickTargetItem = false;
  std::vector<std::string> TargetItemNameList;
  /// Column and row, from 1.
  Vec2 ClickMapPos{1, 1};
  int32_t ClickTimes = 1;

  void OnBeginTutor(UI_TutorLayer& layer) override;
  void OnEndTutor(UI_TutorLayer& layer) override;
  std::string CheckMember() const override;
  DERIVED_MEMBERS(UI_TutorMergeClick, UI_TutorBoardStep, IsClickTargetItem, TargetItemNameList, ClickMapPos,
                  ClickTimes)
};

/// A drag from one cell to another, or into the bag. The board tells when it has ended there.
class UI_TutorMergeDrag : public UI_TutorBoardStep {
 public:
  bool DragToBag = false;
  Vec2 DragStartPos{1, 1};
  Vec2 DragEndPos{1, 1};
  /// Anywhere on the board's screen.
  std::string BagControlName;
  std::shared_ptr<const Sprite> BagMaskImage_;
  ImageType BagMaskImageType_ = ImageType::Simple;
  /// How much larger than the bag its hole is.
  float BagMaskSacle_ = 1;
  std::optional<OspreyCore::ActionSequence> BagMaskImageEnterAction_;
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
