#pragma once

#include <memory>
#include <vector>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

namespace Osprey::Mail {
struct MailData;
}

/// The player's mail box.
class UIPanel_Mail : public UIPanelBase {
 public:
  /// The rows, one for each mail.
  std::vector<Ref<Component>> saveItems;

  /// The mail is received, and its row goes.
  void ClaimMail(const std::shared_ptr<Osprey::Mail::MailData>& mail, Ref<Component> row);

  HAS_MEMBERS(UIPanel_Mail)
};

}  // namespace tansy
