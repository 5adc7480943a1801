#pragma once

#include <string>
#include <vector>

#include "game/economy/packs/OfferPanel.h"
#include "game/widgets/cells/RewardSlots.h"

namespace tansy {

class Image;

/// The base of the panels for a complete group and for the complete album: a picture, and a reward to claim
/// once. If the player leaves without claiming it, it is offered again at the next start.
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
  /// Fills the rewards of a group, or of the album if `name` is `CollectCardSystem::FinalReward`.
  void ShowReward(const std::string& name);
  static void ShowPicture(Image& image, const std::string& name);

 private:
  RewardSlots rewards_;
};

}  // namespace tansy
