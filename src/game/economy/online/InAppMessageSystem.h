/*
 * Binds the SDK's message base to this game without overriding anything.
 */
#pragma once

#include "sdk/online/messages/InAppMessageSystemBase.h"

namespace tansy {

class InAppMessageSystem : public Osprey::InAppMessage::InAppMessageSystemBase<InAppMessageSystem> {};

}  // namespace tansy
