#include "game/profile/mail/UIPanel_Mail.h"

#include <algorithm>

#include "engine/assets/Texts.h"
#include "engine/ui/Text.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/profile/mail/Item_Mail.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/popups/UIPanel_LoginTip.h"
#include "game/widgets/cells/MakeCell.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "sdk/online/mail/MailSystem.h"

namespace tansy {

COMPONENT(UIPanel_Mail)
DERIVED_MEMBERS_OF(UIPanel_Mail, UIPanelBase, t_Title, btn_Close, hasMailRoot, layoutTrans, NoMailRoot,
                   t_NoMail, t_des)

namespace {

constexpr const char* NoLettersTerm = "Obj/MailBox/NoMail/Text1";

bool IsSame(const UIPanel_Mail::MailRef& a, const UIPanel_Mail::MailRef& b) {
  return a->id == b->id && a->type == b->type;
}

void TellWhyNotClaimed(const char* reason) {
  UIPanel_LoginTip::Ask(Texts::Get(Terms::DidNotWork), Texts::Get(reason),
                        Texts::Get("Obj/Chain/CunDangButton"), nullptr);
}

}  // namespace

void UIPanel_Mail::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
}

Routine UIPanel_Mail::OnShowUI() {
  RefreshItem();
  RefreshView();
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_Mail::RefreshItem() {
  ShowKnown();
  MailSystem::Instance().RefreshMail([panel = Ref<UIPanel_Mail>(this)] {
    if (panel) panel->ShowKnown();
  });
}

void UIPanel_Mail::ShowKnown() {
  std::vector<MailRef> known = MailSystem::Instance().GetShowEmails();
  // Keep the rows if the mails are the same. Otherwise, a tap would be lost if the cloud responds during it.
  if (std::ranges::equal(known, mailList, IsSame)) return;
  mailList = std::move(known);
  for (const Ref<Item_Mail>& row : saveItems) row->Object().Destroy();
  saveItems.clear();
  for (const MailRef& mail : mailList) {
    const Ref<Item_Mail> row = MakeCell<Item_Mail>(layoutTrans);
    if (!row) break;
    row->Refresh(this, mail);
    saveItems.push_back(row);
  }
  RefreshView();
}

void UIPanel_Mail::UpdateOpenPanel() {
  Ref<UIPanel_Mail> panel;
  if (UISystem::Instance().TryGetUI("UIPanel_Mail", panel)) panel->ShowKnown();
}

void UIPanel_Mail::RefreshView() {
  t_Title->SetText(Texts::Get("Obj/Chain/Mailbox"));
  t_NoMail->SetText(Texts::Get(NoLettersTerm));
  t_des->SetText(Texts::Get("Obj/MailBox/Tip/Text"));
  hasMailRoot->SetActive(!saveItems.empty());
  NoMailRoot->SetActive(saveItems.empty());
}

void UIPanel_Mail::ClaimMail(const MailRef& mail, Ref<Item_Mail> row) {
  if (!FirebaseSystem::Instance().IsFirebaseLinked()) return TellWhyNotClaimed("Account/SignedOut");
  if (MailSystem::Instance().IsClaiming()) return;
  const Ref<UIPanel_Mail> panel = this;
  const auto received = [panel, mail, row] {
    if (const Ref<UIPanel_LevelSelect> map = GameManager::Instance()->uIPanel_LevelSelect)
      map->RefreshMailRedPoint();
    if (panel) {
      std::erase(panel->mailList, mail);
      if (std::erase(panel->saveItems, row)) row->Object().Destroy();
      panel->RefreshView();
    }
    // If the list was updated during the claim, or the panel was closed and opened again, there is a new row
    // for the claimed mail. Update the list again to remove that row.
    UpdateOpenPanel();
  };
  const auto refused = [mail] {
    UpdateOpenPanel();
    // If the mail is no longer in the list, the operators of the game have withdrawn it. Then its row
    // disappears without a message.
    const auto isSame = [&mail](const MailRef& other) { return IsSame(other, mail); };
    if (std::ranges::any_of(MailSystem::Instance().GetShowEmails(), isSame))
      TellWhyNotClaimed("Account/NoAnswer");
  };
  MailSystem::Instance().SetMailReceived(mail, received, refused);
}

}  // namespace tansy
