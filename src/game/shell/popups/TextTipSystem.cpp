/*
 * Shows each tip with a stored object if a usable one is left, loads a new object otherwise, and
 * takes finished tips back through `CycleTip`.
 */
#include "game/shell/popups/TextTipSystem.h"

#include "engine/ui/Text.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

namespace {

constexpr size_t MostIdleTips = 20;

}  // namespace

void TextTipSystem::ShowTip(Vec3 position, const std::string& text, TextTipColorType color,
                            UI_TextTip::OUTLINE_TYPE outline) {
  // If the player taps something several times, the same text would appear over itself again and again.
  constexpr float Near = 1;
  // A recycled tip is inactive, so it no longer blocks its text. The same text 0.4 away counts as
  // a repeat, but at a distance of exactly 1 it gets its own tip.
  if (newest_ && newest_->Object().ActiveSelf() && newest_->t_Tip->GetText() == text &&
      glm::distance(position, newestPosition_) < Near) {
    if (newest_->IsReadable()) return;
    newest_->Withdraw();
  }
  newestPosition_ = position;
  // A stored tip may have been destroyed in the meantime, so entries are dropped until one is
  // still alive.
  while (!textTipStack.empty()) {
    newest_ = textTipStack.back();
    textTipStack.pop_back();
    if (newest_ && !newest_->Object().IsDestroyed()) return newest_->ShowText(position, text, color, outline);
  }
  AssetSystem::Instance().InstantiateAsync(
      Consts::UI_TextTip, UISystem::Instance().topRootTran,
      [this, position, text, color, outline](const Ref<SceneObject>& object) {
        newest_ = object->Get<UI_TextTip>();
        if (!newest_) return object->Destroy();
        newest_->ShowText(position, text, color, outline);
      });
}

void TextTipSystem::CycleTip(Ref<UI_TextTip> tip) {
  tip->Object().SetActive(false);
  // With 20 tips stored, the next one is destroyed instead.
  if (textTipStack.size() < MostIdleTips)
    textTipStack.push_back(tip);
  else
    tip->Object().Destroy();
}

}  // namespace tansy
