#pragma once

#include <string>

#include "game/economy/packs/OfferPanel.h"
#include "game/events/cards/parcel/Item_ChooseCard.h"

namespace tansy {

/// Asks whether a joker should become a certain card. If the player confirms, the joker is used up, all
/// panels about jokers close, and the card flies into the album.
class UIPanel_FixChoose : public OfferPanel {
 public:
  Ref<Text> t_CardYouWant;
  Ref<Button> btn_Confirm, btn_Cancel;
  Ref<Text> t_Confim, t_Cancel;
  Ref<Node> trans_ItemParent;
  /// The album to which the card flies.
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
  /// Hides the panel when the joker expires, unless the player has another joker of the same kind.
  void OnSecond() override;
  void Confirm();
  void FlyIntoAlbum();
};

}  // namespace tansy
