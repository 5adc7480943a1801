#pragma once

#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy::Osprey {

/// The object on which systems that are no components run their routines. Made
/// when first asked for, kept across scene loads.
class SystemHostEvent : public Component {
 public:
  static Ref<SystemHostEvent> Instance();

 private:
  static inline RunState<Ref<SystemHostEvent>> _instance;
};

}  // namespace tansy::Osprey
