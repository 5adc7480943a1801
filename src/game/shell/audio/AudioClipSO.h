#pragma once

#include <memory>

#include "base/Members.h"
#include "engine/assets/AssetFields.h"

namespace tansy {

class AudioClip;

struct AudioClipData {
  float volumn = 1;
  std::shared_ptr<const AudioClip> audioClip;
  MEMBERS(AudioClipData, volumn, audioClip)
};

/// All sounds of the game. Loaded from the data asset "SO_AudioClip". An entry without a clip is silent.
struct AudioClipSO {
  AudioClipData BGM_Scenes, BGM_Accompaniment, Tap_Eliminate, Composite1, Composite2, Composite3, Composite4,
      Composite5, Composite6, Composite7, Composite8, Produce, Produce_EXP, Produce_Bubble, Break_Initial,
      Break_Cobweb, Break_Bubble, Break_Box, Use_Coins, Tap_Scenes, Complete_Task, Get_EXP, Get_Coins,
      Get_Gems, Get_Energy, Get_Reward, Get_Good, Button, Switch_ScenesUp, Switch_ScenesDown, Window_Open,
      Window_Close, Get_EXPReward, Recharge, Shop_Buy, btn_Receive, CloseUp_2, CloseUp_3, CloseUp_4,
      CloseUp_6, CloseUp_7;

  /// Returns the sound of a merge that creates an item of this level; nullptr below level 1.
  const AudioClipData* ReturnMergeSound(int itemLevel) const;

  HAS_MEMBERS(AudioClipSO)
};

}  // namespace tansy
