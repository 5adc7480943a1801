#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Image;
class Text;
struct CollectCardDefinition;

/// One card of the album, large. Players of a league could send a double from here, or ask for a
/// card that they lack.
class UIPanel_CardTip : public UIPanelBase {
 public:
  // While the card is missing.
  Ref<SceneObject> inactiveBg, inactiveBg_Commom, inactiveBg_Gold;
  std::vector<Ref<SceneObject>> InActiveStars_Common, InActiveStars_Gold;
  // Once the player has it.
  Ref<SceneObject> activeBg, activeBg_Commom, activeBg_Gold;
  std::vector<Ref<SceneObject>> activeStars;
  Ref<Image> img_Card;
  Ref<Text> t_CardName, t_ExcessiveCardNum;

  /// What can be done with a card that is there.
  Ref<SceneObject> ExcessiveRoot;
  Ref<Button> btn_Send, btn_NotSend;
  Ref<Text> t_Send, t_NotSend, t_HasSendCountToday;
  /// What can be done about one that is missing.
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
  /// A golden card stays with its owner. Says so above the button.
  void ExplainGoldenCard(const Ref<Button>& button);
};

}  // namespace tansy
