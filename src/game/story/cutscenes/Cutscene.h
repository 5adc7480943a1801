#pragma once

#include "base/Delegate.h"
#include "engine/core/Component.h"

namespace tansy {

/// A moment of the story that plays on the map.
class Cutscene : public Component {
 public:
  /// Raised once, when it has ended or was stopped.
  Multicast<Cutscene&> CutsceneFinished;
  bool trackable = false;
};

}  // namespace tansy
