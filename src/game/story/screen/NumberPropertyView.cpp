/*
 * Shows a stored amount minus what is still on its way, and refreshes it when the bound model
 * property or the delayed amounts change. When an amount arrives, an animated icon replaces the
 * still one until `OnFrame` has counted down a fixed time.
 */
#include "game/story/screen/NumberPropertyView.h"

#include "engine/effects/SkeletalAnim.h"
#include "engine/ui/Text.h"
#include "game/shell/assets/AssetUtility.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/user/UserModel.h"
#include "game/widgets/effects/UIElementEffect.h"
#include "toolkit/binding/ModelBinder.h"
#include "toolkit/utils/StringUtil.h"

namespace tansy {

MEMBERS_OF(NumberPropertyView, text, icon, _iconUI)

namespace {

constexpr float ArrivalSeconds = 0.667f;
constexpr const char* Sparks = "Effects/Particle/Gold/Gold_arrived";

}  // namespace

void NumberPropertyView::OnCreate() {
  onDelayComplete.Add(this, &NumberPropertyView::PlayArrivedAni);
  onDelayInfoChanged.Add(this, &NumberPropertyView::UpdateView);
  ModelBinder::BindProp(kind_.key, {this, &NumberPropertyView::OnInfoChanged});
  _iconAnim = icon->Get<SkeletalGraphic>();
  _effectView = Get<UIElementEffect>();
  ShowAnimated(false);
}

void NumberPropertyView::OnDispose() {
  // Must name the same key and handler as the binding in `OnCreate`, or the binding would stay.
  ModelBinder::UnbindProp(kind_.key, {this, &NumberPropertyView::OnInfoChanged});
}

void NumberPropertyView::ShowAnimated(bool animated) {
  if (_iconUI) _iconUI->SetActive(!animated);
  if (_iconAnim) _iconAnim->Object().SetActive(animated);
}

void NumberPropertyView::UpdateView() {
  const Ref<GameManager> game = GameManager::Instance();
  if (!game || !game->User) return;
  int shown = StoredAmount(*game->User);
  // With 120 stored and an entry of 20 whose `Check` is still false, the counter shows 100.
  for (const Entry& entry : DelayInfo())
    if (!entry->Check()) shown -= entry->Value();
  text->SetText(StringUtil::FormatNum(shown, kind_.digits));
}

void NumberPropertyView::PlayArrivedAni() {
  if (_iconAnim && _iconAnim->Data()) {
    ShowAnimated(true);
    _iconAnim->Play(0, kind_.arrival, false);
    // Another arrival during the animation restarts the countdown, which needs `OnFrame` to run.
    _animationOverRemainTime = ArrivalSeconds;
    SetEnabled(true);
  }
  if (const Ref<SceneObject> sparks = AssetUtility::InstantiatePrefab(Sparks)) {
    // Move the sparks into the canvas, since they would be drawn behind it otherwise.
    sparks->GetNode().SetParent(icon->Parent(), Keep::Local);
    // Set this after the parent, because keeping the local placement under a new parent can move
    // the sparks.
    sparks->GetNode().SetPosition(icon->Position());
    AssetUtility::PoolDestroy(sparks, kind_.sparks);
  }
}

void NumberPropertyView::OnFrame() {
  PropertyView::OnFrame();
  if (_animationOverRemainTime <= 0) return;
  _animationOverRemainTime -= Clock::Dt();
  // True once per countdown, since later frames return above.
  if (_animationOverRemainTime <= 0) ShowAnimated(false);
}

Vec3 NumberPropertyView::GetPropFlyTargetPos() const {
  Vec3 place = icon->LocalPosition();
  // Undo the effect's shift: if it has moved the counter from x = 0 to x = 200 and the icon sits
  // at x = 50, the result is -150 before the conversion to world space.
  if (_effectView)
    place -= _effectView->EffectViewCurrLocalPosition() - _effectView->EffectViewOriginalLocalPosition();
  return icon->Parent()->ToWorld(place);
}

}  // namespace tansy
