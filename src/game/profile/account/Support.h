#pragma once

namespace tansy {

/// Opens the support form, and passes on the player's account and the amounts of gems and coins.
void AskSupport();

}  // namespace tansy
