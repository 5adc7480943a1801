#pragma once

#include <cstdint>

#include "engine/core/Component.h"

namespace tansy {

/// Unfolds and folds a row of the map's bar. Its picture points to the right, and is turned
/// over while the row is unfolded; a row with a single button has nothing to unfold.
class MapButtonGroupArrow : public Component {
 public:
  bool toLeft() const { return _toLeft; }
  void SetToLeft(bool on);
  void SetImgToLeft() { SetToLeft(true); }
  void SetImgToRight() { SetToLeft(false); }
  void Switch() { SetToLeft(!_toLeft); }

  bool isVisible() const { return _isVisible; }
  /// Hidden, it lets touches through.
  void SetIsVisible(bool on);
  void UpdataVisible(int32_t childCount) { SetIsVisible(childCount > 1); }
  void SetImageAlpha(float alpha);

  void OnCreate() override;

 private:
  bool _toLeft = false;
  bool _isVisible = true;
};

}  // namespace tansy
