/*
 * Switches the look of the pass and shows that look, and rewards, outside the pass's panels.
 * `SetNewSkin` changes only `m_BGType`. The two icon functions read it through `IsSpaSeason` when
 * they are called, so they must be called again after a change. The reward animation uses no state
 * of the pass.
 */
#include "game/events/battle_pass/BattlePassSystem.h"

#include "engine/tween/Sequence.h"
#include "engine/ui/Canvas.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

void BattlePassSystem::SetNewSkin() {
  using Skin = BattlePassSkinType;
  constexpr int May = 5, June = 6;
  const int month = Osprey::Timer::TimerSystem::ServerUtcNow().ToUtc().Month();
  // Outside May and June, a look of `none` also becomes `springHoliday`.
  if (month == June || month == May)
    m_BGType = month == June ? Skin::spaSeason : Skin::springHoliday;
  else
    m_BGType = m_BGType == Skin::springHoliday ? Skin::spaSeason : Skin::springHoliday;
}

void BattlePassSystem::GetMainPageIcon(
    const std::function<void(std::shared_ptr<const Sprite>)>& callback) const {
  AssetSystem::Instance().LoadAssetAsync<Sprite>(IsSpaSeason() ? "UISpriteAtlas_Main[BP_icon_spaSeason]" : "",
                                                 callback);
}

void BattlePassSystem::SetMainPageButtonPic(Ref<Node> parent) {
  if (go_mainlineIcon) go_mainlineIcon->Destroy();
  go_mainlineIcon =
      AssetSystem::Instance().Instantiate(IsSpaSeason() ? "Icon_SpaSeason" : "Icon_SpringHoliday", parent);
  if (go_mainlineIcon) go_mainlineIcon->GetNode().SetFirst();
}

void BattlePassSystem::DoGetRewardAnim(const MergeRewardItem& reward, Vec3 startPos) {
  constexpr float Step = 0.3f;
  const Ref<SceneObject> icon =
      AssetSystem::Instance().Instantiate(reward.ShowRewardPrefabName(), UISystem::Instance().topRootTran);
  if (!icon) return;
  const Ref<Node> node = icon->GetNode();
  const Ref<CanvasGroup> group = icon->GetOrAdd<CanvasGroup>();
  node->SetPosition(startPos);
  group->SetAlpha(0);
  const auto rise = [&](float height, Ease ease) {
    return Tween::Position(node, startPos + Vec3(0, height, 0), Step).Ease(ease);
  };
  // Both heights count from `startPos`: 0.3 s up to 0.5 while fading in, a pause of 0.3 s, then
  // 0.3 s up to 1.5 while fading out. The icon is destroyed after 0.9 s.
  Sequence()
      .Append(rise(0.5f, Ease::OutQuad))
      .Join(Tween::Alpha(group, 1, Step))
      .AppendPause(Step)
      .Append(rise(1.5f, Ease::InQuad))
      .Join(Tween::Alpha(group, 0, Step))
      .OnComplete(node.Get(), [icon] { icon->Destroy(); });
}

}  // namespace tansy
