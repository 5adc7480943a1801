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
  /// Whether the decoration is for sale. The player first has to buy the decorations of all earlier areas.
  bool unlock = false;

  /// Shows the decoration with this item id, and its price `value` in event coins. Returns false and changes
  /// nothing if the item doesn't exist.
  bool InitShopItem(const std::string& id, int32_t value, const Asset<Sprite>& coinImg,
                    Ref<UIPanel_DressUpActiveMain> panel);
  void Refresh();
  /// Despite its name, returns true if the table "ObjectConfig" has no row for an object that the decoration
  /// changes. The preview button then stays visible after the purchase.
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
  /// The views of the decoration: while it is for sale, before it is for sale, and once the player owns it.
  Ref<SceneObject> CanBuy, Locked, SaleOut;
  /// `btn_Buy` is shown if the player has enough coins, otherwise `btn_DontBuy`.
  Ref<Button> btn_Buy, btn_DontBuy;
  Ref<Text> t_SaleValue, t_SaleValue2, t_Saled;

  std::string saleID, titleID;
  int32_t saleValue = -1;
  MergeItemCategoryType type{};
  Ref<UIPanel_DressUpActiveMain> uIPanel_DressUpActiveMain;
  IconSlot icon_;
};

}  // namespace tansy
