#include "game/profile/mail/UIPanel_Mail.h"

#include "engine/core/SceneObject.h"
#include "sdk/online/mail/MailSystem.h"

namespace tansy {

COMPONENT(UIPanel_Mail)
DERIVED_MEMBERS_OF(UIPanel_Mail, UIPanelBase)

void UIPanel_Mail::ClaimMail(const std::shared_ptr<Osprey::Mail::MailData>& mail, Ref<Component> row) {
  MailSystem::Instance().SetMailReceived(mail, [row, panel = Ref<UIPanel_Mail>(this)] {
    if (panel) std::erase(panel->saveItems, row);
    if (row) row->Object().Destroy();
  });
}

}  // namespace tansy
