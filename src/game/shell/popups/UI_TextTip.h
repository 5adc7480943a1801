#pragma once

#include <memory>
#include <string>

#include "engine/tween/Tween.h"
#include "engine/ui/Material.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Image;
class Text;

/// Says what a floating tip means: all well, not possible, a notice, a gift.
enum class TextTipColorType { Green, Red, White, Yellow };

/// A short line that floats up from its place and fades. `TextTipSystem` makes and keeps
/// the tips; the panel manager knows nothing of them.
class UI_TextTip : public UIPanelBase {
 public:
  enum class OUTLINE_TYPE { NONE, WHITE };

  Ref<Text> t_Tip;
  /// Keeps the text clear over any ground, and comes and goes with it.
  Ref<Image> plate;
  std::shared_ptr<Material> whiteMaterial, defaultMaterial;
  /// How far the text keeps from the edges of the screen, in world units.
  float offset = 0.05f;

  void ShowText(Vec3 position, const std::string& text, TextTipColorType color, OUTLINE_TYPE outline);

  HAS_MEMBERS(UI_TextTip)

 private:
  void FixTextPos();
  void LayPlate();
  void FloatUp();
  void GiveBack();

  Tween floating_;
};

}  // namespace tansy
