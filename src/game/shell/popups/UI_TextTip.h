#pragma once

#include <memory>
#include <string>

#include "engine/core/Clock.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Material.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Image;
class Text;

/// Colours of floating tips. Most tips are yellow. White is for tips in the town, green for a success, and
/// red for a failure.
enum class TextTipColorType { Green, Red, White, Yellow };

/// A short text that floats up from its position and fades out. `TextTipSystem` creates and reuses the tips.
/// `UISystem` doesn't manage them.
class UI_TextTip : public UIPanelBase {
 public:
  enum class OUTLINE_TYPE { NONE, WHITE };

  Ref<Text> t_Tip;
  /// Background that keeps the text readable. It fades in and out with the text.
  Ref<Image> plate;
  std::shared_ptr<Material> whiteMaterial, defaultMaterial;
  /// Smallest distance between the text and the left or right edge of the screen, in world units.
  float offset = 0.05f;

  void ShowText(Vec3 position, const std::string& text, TextTipColorType color, OUTLINE_TYPE outline);
  /// Whether the text is still visible for a moment. False if it fades out soon.
  bool IsReadable() const { return Clock::Time() < fadeTime_; }
  /// Hides the text and gives the tip back immediately.
  void Withdraw() const { floatTween_.Stop(); }

  HAS_MEMBERS(UI_TextTip)

 private:
  void FixTextPos();
  void LayPlate();
  void FloatUp();
  void GiveBack();

  Tween floatTween_;
  /// Shortly before the text fades out, in the time of `Clock::Time`.
  double fadeTime_ = 0;
};

}  // namespace tansy
