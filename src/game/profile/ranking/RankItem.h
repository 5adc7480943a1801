#pragma once

#include <vector>

#include "engine/core/SceneObject.h"
#include "game/profile/ranking/RankDataManager.h"

namespace tansy {

class Image;
class ImageSpritesContainer;
class RewardItem;
class Text;

/// A row of the ranking: a player, and what the rank earns.
class RankItem : public Component {
 public:
  Ref<Text> rank_num;
  Ref<Image> img_head;
  Ref<ImageSpritesContainer> imageSprites;
  Ref<Text> text_id;
  Ref<Node> rewards_content;
  /// Behind everybody else's row, and behind the player's own.
  Ref<SceneObject> other_bg, self_bg;
  std::vector<Ref<RewardItem>> rewardItems;
  RankData rankData;

  void SetData(const RankData& entry);
  void RefreshUI();

  HAS_MEMBERS(RankItem)
};

}  // namespace tansy
