#pragma once

namespace tansy {

/// Opens the customer support form. Passes it the player's account id and their gems and coins.
void AskSupport();

}  // namespace tansy
