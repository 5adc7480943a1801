/*
 * Writes the local player's portrait and name, a leaderboard's title and the score into one row.
 */
#include "game/profile/ranking/UI_ScoreItem.h"

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "game/board/player/PlayerData.h"
#include "game/board/player/ShownName.h"
#include "game/shell/assets/ImageSpritesContainer.h"

namespace tansy {

COMPONENT(UI_ScoreItem)
MEMBERS_OF(UI_ScoreItem, img_Head, t_Name, t_Board, t_Score)

void UI_ScoreItem::Show(const std::string& board, int64_t score) {
  const Ref<ImageSpritesContainer> heads = img_Head->Get<ImageSpritesContainer>();
  // If the container or the portrait is missing, the image keeps its present sprite.
  if (const auto head = heads ? heads->GetSprite(PlayerData::GetLocalPlayerHeadIcon()) : nullptr)
    img_Head->SetSprite(head);
  t_Name->SetText(ShownPlayerName());
  // A leaderboard without a translated title shows the name passed in `board`.
  t_Board->SetText(Texts::Find("Scores/" + board).value_or(board));
  t_Score->SetText(Format("{0:n0}", score));
}

}  // namespace tansy
