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

/// A pack of cards is opened: it bursts, its cards land around it, and a last tap sends them into the
/// album. The pack is drawn when it has burst. Whoever leaves before that, or whose season ends
/// meanwhile, still has it in the reward box.
class UIPanel_OpenCardPakage : public UIPanelBase {
 public:
  Ref<Text> t_CardPack;
  /// Has the animations "idel_1", "open" and "idel_2", and a skin for each rarity: "1" to "5".
  Ref<SkeletalGraphic> skeletonGraphic;
  Ref<Button> btn_TapToOpen, btn_TapToClaim;
  Ref<Text> t_TapToOpen, t_TapToClaim;
  Ref<CanvasGroup> itemRootCanvas;
  std::vector<Ref<Item_OpenPackageCard>> items;
  /// The album, and where it waits for the cards.
  Ref<Node> trans_CardStore, trans_CardStoreTarget;

  std::function<void()> openPackAction;
  CardRef packageDef;
  std::string cardPackageName;

  /// The middle of the cards, and how far they lie from it.
  Vec2 center{0, 300};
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

  /// The season has ended while the pack lay here. What isn't drawn isn't lost.
  bool IsTooLate() const;
  /// True for the one tap that leads from one state to the next.
  bool TryGoOn(State from, State to);
  void TapBeside();
  Routine OpenPack();
  Routine Reveal(std::vector<std::string> cards);
  Routine FlyIntoAlbum();

  State state_ = State::Closed;
};

}  // namespace tansy
