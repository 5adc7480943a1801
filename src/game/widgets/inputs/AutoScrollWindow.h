#pragma once

#include <cstdint>

#include "base/Delegate.h"
#include "base/EnumNames.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// A window onto a row of cells that never runs out: its children, all of one size, of which
/// those that leave at one end come in again at the other. The player drags the row, or it
/// moves on by itself; it always comes to rest with a cell at the window's pivot.
class AutoScrollWindow : public Component {
 public:
  enum class Axis : int32_t { Vertical, Horizontal };

  int32_t CurrentIndex() const { return m_index; }
  int32_t CellCount() const { return static_cast<int32_t>(GetNode().ChildCount()); }

  /// Past an end the row goes on in a circle. Does nothing while it glides.
  virtual void MoveToIndex(int32_t ind);
  /// Puts a cell at the end of the row.
  virtual void AddChild(Ref<Rect> t);
  /// Lets go of the row, which glides to its nearest cell.
  void ClearCurrentStep();
  /// The row stays for its whole time before it moves on.
  void ClearTime() { currTimeDelta = 0; }
  /// None where there is no such child, or none of the interface.
  static Ref<Rect> GetChild(const Node& parent, int32_t index);
  /// What of a movement goes along the row.
  Vec2 CalculateOffset(Vec2 delta) const;

  void OnCreate() override;
  /// Lays the row out anew and lets it move on by itself.
  void OnActivate() override;
  void OnFrame() override;
  void OnDragBegin(PointerEvent& event) override;
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override { m_Dragging = false; }

  Vec2 CellSize{0, 0}, Spacing{0, 0};
  Axis MoveAxis = Axis::Vertical;
  /// How long the row glides, in sixtieths of a second.
  int32_t TweenStepCount = 10;
  /// Whether the row moves on by itself. Ends with the first drag.
  bool AutoLoop = false;
  /// Seconds between two such movements, and how many cells they go.
  float LoopSpace = 1;
  int32_t LoopDir = 1;
  /// Whether the player may drag the row.
  bool Drag = true;
  Delegate<int32_t> OnIndexChange;
  /// The row has come to rest, with this index.
  Delegate<int32_t> OnRest;

  HAS_MEMBERS(AutoScrollWindow)

 protected:
  virtual bool EnsureListCanAdjust() { return !m_Dragging && ContentIsLongerThanRect(); }
  virtual bool ContentIsLongerThanRect();
  /// -1 where the first cell leaves a gap, 1 where the last one does.
  virtual int32_t GetBoundaryState() const;
  /// Closes that gap with the cell from the other end.
  virtual void LoopCell(int32_t dir);
  /// How far the cell that shall come to rest is from there.
  virtual Vec2 CalcCorrectDeltaPos();
  virtual void TweenToCorrect(Vec2 delta);

 private:
  float Along(Vec2 v) const { return MoveAxis == Axis::Horizontal ? v.x : v.y; }
  float Pitch() const { return Along(CellSize + Spacing); }
  /// The place so many cells further on.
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
  /// Of the last drag, until it is decided where the row goes.
  bool isRight = false;
  float distance = 0;
};
ENUM_NAMES(AutoScrollWindow::Axis, Vertical, Horizontal)

}  // namespace tansy
