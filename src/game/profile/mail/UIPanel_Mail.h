#pragma once

#include <memory>
#include <vector>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Item_Mail;
class Text;

namespace Osprey::Mail {
struct MailData;
}

/// The player's mailbox, with a row for each unclaimed mail. It first shows the mails that are already known,
/// and updates the list when the cloud responds.
class UIPanel_Mail : public UIPanelBase {
 public:
  using MailRef = std::shared_ptr<Osprey::Mail::MailData>;

  Ref<Text> t_Title;
  Ref<Button> btn_Close;
  /// The part of the panel that contains the list of mails. If there are no mails, `NoMailRoot` is shown
  /// instead.
  Ref<SceneObject> hasMailRoot;
  Ref<Node> layoutTrans;
  Ref<SceneObject> NoMailRoot;
  Ref<Text> t_NoMail, t_des;
  /// The mails in the list.
  std::vector<MailRef> mailList;
  /// The rows of the list, in the order of `mailList`.
  std::vector<Ref<Item_Mail>> saveItems;

  void OnInitUI() override;
  Routine OnShowUI() override;

  void RefreshItem();
  void RefreshView();
  /// Claims the mail, which grants its gift, and removes its row.
  void ClaimMail(const MailRef& mail, Ref<Item_Mail> row);

  HAS_MEMBERS(UIPanel_Mail)

 private:
  void ShowKnown();
  /// Calls `ShowKnown` on the panel that is open now, if any.
  static void UpdateOpenPanel();
};

}  // namespace tansy
