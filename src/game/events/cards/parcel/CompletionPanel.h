#pragma once

#include <string>
#include <vector>

#include "game/economy/packs/OfferPanel.h"
#include "game/widgets/cells/RewardSlots.h"

namespace tansy {

class Image;

/// What the panels of a full group and of the full album have in common: a picture, and a reward that
/// is taken once. Whoever leaves without it is offered it again at the next start.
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
  /// The reward is named like its group.
  void ShowReward(const std::string& name);
  static void ShowPicture(Image& image, const std::string& name);

 private:
  RewardSlots rewards_;
};

}  // namespace tansy
