#pragma once

#include <memory>
#include <vector>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

namespace Osprey::Mail {
struct MailData;
}
class Item_Mail;

/// The player's mail box.
class UIPanel_Mail : public UIPanelBase {
 public:
  std::vector<Ref<Item_Mail>> saveItems;

  /// Grants what the mail brings, and the row goes.
  void ClaimMail(const std::shared_ptr<Osprey::Mail::MailData>& mail, Ref<Item_Mail> row);

  HAS_MEMBERS(UIPanel_Mail)
};

}  // namespace tansy
