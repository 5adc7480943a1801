#pragma once

#include <cstdint>

#include "engine/core/Component.h"

namespace tansy {

/// The button that folds and unfolds a row of the map's button bar. Its picture points right, and is mirrored
/// while the row is unfolded. Hidden in rows with a single button. Only the developers' scene `GalleryInputs`
/// shows the bar. Unused by this game.
class MapButtonGroupArrow : public Component {
 public:
  bool toLeft() const { return _toLeft; }
  void SetToLeft(bool on);
  void SetImgToLeft() { SetToLeft(true); }
  void SetImgToRight() { SetToLeft(false); }
  void Switch() { SetToLeft(!_toLeft); }

  bool isVisible() const { return _isVisible; }
  /// Shows or hides the arrow. A hidden arrow doesn't catch taps.
  void SetIsVisible(bool on);
  void UpdataVisible(int32_t childCount) { SetIsVisible(childCount > 1); }
  void SetImageAlpha(float alpha);

  void OnCreate() override;

 private:
  bool _toLeft = false;
  bool _isVisible = true;
};

}  // namespace tansy
