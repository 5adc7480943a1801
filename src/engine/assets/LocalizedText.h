#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

/// Shows a fixed text in the player's language on the Text or WorldText of its object. The text is found by
/// its term in the text tables. For texts that no code sets.
class LocalizedText final : public Component {
 public:
  void SetTerm(std::string term);
  void OnActivate() override { Show(); }

  HAS_MEMBERS(LocalizedText)

 private:
  void Show();

  std::string term_;
};

}  // namespace tansy
