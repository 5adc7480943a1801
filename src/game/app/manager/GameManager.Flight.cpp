// Animates reward icons from the place where the player earned the reward to the counter of the reward. The
// reward is granted before the animation starts. The counter is refreshed when the first icon arrives.

#include "game/shell/manager/GameManager.h"

#include "base/Random.h"
#include "engine/core/Camera.h"
#include "engine/core/Clock.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/Button.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/events/battle_pass/UIPanel_BattlePass.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/profile/topbar/TopResourceManager.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/audio/VibrateSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "toolkit/utils/CustomExtension.h"

namespace tansy {

namespace {

// `ShowArrival` spawns the effect and gives it back under this same name, so both calls must keep
// using the one constant.
constexpr const char* ArrivalEffect = "Effect_Boom_Small";
constexpr int MostPooledEffects = 5;
/// Seconds that a reward's animation takes in addition to the flight to the counter. In this time, the icons
/// burst apart and wait. If there are many icons, the last ones arrive later.
constexpr float TimeAroundTheWay = 0.65f;

/// Returns how many icons fly for an amount: at most 15.
int IconsFor(int amount) {
  // The limits are tested from the highest down, and the first match wins: 5000 gives 12 icons,
  // 4999 gives 10, 299 gives 5 and 3 gives 3. An amount of 0 or less gives no icon, and the flight
  // then runs its callbacks at once.
  if (amount > 9999) return 15;
  if (amount > 4999) return 12;
  if (amount >= 300) return 10;
  return std::min(amount, 5);
}

/// What happens at a counter when a reward icon arrives.
struct Arrival {
  // Must be set, since it is called without a check for null, unlike `sound`.
  void (GameManager::*refresh)();
  /// The sound to play; nullptr for no sound.
  AudioClipData AudioClipSO::*sound = nullptr;
};

// `icon` is the icon on the counter, not one that flies. Earlier animations on it are stopped
// first, so that pulses of rewards in quick succession don't pull against each other. The scales
// are absolute, so a pulse that replaces another still ends at 1.
void Pulse(const Ref<Node>& icon, const Arrival& arrival) {
  constexpr float PulseSeconds = 0.2f;
  const Ref<GameManager> game = GameManager::Instance();
  Tween::StopAll(icon);
  Tween::Scale(icon, 1.2f, PulseSeconds).Ease(Ease::InQuad).OnComplete(game.Get(), [icon] {
    Tween::Scale(icon, 1, PulseSeconds).Ease(Ease::OutQuad).Delay(0.1f);
  });
  // Refresh the counter with a timer, not when the animation above completes. The animation never completes
  // if the player presses the counter or opens the shop.
  game->CallLater(PulseSeconds, [game, arrival] {
    ((*game).*arrival.refresh)();
    if (arrival.sound) AudioManager::PlayEffect(arrival.sound);
  });
}

}  // namespace

// Finds the icon on `bar` to which a reward flies. `isExp` wins over `currencyID`, so callers pass
// `CurrencyID::NONE` for experience. All four icons must exist, even though only one is asked for.
bool GameManager::GetTrans(bool isExp, CurrencyID currencyID, Ref<Node>& transform,
                           const Ref<TopResourceManager>& bar) {
  // Clear the result first, so that a failed search doesn't leave the caller with an old node.
  transform = nullptr;
  if (!bar || !bar->gO_Exp || !bar->gO_Energy || !bar->gO_TaskCoin || !bar->gO_Gem) return false;
  Ref<SceneObject> icon;
  if (isExp)
    icon = bar->gO_Exp;
  else if (currencyID == CurrencyID::Coins)
    icon = bar->gO_TaskCoin;
  else if (currencyID == CurrencyID::Gems)
    icon = bar->gO_Gem;
  else if (currencyID == CurrencyID::Energy)
    icon = bar->gO_Energy;
  // `icon` is still null here for a currency without a counter, and the method then returns false.
  if (icon) transform = icon->GetNode();
  return transform.Exists();
}

// Prefers the top bar of `UISystem` while it is visible, and otherwise takes the bar of the level
// selection. If neither exists, `GetTrans` gets nullptr and returns false.
bool GameManager::GetCurrenciesTran(bool isExp, CurrencyID currencyID, Ref<Node>& transform) const {
  const UISystem& panels = UISystem::Instance();
  if (panels.topRootTran && panels.topRootTran->Object().ActiveInScene() && panels.topResourceManager)
    return GetTrans(isExp, currencyID, transform, panels.topResourceManager);
  return GetTrans(isExp, currencyID, transform,
                  uIPanel_LevelSelect ? uIPanel_LevelSelect->topResourceManager() : nullptr);
}

// Goods have no counter. They fly to the reward box while the board is visible, otherwise to a
// point at 0.9 of the view's width and 0.05 of its height. The z of the result doesn't matter to
// the flight, which sets it to 0.
Vec3 GameManager::GetGoodsTagetPos() const {
  const UISystem& panels = UISystem::Instance();
  Ref<UIPanelBase> board;
  if (panels.TryGetUI(Consts::UIPanel_Merge, board) && board->Object().ActiveInScene()) {
    const auto* const screen = dynamic_cast<const UIPanel_Merge*>(board.Get());
    return screen && screen->btn_spawn ? screen->RewardBoxPlace() : Vec3(-1.9f, 3.7f, -50);
  }
  return panels.UICamera ? panels.UICamera->ViewportToWorld({0.9f, 0.05f, 0}) : Vec3(0);
}

// Picks the target by the kind of reward and only animates: `GiveRewardData` does the granting.
// The first matching kind returns, so the goods at the end are whatever no earlier check has
// claimed.
void GameManager::PlayGiveRewardAnimAndRefresh(const GiveRewardStruct& rewardData) {
  const MergeRewardItem& reward = rewardData.rewardItem;
  const auto fly = [&](Vec3 target, std::function<void()> first = nullptr,
                       std::function<void()> last = nullptr) {
    // The routine takes its arguments by value because it runs on after this method returns, when
    // `rewardData` may no longer exist.
    Start(PlayTweenRewardFly_Currency(reward, target, rewardData.startWorldPos, std::move(first),
                                      std::move(last)));
  };
  // Flies to a counter and refreshes it on arrival. If no counter is found, `refresh` and `last`
  // run immediately, so that the value and any level-up don't depend on the animation.
  const auto flyToCounter = [&](bool isExp, CurrencyID currency, const Arrival& arrival,
                                const std::function<void()>& last) {
    Ref<Node> icon;
    if (GetCurrenciesTran(isExp, currency, icon))
      return fly(
          icon->Position(),
          [icon, arrival] {
            if (icon) Pulse(icon, arrival);
          },
          last);
    (this->*arrival.refresh)();
    if (last) last();
  };

  if (reward.IsRewardExp()) {
    // Hold a `Ref` instead of `this`, so that the callback can tell whether the manager still
    // exists when the flight is over.
    const Ref<GameManager> self = this;
    return flyToCounter(true, CurrencyID::NONE, {&GameManager::RefreshCurrency_Exp}, [self] {
      if (self && MergeLevelManager::Instance().CurrentMapData) self->CheckExpLevel();
    });
  }
  if (reward.IsBatterPass()) return fly(PassPointsTarget());
  if (reward.IsRewardCoins())
    return flyToCounter(false, CurrencyID::Coins,
                        {&GameManager::RefreshCurrency_Coins, &AudioClipSO::Get_Coins}, nullptr);
  if (reward.IsRewardEnergy())
    return flyToCounter(false, CurrencyID::Energy,
                        {&GameManager::RefreshCurrency_Energy, &AudioClipSO::Get_Energy}, nullptr);
  if (reward.IsRewardGems())
    return flyToCounter(false, CurrencyID::Gems, {&GameManager::RefreshCurrency_Gems, &AudioClipSO::Get_Gems},
                        nullptr);
  // `GiveRewardData` stores nothing for the two kinds excluded here, so no icon flies for them
  // either.
  if (reward.name != "Love_1" && !reward.IsDressUpActiveCoin()) fly(GetGoodsTagetPos());
}

// Tries the score on the open pass panel first, then the daily task on the visible board. The
// fixed point at the end is used if neither is there.
Vec3 GameManager::PassPointsTarget() {
  const UISystem& panels = UISystem::Instance();
  Ref<UIPanel_BattlePass> pass;
  if (panels.TryGetUI(Consts::UIPanel_BattlePass_SpaSeason, pass) && pass->trans_ScoreTarget)
    return pass->trans_ScoreTarget->Position();
  Ref<UIPanel_Merge> board;
  if (panels.TryGetUI(Consts::UIPanel_Merge, board) && board->Object().ActiveInScene() &&
      board->uI_NewDailyTask)
    return board->uI_NewDailyTask->GetNode().Position();
  return Vec3(1);
}

// Runs one flight: creates hidden icons, shows them in the next frame and lets each burst away,
// wait and fly. `oneFinishCB` runs once, at the first arrival, and `allFinishCB` once at the end.
Routine GameManager::PlayTweenRewardFly_Currency(MergeRewardItem rewardItem, Vec3 targetWorldPos,
                                                 Vec3 startWorldPos, std::function<void()> oneFinishCB,
                                                 std::function<void()> allFinishCB) {
  const Vec3 start(startWorldPos.x, startWorldPos.y, 0);
  const Vec3 target(targetWorldPos.x, targetWorldPos.y, 0);
  std::vector<Ref<SceneObject>> icons;
  for (int i = 0; i < IconsFor(rewardItem.num); ++i) {
    const Ref<SceneObject> icon = AssetSystem::Instance().Instantiate(rewardItem.ShowRewardPrefabName(),
                                                                      UISystem::Instance().topRootTran);
    // Stop at the first failure and fly with the icons created so far.
    if (!icon) break;
    icon->GetNode().SetPosition(start);
    icon->SetActive(false);
    icons.push_back(icon);
  }
  if (icons.empty()) {
    // There is no icon to show, but the caller still waits for the callbacks.
    if (oneFinishCB) oneFinishCB();
    if (allFinishCB) allFinishCB();
    co_return;
  }
  const Vec3 way = target - start;
  const float distance = glm::length(way);
  // Points from the target back to the start, with length 1. If both places coincide, it is zero,
  // which avoids a division by 0. For a way of (3, 4), the distance is 5 and `back` is (-0.6,
  // -0.8).
  const Vec3 back = distance < 0.00001f ? Vec3(0) : -way / distance;
  // The speed is the same for each distance, 10 units per second: 5 units take 0.5 seconds.
  const float seconds = 0.1f * distance;
  // Set the time of arrival before the first wait, since a panel may call `AreRewardsFlying` in this frame.
  rewardLandingTime_ = std::max(rewardLandingTime_, Clock::Time() + seconds + TimeAroundTheWay);
  co_await NextFrame();

  // Shared by the sequences of all icons, so that only the first arrival counts. It lives on the
  // heap because late icons outlast this routine: the 15th pauses for 1.18 seconds, so its
  // sequence lasts `seconds` + 1.48, while the routine ends after `seconds` + 0.65.
  const auto hasArrived = std::make_shared<bool>(false);
  for (size_t i = 0; i < icons.size(); ++i) {
    const Ref<SceneObject> icon = icons[i];
    // The icon may have been destroyed during the wait for the next frame.
    if (!icon) continue;
    icon->SetActive(true);
    const Ref<Node> node = icon->GetNode();
    const Ref<CanvasGroup> group = icon->GetOrAdd<CanvasGroup>();
    // Let touches pass through the icon.
    group->SetBlocksHits(false);
    const float pause = 0.2f + 0.07f * static_cast<float>(i);
    // The icon bursts to a random point near the start, slightly away from the target. The
    // inserted times follow from the steps before: shrinking begins with the flight, and fading
    // fills its last fifth. For the first icon and a flight of 1 second, these are 0.5 and 1.3 on
    // the sequence's timeline, and both end at 1.5.
    Sequence()
        .Append(Tween::Position(node, start + Vec3(Random::InUnitCircle() * 0.5f, 0) + back * 0.7f, 0.3f))
        .AppendPause(pause)
        .Append(Tween::Position(node, target, seconds).Ease(Ease::InCubic))
        .Insert(0.3f + pause, Tween::Scale(node, 0.78f, seconds).Ease(Ease::InQuart))
        .Insert(0.3f + pause + 0.8f * seconds, Tween::Alpha(group, 0.2f, 0.2f * seconds).Ease(Ease::InQuad))
        .CallAt(seconds + TimeAroundTheWay, this,
                [hasArrived, target, oneFinishCB] {
                  // `exchange` returns the old value, so the first icon passes and the later ones
                  // stop here.
                  if (std::exchange(*hasArrived, true)) return;
                  ShowArrival(target);
                  if (oneFinishCB) oneFinishCB();
                })
        .Ease(Ease::OutQuad)
        .OnComplete(this, [icon, i] {
          // Vibrate once per flight, not once per icon.
          if (i == 0) VibrateSystem::Haptic(HapticTypes::Selection);
          if (icon) AssetSystem::Instance().DestorySceneObject("", icon);
        });
  }
  // Wait for a time, not for the icons, so that `allFinishCB` runs even if they were destroyed on
  // the way. Despite its name, it may run before the last of many icons has landed.
  co_await Seconds(seconds + TimeAroundTheWay);
  if (allFinishCB) allFinishCB();
}

// Stays true until the latest planned landing of all flights started so far. A flight without
// icons doesn't extend it.
bool GameManager::AreRewardsFlying() const { return Clock::Time() < rewardLandingTime_; }

void GameManager::ShowArrival(Vec3 target) {
  const Ref<Node> layer = UISystem::Instance().topRootTran;
  const Ref<SceneObject> effect = AssetSystem::Instance().SpawnUI(ArrivalEffect, layer);
  AudioManager::PlayEffect(&AudioClipSO::Get_Good);
  // The sound above plays even if the effect can't be spawned.
  if (!effect) return;
  effect->GetNode().SetLast();
  effect->GetNode().SetPosition(target);
  CustomExtension::PlayParticle(effect);
  Instance()->CallLater(2, [effect] {
    if (effect) AssetSystem::Instance().UnspawnUI(ArrivalEffect, effect, MostPooledEffects);
  });
}

}  // namespace tansy
