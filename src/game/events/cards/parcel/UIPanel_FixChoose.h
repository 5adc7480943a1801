#pragma once

#include <string>

#include "game/economy/packs/OfferPanel.h"
#include "game/events/cards/parcel/Item_ChooseCard.h"

namespace tansy {

/// Asks whether the joker shall become this card. It is then spent, and the way here closes, while the
/// card flies into the album.
class UIPanel_FixChoose : public OfferPanel {
 public:
  Ref<Text> t_CardYouWant;
  Ref<Button> btn_Confirm, btn_Cancel;
  Ref<Text> t_Confim, t_Cancel;
  Ref<Node> trans_ItemParent;
  /// The album, which waits for the card.
  Ref<Node> trans_CardStore;
  Ref<Item_ChooseCard> item_ChooseCard;
  bool isGoldJokey = false;
  std::string cardName;
  bool lackOnlyOne = false;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void InitPanel();
  void RefreshPanel(bool goldJokey, const std::string& name, bool isLastOne);

  HAS_MEMBERS(UIPanel_FixChoose)

 private:
  /// The joker may run out while the player thinks about it. One of the other kind doesn't stand in.
  void OnSecond() override;
  void Confirm();
  void FlyIntoAlbum();
};

}  // namespace tansy
