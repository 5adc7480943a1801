#pragma once

#include <string>

#include "engine/graphics/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/board/items/MergeItemTypes.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

class PreviewDressUp;
class ShowItemInfo;
class UIPanel_DressUpActiveMain;

/// A decoration in the shop of the dress-up event.
class UI_DressUpActiveShopItem : public Component {
 public:
  /// Its turn has come: the decorations of the areas before it are sold.
  bool unlock = false;

  /// False, and nothing changes, when the board has no such thing.
  bool InitShopItem(const std::string& id, int32_t value, const Asset<Sprite>& coinImg,
                    Ref<UIPanel_DressUpActiveMain> panel);
  void Refresh();
  /// Whether the decoration belongs to something that the map doesn't show yet.
  bool GetMapPiontUnlock() const;
  void BuyByActiveCoin();
  const std::string& GetShopItemId() const { return saleID; }

  void OnBegin() override;

  HAS_MEMBERS(UI_DressUpActiveShopItem)

 private:
  Ref<Text> t_GoodsTitle;
  Ref<Node> showItemTrans;
  Ref<ShowItemInfo> info;
  Ref<PreviewDressUp> preview;
  Ref<Image> img_Coin;
  /// What can be bought, what waits for others, and what is the player's.
  Ref<SceneObject> CanBuy, Locked, SaleOut;
  /// With enough coins, and with too few.
  Ref<Button> btn_Buy, btn_DontBuy;
  Ref<Text> t_SaleValue, t_SaleValue2, t_Saled;

  std::string saleID, titleID;
  int32_t saleValue = -1;
  MergeItemCategoryType type{};
  Ref<UIPanel_DressUpActiveMain> uIPanel_DressUpActiveMain;
  IconSlot icon_;
};

}  // namespace tansy
