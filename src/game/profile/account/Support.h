#pragma once

namespace tansy {

/// Opens the form in which players write to the support, and tells it who asks.
void AskSupport();

}  // namespace tansy
