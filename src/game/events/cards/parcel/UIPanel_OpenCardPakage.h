#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/effects/SkeletalAnim.h"
#include "engine/ui/Text.h"
#include "game/events/cards/CollectCardDefinition.h"
#include "game/events/cards/parcel/Item_OpenPackageCard.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The panel in which the player opens a pack of cards. A tap opens the pack, its cards land around it, and
/// another tap sends them into the album. Which cards the player gets is decided at the end of the opening
/// animation. If the player closes the panel or the season ends before that, the pack stays in the reward
/// box.
class UIPanel_OpenCardPakage : public UIPanelBase {
 public:
  Ref<Text> t_CardPack;
  /// The pack. Has the animations "idel_1", "open" and "idel_2", and a skin for each rarity: "1" to "5".
  Ref<SkeletalGraphic> skeletonGraphic;
  Ref<Button> btn_TapToOpen, btn_TapToClaim;
  Ref<Text> t_TapToOpen, t_TapToClaim;
  Ref<CanvasGroup> itemRootCanvas;
  std::vector<Ref<Item_OpenPackageCard>> items;
  /// The album, and the position to which it moves to receive the cards.
  Ref<Node> trans_CardStore, trans_CardStoreTarget;

  std::function<void()> openPackAction;
  CardRef packageDef;
  std::string cardPackageName;

  /// The centre around which the cards land.
  Vec2 center{0, 300};
  /// The horizontal and vertical distance of the cards from `center`.
  float offsetX = 210, offectY = 290;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  void InitPanel();
  void RefreshPanel(const std::string& packageName, std::function<void()> opened);
  void OnOpenComplete();

  HAS_MEMBERS(UIPanel_OpenCardPakage)

 private:
  enum class State { Closed, Opening, Open, Leaving };

  /// Whether the season has ended while the panel was open. The pack is then neither opened nor used up.
  bool IsTooLate() const;
  /// Changes the state from `from` to `to`. Returns false and changes nothing if the panel is in another
  /// state or is closing, so that a second tap does nothing.
  bool TryGoOn(State from, State to);
  void TapBeside();
  Routine OpenPack();
  void Reveal(const std::vector<std::string>& cards);
  Routine FlyIntoAlbum();
  /// Offers the rewards of the groups that the pack has completed. Does nothing if they were already offered.
  static void OfferRewards();

  State state_ = State::Closed;
};

}  // namespace tansy
