#include "engine/ui/PaintedOnce.h"

#include <algorithm>
#include <cmath>

#include "engine/core/SceneObject.h"
#include "engine/graphics/Painter.h"

namespace tansy {

COMPONENT(PaintedOnce)

namespace {

/// The objects of a PaintedOnce count as resting after this many frames without movement. With fewer frames,
/// they would also count as resting whenever the finger pauses during a drag.
constexpr int FramesToRest = 6;
/// While a picture moves, it may be shown at most this many times larger or smaller than it was painted.
constexpr float MostStretch = 1.4f, MostShrinkage = 2.1f;
/// The number of groups into which the PaintedOnce components are divided. The groups are repainted in
/// different frames, so that no frame has to paint everything.
constexpr size_t Turns = 8;
/// The largest distance in pixels between a picture and the pixel grid at which the picture still counts as
/// aligned with the grid.
constexpr float Slack = 1.0f / 64;
/// After this many checks in a row without a change, a PaintedOnce is quiet: it is checked only when a change
/// is reported (see `Node::LookChanged`), and once every `FramesBetweenChecks` frames.
constexpr int ChecksToQuiet = 20;
/// How often a quiet PaintedOnce is checked without a report. A few changes are never reported, such as those
/// of a material that several objects share.
constexpr size_t FramesBetweenChecks = 30;

/// Removes rounding errors from a transform that should only move the picture by whole pixels. Returns any
/// other transform unchanged.
Affine OnPixels(const Affine& shift, Vec2 size) {
  const float far = size.x + size.y;
  const Vec2 whole = glm::round(shift.origin), rest = glm::abs(shift.origin - whole);
  const Vec2 right = glm::abs(shift.right - Vec2(1, 0)) * far, up = glm::abs(shift.up - Vec2(0, 1)) * far;
  const bool isWhole = std::max({rest.x, rest.y, right.x, right.y, up.x, up.y}) < Slack;
  return isWhole ? Affine::Shift(whole) : shift;
}

bool IsOnPixels(const Affine& shift) { return shift == Affine::Shift(glm::round(shift.origin)); }

/// Whether a picture transformed by `shift` is still shown at nearly the size at which it was painted. The
/// limits differ with `turn`, so that branches of equal size are not all repainted in the same frame.
bool IsNear(const Affine& shift, size_t turn) {
  const float later = 0.04f * static_cast<float>(turn);
  const auto fits = [later](Vec2 step) {
    const float length = glm::length(step);
    return length < MostStretch + later && length * (MostShrinkage + later) > 1;
  };
  return fits(shift.right) && fits(shift.up);
}

Vec2 SizeOf(const Node& node) {
  const Ref<Rect> rect = node.Object().GetRect();
  return rect ? rect->Size() : Vec2(0, 0);
}

bool IsFlat(const Affine& placement) { return !(std::abs(placement.Determinant()) > 1e-12f); }

}  // namespace

BranchPicture::Fit BranchPicture::FitFor(const BranchView& view) const {
  const Affine& placement = view.placement;
  Fit fit{fit_.painted, {}, placement, placement == fit_.placement ? fit_.restedFrames + 1 : 0};
  const size_t turn = view.turn % Turns + (view.isBusy ? Turns : 0);
  if (fit.painted.Determinant() != 0) {
    fit.shift = OnPixels(placement * fit.painted.Inverse(), view.size);
    if (IsOnPixels(fit.shift)) return fit;
    const bool rests = fit.restedFrames >= FramesToRest + static_cast<int>(turn);
    if (!rests && !view.isForGood && IsNear(fit.shift, turn)) return fit;
  }
  const Vec2 whole = glm::floor(placement.origin);
  fit.painted = {placement.right, placement.up, placement.origin - whole};
  fit.shift = Affine::Shift(whole);
  return fit;
}

Area BranchPicture::SeenPart(const Fit& fit, Vec2 size) {
  const Affine back = fit.shift.Inverse();
  const Vec2 corners[] = {back({0, 0}), back({size.x, 0}), back({0, size.y}), back(size)};
  Vec2 low = corners[0], high = corners[0];
  for (const Vec2 corner : corners) {
    low = glm::min(low, corner);
    high = glm::max(high, corner);
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool BranchPicture::CanReuse(const BranchView& view) const {
  if (IsFlat(view.placement)) return false;
  const Fit fit = FitFor(view);
  return fit.painted == fit_.painted && tiles_.HasSeen(SeenPart(fit, view.size));
}

bool BranchPicture::IsNew(const BranchView& view) const {
  return fit_.painted.Determinant() == 0 && !IsFlat(view.placement);
}

void BranchPicture::MoveTo(const BranchView& view) { fit_ = FitFor(view); }

const Affine* BranchPicture::Begin(Painter& notes, const BranchView& view) {
  if (IsFlat(view.placement)) return nullptr;
  const Affine before = fit_.painted;
  MoveTo(view);
  isPaintedAnew_ = before != fit_.painted;
  notes.BeginPicture(SeenPart(fit_, view.size));
  return &fit_.painted;
}

bool BranchPicture::End(Painter& notes) {
  notes.FinishPicture(tiles_);
  return tiles_.HasChanged() && !isPaintedAnew_;
}

void BranchPicture::Show(Painter& painter) const {
  painter.SetPlacement(fit_.shift);
  painter.Picture(tiles_);
}

void PaintedOnce::OnActivate() { checksWithoutChange_ = 0; }

BranchPicture& PaintedOnce::Picture(size_t index) {
  while (pictures_.size() <= index) pictures_.push_back(std::make_unique<BranchPicture>());
  return *pictures_[index];
}

bool PaintedOnce::IsQuiet(const BranchView& view) const {
  return !view.isForGood && checksWithoutChange_ >= ChecksToQuiet && GetNode().LookChange() == checkedLook_ &&
         SizeOf(GetNode()) == checkedSize_ && (view.frame + view.turn) % FramesBetweenChecks != 0 &&
         pictures_.front()->CanReuse(view);
}

void PaintedOnce::NoteCheck(bool isOnePicture, bool hasChanged) {
  checksWithoutChange_ = isOnePicture && !hasChanged ? checksWithoutChange_ + 1 : 0;
  checkedLook_ = GetNode().LookChange();
  checkedSize_ = SizeOf(GetNode());
}

}  // namespace tansy
