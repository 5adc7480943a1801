#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

/// Keeps the text of its object in the player's language. For texts that no code writes.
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
