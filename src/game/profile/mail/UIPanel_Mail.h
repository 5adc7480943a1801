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

/// The player's mail box: a row for each letter that waits. What the mail system knows shows at
/// once, and what it finds in the cloud a moment later.
class UIPanel_Mail : public UIPanelBase {
 public:
  using MailRef = std::shared_ptr<Osprey::Mail::MailData>;

  Ref<Text> t_Title;
  Ref<Button> btn_Close;
  /// The page with the letters, and the one that an empty box shows.
  Ref<SceneObject> hasMailRoot;
  Ref<Node> layoutTrans;
  Ref<SceneObject> NoMailRoot;
  Ref<Text> t_NoMail, t_des;
  /// The letters that show, and their rows.
  std::vector<MailRef> mailList;
  std::vector<Ref<Item_Mail>> saveItems;

  void OnInitUI() override;
  Routine OnShowUI() override;

  void RefreshItem();
  void RefreshView();
  /// The letter is received, which brings its gift, and its row goes.
  void ClaimMail(const MailRef& mail, Ref<Item_Mail> row);

  HAS_MEMBERS(UIPanel_Mail)

 private:
  void ShowKnown();
};

}  // namespace tansy
