/*
 * Takes a box from closed to open. `RefreshLockUI` closes it and enables the button, and a tap
 * disables the button and reports the index through `RewardCB`. The tap itself opens nothing:
 * `RefreshOpenUI` has to be started separately, and it reveals the reward after a delay. `OnFrame`
 * turns the lights and switches itself off when none is visible.
 */
#include "game/widgets/cells/ItemDraw.h"

#include "engine/core/Clock.h"
#include "engine/effects/SkeletalAnim.h"
#include "engine/tween/Tween.h"
#include "engine/ui/controls/Button.h"
#include "game/widgets/cells/RewardItem.h"

namespace tansy {

COMPONENT(ItemDraw)
MEMBERS_OF(ItemDraw, open_part, partentTF, empty_img, t_num, btn_getReward, img_Light, img_Light1,
           box_skeletal)

namespace {

// 0.2 * 60 makes 12 degrees per second, so a full turn takes 30 seconds.
constexpr float DegreesPerSecond = 0.2f * 60;

}  // namespace

void ItemDraw::OnCreate() { btn_getReward->Clicked.Add(this, &ItemDraw::GetReward); }

void ItemDraw::OnFrame() {
  bool turns = false;
  for (const Ref<Node>& light : {img_Light, img_Light1}) {
    if (!light || !light->Object().ActiveInScene()) continue;
    light->SetLocalEuler(light->LocalEuler() + Vec3(0, 0, DegreesPerSecond * Clock::Dt()));
    turns = true;
  }
  // Call `OnFrame` only while one of the turning lights behind the reward is visible.
  SetEnabled(turns);
}

void ItemDraw::RefreshLockUI(int newIndex) {
  index = newIndex;
  btn_getReward->SetInteractable(true);
  open_part->SetActive(false);
  box_skeletal->Play(0, "ani_01", true);
}

void ItemDraw::SetPartentTFState() {
  partentTF->Object().SetActive(false);
  img_Light->Object().SetActive(false);
  img_Light1->Object().SetActive(false);
}

// `rewardItem` is taken by value because the routine still reads it after the wait, when a
// caller's object could be gone.
Routine ItemDraw::RefreshOpenUI(MergeRewardItem rewardItem, bool is_select) {
  box_skeletal->Play(0, "ani_02", false);
  co_await Seconds(0.7f);
  // Set the scale to 0 before the part becomes active, so that it doesn't appear at full size
  // before it grows.
  open_part->GetNode().SetLocalScale(0);
  Tween::Scale(open_part->GetNode(), 1, 0.2f).Ease(Ease::InQuad);
  open_part->SetActive(true);

  const bool isEmpty = rewardItem.name == "GameOver";
  empty_img->SetActive(isEmpty);
  img_Light->Object().SetActive(is_select && !isEmpty);
  img_Light1->Object().SetActive(!is_select && !isEmpty);
  // `OnFrame` may have disabled itself while the lights were hidden, so enable it again. For an
  // empty box both lights are off, and its next call disables it once more.
  SetEnabled(true);
  partentTF->Object().SetActive(true);
  t_num->SetActive(!isEmpty);
  if (isEmpty)
    partentTF->EmptyClear();
  else
    partentTF->Create(rewardItem, 220, 200);
  // Only the chosen box goes on to this animation; the others stay with "ani_02".
  if (is_select) box_skeletal->Play(0, "ani_03", false);
}

void ItemDraw::GetReward() {
  // Disable the button before the callback, so that the box can't be tapped again until
  // `RefreshLockUI` enables it.
  btn_getReward->SetInteractable(false);
  if (RewardCB) RewardCB(index);
}

}  // namespace tansy
