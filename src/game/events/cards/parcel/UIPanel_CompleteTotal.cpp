/*
 * Fills the reward panel for the completed album and claims the final reward. It needs no request:
 * whenever the panel is shown, the texts, the reward and the season's book are set from
 * `CollectCardSystem` before it opens.
 */
#include "game/events/cards/parcel/UIPanel_CompleteTotal.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Image.h"
#include "game/events/cards/CollectCardSystem.h"

namespace tansy {

COMPONENT(UIPanel_CompleteTotal)
DERIVED_MEMBERS_OF(UIPanel_CompleteTotal, CompletionPanel, img_Book)

Routine UIPanel_CompleteTotal::OnShowUI() {
  RefreshPanel();
  Open();
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_CompleteTotal::RefreshPanel() {
  t_Wonderful->SetText(Texts::Get("Season1/Name"));
  t_Complete->SetText(Texts::Get("Obj/CollectCards/AlbumCompleted"));
  ShowReward(CollectCardSystem::FinalReward);
  ShowPicture(*img_Book, CollectCardSystem::Instance().seasonBookName());
}

void UIPanel_CompleteTotal::Claim() { CollectCardSystem::Instance().ClaimFinalReward(); }

}  // namespace tansy
