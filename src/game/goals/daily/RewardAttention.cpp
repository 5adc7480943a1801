/*
 * Starts or stops a single looping hop on a reward, so callers can pass the present state at each
 * refresh without restarting a hop that is already running.
 */
#include "game/goals/daily/RewardAttention.h"

#include "engine/core/SceneObject.h"

namespace tansy {

namespace {

void PutAtRest(Node& reward, const RewardAttention::Moves& moves) {
  reward.SetLocalScale(moves.restScale);
  if (moves.restPlace) reward.SetLocalPosition(*moves.restPlace);
}

}  // namespace

void RewardAttention::SetRunning(bool runs, const Ref<Node>& reward, const Moves& moves) {
  if (!reward) return;
  if (!runs) {
    // A reward that isn't hopping keeps its own scale, place and rotation.
    if (!run_) return;
    run_.Stop();
    run_ = {};
    PutAtRest(*reward, moves);
    reward->SetLocalEuler(Vec3(0));
    return;
  }
  if (std::exchange(wasStarted_, true)) return;
  PutAtRest(*reward, moves);
  run_ = moves.hop.Of(reward).Delay(1).Loops(-1);
}

}  // namespace tansy
