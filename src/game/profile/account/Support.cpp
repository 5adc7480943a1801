/*
 * Packs the player's gems and coins into a JSON text and passes it to the SDK's help form,
 * together with the account id. Every value in the text is a string, even the amounts.
 */
#include "game/profile/account/Support.h"

#include <string>

#include "base/Json.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/online/accounts/FirebaseSystem.h"

namespace tansy {

void AskSupport() {
  const Json player = Json::Object{{"level", "0"},
                                   {"gems", std::to_string(Currencies::Gems())},
                                   {"coins", std::to_string(Currencies::Coins())},
                                   {"pay_orders", "0"},
                                   {"pay_total", "0"}};
  Osprey::KestrelSdk::Instance().HelpEngagement(FirebaseSystem::Instance().FirebaseID(), player.Text());
}

}  // namespace tansy
