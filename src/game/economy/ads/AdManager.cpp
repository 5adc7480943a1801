/*
 * Shows a rewarded video and runs the caller's completion when the SDK reports the reward. The
 * completion waits in one shared slot between `PlayAd` and `OnAdEvent`.
 */
#include "game/economy/ads/AdManager.h"

#include <string>
#include <utility>

#include "base/RunState.h"
#include "engine/assets/Texts.h"
#include "game/shell/popups/TextTipSystem.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"

namespace tansy {

using Osprey::AdEventType;
using Osprey::KestrelSdkListener;

namespace {

/// Of the video that was asked for last.
RunState<std::function<void()>> waiting;

void OnAdEvent(AdEventType type, int /*rewardId*/, const std::string& /*tag*/, int /*kind*/) {
  // Several messages may report one reward.
  if (type != AdEventType::RewardAdShowFinished) return;
  // Empties the slot before the call, so that a repeated report finds nothing to run and the
  // completion may itself ask for another video.
  if (const std::function<void()> completion = std::exchange(*waiting, nullptr)) completion();
}

}  // namespace

void AdManager::PlayAd(Vec3 buttonWorldPos, ADTag tag, std::function<void()> completion) {
  auto& sdk = Osprey::KestrelSdk::Instance();
  if (!sdk.HasRewardAd())
    return TextTipSystem::Instance().ShowTip(buttonWorldPos, Texts::Get("Obj/Eliminate/NoAD/Text"),
                                             TextTipColorType::Yellow);
  *waiting = std::move(completion);
  // Added on the first video and kept; a second entry would be redundant.
  if (!KestrelSdkListener::OnAdEvent->Has(&OnAdEvent)) KestrelSdkListener::OnAdEvent->Add(&OnAdEvent);
  sdk.ShowRewardAd(EnumText(tag), 1);
}

}  // namespace tansy
