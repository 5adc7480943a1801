/*
 * Connects buttons, found by name among the node's children, to actions on the shared
 * `BattlePassSystem`. Each click sets the player's level, runs the button's action and then opens
 * the panel, which thus shows the result.
 */
#include "game/events/battle_pass/PassGallery.h"

#include "engine/ui/controls/Button.h"
#include "game/board/player/PlayerData.h"
#include "game/events/battle_pass/BattlePassDefinition.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/shell/manager/GameManager.h"

namespace tansy {

COMPONENT(PassGallery)

namespace {

void Nothing(BattlePassSystem& /*pass*/) {}
template <int32_t Points>
void Earn(BattlePassSystem& pass) {
  pass.AddBattlePassScore(Points);
}
void TakeAll(BattlePassSystem& pass) {
  // Starts at the gift row, -1, and ends at the last stage's index, `maxStage` - 1.
  // `TryClaimReward` turns down whatever isn't ready.
  for (int32_t i = -1; i < *BattlePassDefinition::maxStage; ++i)
    for (const bool isFree : {true, false}) pass.TryClaimReward(isFree, i, Vec3(0));
}

struct Entry {
  const char* button;
  void (*lead)(BattlePassSystem& pass);
};
constexpr Entry Entries[] = {
    {"Open", Nothing},
    {"Earn 250", Earn<250>},
    {"Take all", TakeAll},
    {"Pass", [](BattlePassSystem& pass) { pass.BuyVipCB(); }},
    {"Gold pass", [](BattlePassSystem& pass) { pass.BuyGoldVipCB(); }},
    {"Last stall", [](BattlePassSystem& pass) { pass.BuySpeedUpPackage(); }},
};

}  // namespace

void PassGallery::OnBegin() {
  for (const auto& [name, lead] : Entries)
    if (const Ref<Node> button = GetNode().FindChild(name))
      button->Get<Button>()->Clicked.Add(this, [lead = lead] {
        // Without this level, `OpenBPPanel` would show the locked panel to a lower-level player.
        GameManager::Instance()->playerData->CurrentExpLevel = BattlePassDefinition::openLv;
        lead(BattlePassSystem::Instance());
        BattlePassSystem::Instance().OpenBPPanel();
      });
}

}  // namespace tansy
