#pragma once

namespace tansy {

/// Opens the form for questions to customer support. The form receives the player's account id and the
/// amounts of their gems and coins.
void AskSupport();

}  // namespace tansy
