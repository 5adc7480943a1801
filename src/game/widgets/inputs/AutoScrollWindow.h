#pragma once

#include <cstdint>

#include "base/Delegate.h"
#include "base/EnumNames.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// A window on an endless row of cells. The cells are its children and have the same size. A cell that leaves
/// at one end comes back at the other. The player drags the row, or it moves by itself. It always stops with
/// a cell at the window's pivot.
class AutoScrollWindow : public Component {
 public:
  enum class Axis : int32_t { Vertical, Horizontal };

  int32_t CurrentIndex() const { return m_index; }
  int32_t CellCount() const { return static_cast<int32_t>(GetNode().ChildCount()); }

  /// Scrolls to a cell. Past its last cell, the row continues with the
  /// first. Does nothing while the row is gliding.
  virtual void MoveToIndex(int32_t ind);
  /// Adds a cell at the end of the row.
  virtual void AddChild(Ref<Rect> t);
  /// Ends a drag, and lets the row glide to the nearest cell. Unused by this game.
  void ClearCurrentStep();
  /// Restarts the wait before the row moves by itself.
  void ClearTime() { currTimeDelta = 0; }
  /// Returns null if there is no such child, or if it isn't an object of the interface.
  static Ref<Rect> GetChild(const Node& parent, int32_t index);
  /// Returns the part of a movement that goes along the row.
  Vec2 CalculateOffset(Vec2 delta) const;

  void OnCreate() override;
  /// Arranges the cells again and starts the automatic movement.
  void OnActivate() override;
  void OnFrame() override;
  void OnDragBegin(PointerEvent& event) override;
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override { m_Dragging = false; }

  Vec2 CellSize{0, 0}, Spacing{0, 0};
  Axis MoveAxis = Axis::Vertical;
  /// Length of a glide in sixtieths of a second.
  int32_t TweenStepCount = 10;
  /// Whether the row moves by itself. The first drag ends this.
  bool AutoLoop = false;
  /// Seconds between two automatic movements, and the number of cells that the row moves.
  float LoopSpace = 1;
  int32_t LoopDir = 1;
  /// Whether the player may drag the row.
  bool Drag = true;
  Delegate<int32_t> OnIndexChange;
  /// Called with the index when the row has stopped.
  Delegate<int32_t> OnRest;

  HAS_MEMBERS(AutoScrollWindow)

 protected:
  virtual bool EnsureListCanAdjust() { return !m_Dragging && ContentIsLongerThanRect(); }
  virtual bool ContentIsLongerThanRect();
  /// Returns -1 if there is a gap before the first cell, and 1 if there is a gap after the last.
  virtual int32_t GetBoundaryState() const;
  /// Closes the gap at this end with the cell from the other end.
  virtual void LoopCell(int32_t dir);
  /// Returns how far the cell that is to stop at the pivot is away from it.
  virtual Vec2 CalcCorrectDeltaPos();
  virtual void TweenToCorrect(Vec2 delta);

 private:
  float Along(Vec2 v) const { return MoveAxis == Axis::Horizontal ? v.x : v.y; }
  float Pitch() const { return Along(CellSize + Spacing); }
  /// Returns the position that lies this many cells after the given cell.
  Vec3 PlaceAfter(const Node& cell, float cells) const;
  bool MayDrag(const PointerEvent& event) const;
  void StopGliding();
  void Glide(Vec2 offset);
  void ReadIndex();

  Ref<Rect> header;
  bool m_Dragging = false;
  bool m_IsNormalizing = false;
  Vec2 m_CurrentPos{0, 0};
  float m_currentStep = 0;
  Vec2 m_PrePos{0, 0}, onBeginPos{0, 0};
  int32_t m_index = 0, m_preIndex = 0;
  bool contentCheckCache = true;
  float currTimeDelta = 0;
  /// Direction and length of the last drag. Reset when the target of the glide is chosen.
  bool isRight = false;
  float distance = 0;
};
ENUM_NAMES(AutoScrollWindow::Axis, Vertical, Horizontal)

}  // namespace tansy
