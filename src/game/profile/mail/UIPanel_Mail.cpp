#include "game/profile/mail/UIPanel_Mail.h"

#include "engine/core/SceneObject.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/shell/manager/GameManager.h"
#include "sdk/online/mail/MailSystem.h"

namespace tansy {

COMPONENT(UIPanel_Mail)
DERIVED_MEMBERS_OF(UIPanel_Mail, UIPanelBase)

void UIPanel_Mail::ClaimMail(const std::shared_ptr<Osprey::Mail::MailData>& mail, Ref<Component> row) {
  MailSystem::Instance().SetMailReceived(mail, [mail, row, panel = Ref<UIPanel_Mail>(this)] {
    std::vector<MergeRewardItem> rewards;
    for (const auto& pack : mail->gift.Rewards()) rewards.push_back({pack.Name, pack.Num, ""});
    GameManager::Instance()->GiveRewardList(rewards, "", Vec3(0), true, MergeLevelManager::MapName_Main, true,
                                            false);
    if (panel) std::erase(panel->saveItems, row);
    if (row) row->Object().Destroy();
  });
}

}  // namespace tansy
