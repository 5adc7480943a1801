#pragma once

#include "engine/core/Component.h"
#include "sdk/online/social/chat/ChatModule.h"

namespace tansy::Osprey::Chat::Sample {

/// Put into a scene, it tells the log of each message in a room for trials.
class Test_ChatSystem : public Component {
 public:
  ChatSystem chatSystem;

  void OnBegin() override;
};

}  // namespace tansy::Osprey::Chat::Sample
