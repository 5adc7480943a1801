/*
 * Holds what the completion panels share: the claim button, the reward and the picture. A tap on
 * the button runs the derived class's `Claim` and then hides the panel. `ShowReward` and
 * `ShowPicture` are for the derived classes to call with the name of what was completed.
 */
#include "game/events/cards/parcel/CompletionPanel.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Image.h"
#include "game/events/cards/CardRewards.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

DERIVED_MEMBERS_OF(CompletionPanel, UIPanelBase, t_Wonderful, t_Complete, t_Reward, trans_RewardBg,
                   t_RewardNum, btn_Claim, t_Claim)

void CompletionPanel::OnInitUI() {
  UIPanelBase::OnInitUI();
  InitPanel();
}

void CompletionPanel::InitPanel() {
  TakeBy(btn_Claim, [this] {
    Claim();
    UISystem::Instance().HideUI(this);
  });
}

void CompletionPanel::ShowReward(const std::string& name) {
  t_Reward->SetText(Texts::Get("Obj/CollectCards/Reward"));
  t_Claim->SetText(Texts::Get("Obj/CollectCards/ClaimReward"));
  rewards_.Show(CardRewards(name), trans_RewardBg, t_RewardNum);
}

// Leaves the image unchanged if there is no function to make its key.
void CompletionPanel::ShowPicture(Image& image, const std::string& name) {
  // `GetSpriteNameWithAtlas` isn't set until a season of the card album has opened.
  if (const auto& keyOf = CollectCardSystem::Instance().GetSpriteNameWithAtlas)
    image.SetSprite(Assets::Load<Sprite>(keyOf(name)));
}

}  // namespace tansy
