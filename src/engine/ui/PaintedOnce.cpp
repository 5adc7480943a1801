#include "engine/ui/PaintedOnce.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/Painter.h"

namespace tansy {

COMPONENT(PaintedOnce)

namespace {

/// Fingers stop for a moment in the middle of a movement; a branch rests after this.
constexpr int FramesToRest = 6;
/// How much larger or smaller than it was painted a picture may be shown, for a while.
constexpr float MostStretch = 1.4f;
/// Branches of equal turns are painted in the same frame.
constexpr size_t Turns = 8;
/// Differences below this are no movement, in pixels.
constexpr float Slack = 1.0f / 64;

/// Moves by whole pixels what lies there but for the rounding of numbers.
Affine OnPixels(const Affine& shift, Vec2 size) {
  const float far = size.x + size.y;
  const Vec2 whole = glm::round(shift.origin), rest = glm::abs(shift.origin - whole);
  const Vec2 right = glm::abs(shift.right - Vec2(1, 0)) * far, up = glm::abs(shift.up - Vec2(0, 1)) * far;
  const bool isWhole = std::max({rest.x, rest.y, right.x, right.y, up.x, up.y}) < Slack;
  return isWhole ? Affine::Shift(whole) : shift;
}

bool IsOnPixels(const Affine& shift) { return shift == Affine::Shift(glm::round(shift.origin)); }

bool IsNear(const Affine& shift, float mostStretch) {
  const auto fits = [mostStretch](Vec2 step) {
    const float length = glm::length(step);
    return length < mostStretch && length > 1 / mostStretch;
  };
  return fits(shift.right) && fits(shift.up);
}

}  // namespace

const Affine* BranchPicture::Begin(Painter& notes, const BranchView& view) {
  const Affine& placement = view.placement;
  if (!(std::abs(placement.Determinant()) > 1e-12f)) return nullptr;
  restedFrames_ = placement == last_ ? restedFrames_ + 1 : 0;
  last_ = placement;
  const int turn = static_cast<int>(view.turn % Turns);
  bool isSharp = false, isNear = false;
  if (painted_.Determinant() != 0) {
    shift_ = OnPixels(placement * painted_.Inverse(), view.size);
    isSharp = IsOnPixels(shift_);
    isNear = IsNear(shift_, MostStretch + 0.04f * static_cast<float>(turn));
  }
  if (!isSharp && (!isNear || view.isForGood || restedFrames_ >= FramesToRest + turn)) {
    const Vec2 whole = glm::floor(placement.origin);
    painted_ = {placement.right, placement.up, placement.origin - whole};
    shift_ = Affine::Shift(whole);
  }
  const Affine back = shift_.Inverse();
  const Vec2 corners[] = {back({0, 0}), back({view.size.x, 0}), back({0, view.size.y}), back(view.size)};
  Vec2 low = corners[0], high = corners[0];
  for (const Vec2 corner : corners) {
    low = glm::min(low, corner);
    high = glm::max(high, corner);
  }
  notes.BeginPicture({low.x, low.y, high.x - low.x, high.y - low.y});
  return &painted_;
}

void BranchPicture::End(Painter& notes) { notes.FinishPicture(tiles_); }

void BranchPicture::Show(Painter& painter) const {
  painter.Place(shift_);
  painter.Picture(tiles_);
}

BranchPicture& PaintedOnce::Picture(size_t index) {
  while (pictures_.size() <= index) pictures_.push_back(std::make_unique<BranchPicture>());
  return *pictures_[index];
}

}  // namespace tansy
