#pragma once

#include <vector>

#include "engine/core/SceneObject.h"
#include "game/profile/ranking/RankDataManager.h"

namespace tansy {

class Image;
class ImageSpritesContainer;
class RewardItem;
class Text;

/// A row of `UIPanel_Ranking`, with a player and the rewards for their rank. Unused by this game.
class RankItem : public Component {
 public:
  Ref<Text> rank_num;
  Ref<Image> img_head;
  Ref<ImageSpritesContainer> imageSprites;
  Ref<Text> text_id;
  Ref<Node> rewards_content;
  /// Background of the row: `self_bg` for the local player, `other_bg` for all other players.
  Ref<SceneObject> other_bg, self_bg;
  std::vector<Ref<RewardItem>> rewardItems;
  RankData rankData;

  void SetData(const RankData& entry);
  void RefreshUI();

  HAS_MEMBERS(RankItem)
};

}  // namespace tansy
