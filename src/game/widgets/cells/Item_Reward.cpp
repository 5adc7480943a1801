#include "game/widgets/cells/Item_Reward.h"

#include <cmath>

#include "base/Random.h"
#include "engine/core/Clock.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

COMPONENT(Item_Reward)
MEMBERS_OF(Item_Reward, itemRoot, lbl_Count, spriteLight, img_Tranx2, text_x2, text_des, perRadian, radius)

namespace {

/// The frame rate to which `perRadian` refers, since its unit is radians per frame.
constexpr float FramesPerSecond = 60;

}  // namespace

void Item_Reward::SetData(const MergeRewardItem& reward, bool isDouble, int index) {
  if (const Wording family = reward.FamilyName(); !family.empty()) text_des->SetText(family);
  // The cell may have shown another reward before. Stop the animation of that reward's "x2" mark, even if it
  // hasn't started yet.
  Stop(doubleRoutine_);
  Tween::StopAll(img_Tranx2);
  img_Tranx2->SetLocalScale(0);
  // The labels are children of the old icon, which is replaced below. Before they are detached from it, move
  // the icon to its resting position, so that the labels end up in the right place.
  if (is_init) _itemObj.Icon()->GetNode().SetLocalPosition(startPos);
  HangLabelsOn(GetNode());
  const Ref<SceneObject> icon = _itemObj.Show(reward.ShowRewardPrefabName(), itemRoot);
  lbl_Count->SetText(reward.num > 1 ? IconSlot::CountText(reward.num) : "");
  is_init = icon.Exists();
  if (!is_init) return;
  icon->GetNode().SetLocalPosition(startPos);
  icon->GetNode().SetLocalScale(1);
  const Ref<Image> picture = icon->Get<Image>();
  if (picture && spriteLight) picture->SetMaterial(spriteLight);
  HangLabelsOn(icon->GetNode());
  if (Random::Index(100) < 50) is_sinAni = true;
  if (isDouble) doubleRoutine_ = Start(PlayTweenAni(index));
}

void Item_Reward::HangLabelsOn(Node& parent) const {
  lbl_Count->GetNode().SetParent(parent);
  img_Tranx2->SetParent(parent);
}

Routine Item_Reward::PlayTweenAni(int index) {
  co_await Seconds(static_cast<float>(index) * 0.2f);
  Tween::Scale(img_Tranx2, 1, 0.35f).Ease(Ease::InQuart);
}

void Item_Reward::OnFrame() {
  if (!is_init) return;
  radian += perRadian * FramesPerSecond * Clock::Dt();
  const float share = is_sinAni ? std::sin(radian) : std::cos(radian);
  _itemObj.Icon()->GetNode().SetLocalPosition(startPos + Vec3(0, radius * share, 0));
}

}  // namespace tansy
