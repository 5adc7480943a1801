#pragma once

#include "engine/core/Component.h"
#include "sdk/online/social/chat/ChatModule.h"

namespace tansy::Osprey::Chat::Sample {

/// Writes a line to the log for each message in a test room. Unused by this game.
class Test_ChatSystem : public Component {
 public:
  ChatSystem chatSystem;

  void OnBegin() override;
};

}  // namespace tansy::Osprey::Chat::Sample
