#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Image;
class Text;
struct CollectCardDefinition;

/// An enlarged card of the album. In a league, the player could also send the card to others or request it
/// from them, but this game has no leagues.
class UIPanel_CardTip : public UIPanelBase {
 public:
  // Shown if the player lacks the card.
  Ref<SceneObject> inactiveBg, inactiveBg_Commom, inactiveBg_Gold;
  std::vector<Ref<SceneObject>> InActiveStars_Common, InActiveStars_Gold;
  // Shown if the player has the card.
  Ref<SceneObject> activeBg, activeBg_Commom, activeBg_Gold;
  std::vector<Ref<SceneObject>> activeStars;
  Ref<Image> img_Card;
  Ref<Text> t_CardName, t_ExcessiveCardNum;

  /// The parent of the buttons to send a card. Unused by this game.
  Ref<SceneObject> ExcessiveRoot;
  Ref<Button> btn_Send, btn_NotSend;
  Ref<Text> t_Send, t_NotSend, t_HasSendCountToday;
  /// The parent of the buttons to request a missing card. Unused by this game.
  Ref<SceneObject> lackRoot;
  Ref<Button> Btn_AskFor, Btn_NotAskFor;
  Ref<Text> t_AskFor, t_NotAskFor, t_AskForDesc;

  std::shared_ptr<const CollectCardDefinition> cardData;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void InitCard();
  void RefreshCard(const std::string& cardName);
  void SendCard();
  void AskForCard();

  HAS_MEMBERS(UIPanel_CardTip)

 private:
  void RefreshLeague(bool isOwned);
  /// If the card is golden, shows a tip at `button`, which says that golden cards can't be sent.
  void ExplainGoldenCard(const Ref<Button>& button);
};

}  // namespace tansy
