#pragma once

#include <string>
#include <vector>

#include "game/economy/packs/OfferPanel.h"
#include "game/widgets/cells/RewardSlots.h"

namespace tansy {

class Image;

/// The base of the panels that open when the player has all cards of a group, or of the whole album. Shows a
/// picture and a reward, which can be claimed once. An unclaimed reward is offered again at the next start of
/// the game.
class CompletionPanel : public OfferPanel {
 public:
  Ref<Text> t_Wonderful, t_Complete, t_Reward;
  std::vector<Ref<Node>> trans_RewardBg;
  std::vector<Ref<Text>> t_RewardNum;
  Ref<Button> btn_Claim;
  Ref<Text> t_Claim;

  void OnInitUI() override;
  void InitPanel();

  HAS_MEMBERS(CompletionPanel)

 protected:
  virtual void Claim() = 0;
  /// Shows the rewards for completing the card group `name`. If `name` is `CollectCardSystem::FinalReward`,
  /// shows the rewards for completing the album.
  void ShowReward(const std::string& name);
  static void ShowPicture(Image& image, const std::string& name);

 private:
  RewardSlots rewards_;
};

}  // namespace tansy
