#include "game/goals/daily/RewardAttention.h"

#include "engine/core/SceneObject.h"
#include "engine/tween/Sequence.h"

namespace tansy {

namespace {

constexpr float Step = 0.1875f;

void Rest(Node& reward, const RewardAttention::Moves& moves) {
  reward.SetLocalScale(moves.restScale);
  if (moves.restPlace) reward.SetLocalPosition(*moves.restPlace);
}

}  // namespace

void RewardAttention::Set(bool runs, const Ref<Node>& reward, const Moves& moves) {
  if (!reward) return;
  if (!runs) {
    if (!run_) return;
    run_.Stop();
    run_ = {};
    Rest(*reward, moves);
    reward->SetLocalEuler(Vec3(0));
    return;
  }
  if (std::exchange(wasStarted_, true)) return;
  Rest(*reward, moves);
  const auto scale = [&](float to) { return Tween::ScaleX(reward, to, Step).Ease(Ease::OutQuad); };
  const auto tilt = [&](float to) {
    return Tween::LocalRotation(reward, Vec3(0, 0, to), Step).Ease(Ease::OutQuad);
  };
  const auto hop = [&](float to) { return Tween::LocalY(reward, to, Step).Ease(Ease::OutQuad); };
  run_ = Sequence()
             .Append(scale(moves.squeeze[0]))
             .Append(scale(moves.squeeze[1]))
             .Append(tilt(15))
             .Append(tilt(0))
             .Append(tilt(15))
             .Append(tilt(0))
             .Append(scale(moves.release[0]))
             .Append(scale(moves.release[1]))
             .Insert(Step, hop(moves.raisedY))
             .Insert(6 * Step, hop(moves.restY))
             .AppendPause(0.5f)
             .Delay(1)
             .Loops(-1);
}

}  // namespace tansy
