#include "game/widgets/cells/Item_Reward.h"

#include <cmath>

#include "base/Random.h"
#include "engine/assets/Texts.h"
#include "engine/core/Clock.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

COMPONENT(Item_Reward)
MEMBERS_OF(Item_Reward, itemRoot, lbl_Count, spriteLight, img_Tranx2, text_x2, text_des)

namespace {

constexpr float RadiansPerSecond = 0.03f * 60;
constexpr float SwayRadius = 2;

}  // namespace

void Item_Reward::SetData(const MergeRewardItem& reward, bool isDouble, int index) {
  if (const auto definition = MergeItemDefinition::Find(reward.ShowRewardPrefabName()))
    text_des->SetText(Texts::Get(definition->locKey_Chain));
  img_Tranx2->SetLocalScale(0);
  // The labels move with the icon, and outlive it.
  HangLabelsOn(GetNode());
  AssetSystem::Instance().DestorySceneObject("", _itemObj);
  _itemObj = MakeIcon(reward);
  lbl_Count->SetText(reward.num > 1 ? "x" + std::to_string(reward.num) : "");
  if (!_itemObj) return;
  startPos = _itemObj->GetNode().LocalPosition();
  HangLabelsOn(_itemObj->GetNode());
  if (Random::Index(100) < 50) is_sinAni = true;
  if (isDouble) Start(PlayTweenAni(index));
}

void Item_Reward::HangLabelsOn(Node& parent) const {
  lbl_Count->GetNode().SetParent(parent);
  img_Tranx2->SetParent(parent);
}

Ref<SceneObject> Item_Reward::MakeIcon(const MergeRewardItem& reward) const {
  const Ref<SceneObject> icon = AssetSystem::Instance().Instantiate(reward.ShowRewardPrefabName(), itemRoot,
                                                                    {0, 10, 0}, {0, 0, 0}, {1, 1, 1});
  const Ref<Image> picture = icon ? icon->Get<Image>() : Ref<Image>();
  if (picture && spriteLight) picture->SetMaterial(spriteLight);
  return icon;
}

Routine Item_Reward::PlayTweenAni(int index) {
  co_await Seconds(static_cast<float>(index) * 0.2f);
  Tween::Scale(img_Tranx2, 1, 0.35f).Ease(Ease::InQuart);
}

void Item_Reward::OnFrame() {
  if (!_itemObj) return;
  radian += RadiansPerSecond * Clock::Dt();
  const float share = is_sinAni ? std::sin(radian) : std::cos(radian);
  _itemObj->GetNode().SetLocalPosition(startPos + Vec3(0, SwayRadius * share, 0));
}

}  // namespace tansy
