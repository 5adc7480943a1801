#include "game/shell/popups/TextTipSystem.h"

#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

namespace {

constexpr size_t MostIdleTips = 20;

}  // namespace

void TextTipSystem::ShowTip(Vec3 position, const std::string& text, TextTipColorType color,
                            UI_TextTip::OUTLINE_TYPE outline) {
  while (!textTipStack.empty()) {
    const Ref<UI_TextTip> tip = textTipStack.back();
    textTipStack.pop_back();
    if (tip && !tip->Object().IsDestroyed()) return tip->ShowText(position, text, color, outline);
  }
  AssetSystem::Instance().InstantiateAsync(Consts::UI_TextTip, UISystem::Instance().topRootTran,
                                           [position, text, color, outline](const Ref<SceneObject>& object) {
                                             const Ref<UI_TextTip> tip = object->Get<UI_TextTip>();
                                             if (!tip) return object->Destroy();
                                             tip->ShowText(position, text, color, outline);
                                           });
}

void TextTipSystem::CycleTip(Ref<UI_TextTip> tip) {
  tip->Object().SetActive(false);
  if (textTipStack.size() < MostIdleTips)
    textTipStack.push_back(tip);
  else
    tip->Object().Destroy();
}

}  // namespace tansy
