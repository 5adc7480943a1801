/*
 * Feeds the player's stored coins to the number counter, and adds a sound to the arrival effects
 * if there is a sound manager.
 */
#include "game/story/screen/GoldPropertyView.h"

#include "game/story/sound/SoundManager.h"
#include "game/story/user/UserModel.h"

namespace tansy {

COMPONENT(GoldPropertyView)
DERIVED_MEMBERS_OF(GoldPropertyView, NumberPropertyView)

int GoldPropertyView::StoredAmount(UserModel& user) const { return user.Cash(); }

void GoldPropertyView::PlayArrivedAni() {
  NumberPropertyView::PlayArrivedAni();
  if (const Ref<SoundManager> sounds = SoundManager::Instance()) sounds->GainCoins();
}

}  // namespace tansy
