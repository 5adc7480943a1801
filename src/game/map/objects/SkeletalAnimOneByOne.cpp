/*
 * Starts an animation on a list of parts, one after another, and reports when they have ended.
 * `OnCreate` builds the list that `PlayAnim` and its routine use, while `OnSkeletalAnimEnd` counts
 * the ends against the total set at the start of the run.
 */
#include "game/map/objects/SkeletalAnimOneByOne.h"

#include <algorithm>
#include <iterator>

namespace tansy {

COMPONENT(SkeletalAnimOneByOne)
MEMBERS_OF(SkeletalAnimOneByOne, deltaTime, delay, animName)

void SkeletalAnimOneByOne::GetSkeletonAnimationsInChildren(const SceneObject& root,
                                                           std::vector<Ref<SkeletalAnim>>& list) {
  if (root.ActiveSelf())
    std::ranges::copy(root.AllInChildren<SkeletalAnim>(Search::All), std::back_inserter(list));
}

void SkeletalAnimOneByOne::OnCreate() {
  GetSkeletonAnimationsInChildren(Object(), skeleAnims);
  for (const Ref<SkeletalAnim>& figure : skeleAnims)
    figure->Completed.Add(this, &SkeletalAnimOneByOne::OnSkeletalAnimEnd);
}

void SkeletalAnimOneByOne::PlayAnim(const std::string& animation, bool hideFirst,
                                    std::function<void(const std::string&)> finish) {
  if (hideFirst)
    for (const Ref<SkeletalAnim>& figure : skeleAnims)
      if (figure) figure->Object().SetActive(false);
  if (!Object().ActiveInScene()) return;
  CallBackWhenFinish = std::move(finish);
  Start(IPlayAnim(animation.empty() ? animName : animation));
}

Routine SkeletalAnimOneByOne::IPlayAnim(std::string animation) {
  if (delay > 0) co_await Seconds(delay);
  // Set both counts before the first `Play`, since `OnSkeletalAnimEnd` compares them whenever a
  // part ends.
  TotalCountOfSkeletal = skeleAnims.size();
  CountOfSkeletal = 0;
  for (size_t i = 0; i < skeleAnims.size(); ++i) {
    if (const Ref<SkeletalAnim> figure = skeleAnims[i]) {
      figure->Object().SetActive(true);
      figure->Play(0, animation, false);
    }
    // With a `deltaTime` of 0 there is no wait between the starts; otherwise, animations longer
    // than `deltaTime` overlap.
    if (deltaTime > 0) co_await Seconds(deltaTime);
  }
}

void SkeletalAnimOneByOne::OnSkeletalAnimEnd(const AnimationEntry& entry) {
  if (++CountOfSkeletal < TotalCountOfSkeletal || !CallBackWhenFinish) return;
  // Call a copy, because `finish` may call `PlayAnim`, which replaces `CallBackWhenFinish` while
  // it runs.
  const auto finish = CallBackWhenFinish;
  finish(entry.name);
}

}  // namespace tansy
