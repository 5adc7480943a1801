#pragma once

#include <string>

#include "engine/ui/Material.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;

/// Colours that say what a floating tip means.
enum class TextTipColorType { Green, Red, White, Yellow };

/// A short line that floats up from its place and fades. `TextTipSystem` makes and keeps
/// the tips; the panel manager knows nothing of them.
class UI_TextTip : public UIPanelBase {
 public:
  enum class OUTLINE_TYPE { NONE, WHITE };

  Ref<Text> t_Tip;
  Ref<Material> whiteMaterial, defaultMaterial;
  /// The distance that the text keeps to the edges of the screen, in world units.
  float offset = 0.05f;

  void ShowText(Vec3 position, const std::string& text, TextTipColorType color, OUTLINE_TYPE outline);

  HAS_MEMBERS(UI_TextTip)

 private:
  void FixTextPos();
};

}  // namespace tansy
