#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

/// A row of `UIPanel_Scores`: the player's best score on one leaderboard.
class UI_ScoreItem : public Component {
 public:
  Ref<Image> img_Head;
  Ref<Text> t_Name, t_Board, t_Score;

  void Show(const std::string& board, int64_t score);

  HAS_MEMBERS(UI_ScoreItem)
};

}  // namespace tansy
