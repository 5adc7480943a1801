/*
 * Lists the sound entries as members and picks the merge sound for an item's level.
 */
#include "game/shell/audio/AudioClipSO.h"

#include <algorithm>
#include <array>

#include "engine/audio/AudioClip.h"

namespace tansy {

MEMBERS_OF(AudioClipSO, BGM_Scenes, BGM_Accompaniment, Tap_Eliminate, Composite1, Composite2, Composite3,
           Composite4, Composite5, Composite6, Composite7, Composite8, Produce, Produce_EXP, Produce_Bubble,
           Break_Initial, Break_Cobweb, Break_Bubble, Break_Box, Use_Coins, Tap_Scenes, Complete_Task,
           Get_EXP, Get_Coins, Get_Gems, Get_Energy, Get_Reward, Get_Good, Button, Switch_ScenesUp,
           Switch_ScenesDown, Window_Open, Window_Close, Get_EXPReward, Recharge, Shop_Buy, btn_Receive,
           CloseUp_2, CloseUp_3, CloseUp_4, CloseUp_6, CloseUp_7)

const AudioClipData* AudioClipSO::ReturnMergeSound(int itemLevel) const {
  // Must come before the cast below, which would turn a negative level into a huge index.
  if (itemLevel <= 0) return nullptr;
  const std::array sounds = {&Composite1, &Composite2, &Composite3, &Composite4,
                             &Composite5, &Composite6, &Composite7, &Composite8};
  // Level 3 gives index 2, `Composite3`. Levels above 8 are limited to 8, so level 12 gives index
  // 7, `Composite8`.
  return sounds[std::min<size_t>(static_cast<size_t>(itemLevel), sounds.size()) - 1];
}

}  // namespace tansy
