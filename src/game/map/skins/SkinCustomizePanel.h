#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/Delegate.h"
#include "base/EnumNames.h"
#include "base/RunState.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/Button.h"
#include "game/map/skins/SkinConfig.h"
#include "game/widgets/effects/UIElementEffect.h"
#include "game/widgets/overlays/ContentUIBase.h"

namespace tansy {

class ScrollView;
class SkinChoiceItem;
class SkinStatus;
class Text;
class UITextLanguage;

/// What opened the skin editor.
enum class SkinCustomizePanelEntry : int32_t { None = -1, Task, Edit, LongPress };
ENUM_NAMES(SkinCustomizePanelEntry, None, Task, Edit, LongPress)

/// Lets the player choose among the looks of something on the map. It opens when a finger is held
/// on it. Each look that is tapped shows at once; cancelling puts the old one back. Those that have
/// a price are paid for with coins, once. The story uses it too, to give a first look and to hide one.
class SkinCustomizePanel : public ContentUIBase<SkinCustomizePanel> {
 public:
  static constexpr size_t MaxCount = 6;
  /// Raised with the skin that is chosen, or none, and how the editor was opened.
  static constexpr const char* UpdateEditerSkinEvent = "UpdateEditerSkin";
  /// Raised after the player has paid coins for a look.
  static inline RunState<Multicast<>> LookBought;

  void ChangeClothes(const std::string& skinId);
  void SelectItem(Ref<SkinChoiceItem> item);
  void SetIndex(size_t index);
  void MoveToIndex(size_t index);
  void MoveToSkin(int32_t skinIndex);
  void UpdateSelectedView();
  void OnClickConfirm();
  void OnClickCancel();

  void Hide() override;
  void HideWithoutContent() override;

  /// Its objects show the player's own look again.
  void RecoverSkin();
  /// Its objects take that look.
  void SetSkin(const SkinItem& skin);
  /// The story has mended it: the first look is the player's.
  void ChangeSkinOldToNew(const std::string& skinId);
  void HideSkin(const std::string& skinId);

  void OnCreate() override;

  HAS_MEMBERS(SkinCustomizePanel)

 private:
  void OnUpdateEditerSkin(const std::string& skinId, SkinCustomizePanelEntry entry);
  void Bind(const std::string& skinId);
  /// False when the coins don't suffice, which the player is told.
  bool Buy(const SkinItem& skin);
  /// The screen's bars and stars go, and the camera shows what is changed; or they come back.
  void MakeRoom();
  void GiveRoomBack() const;
  void OnScrolled(Vec2 position);
  void SkinInfoActionFinishCallback(bool interrupted);
  void Close(bool withContent);
  const SkinItem* Chosen() const { return _index < _skinItems.size() ? _skinItems[_index].get() : nullptr; }

  std::vector<Ref<UIElementEffect>> buttonUIElementEffects;
  Ref<UIElementEffect> skinInfo;
  Ref<ScrollView> scrollRect;
  Ref<SceneObject> leftView, rightView;
  Ref<Rect> itemsHolder;
  std::vector<Ref<SkinChoiceItem>> items;
  Ref<Rect> _selected;
  Ref<SceneObject> _owned, _unowned;
  Ref<UITextLanguage> _nameOwned, _nameUnowned;
  Ref<Text> _coinNum;
  Ref<Button> btn_Confirm, _cancel;

  std::string _skinId;
  std::vector<SkinConfig::ItemRef> _skinItems;
  std::shared_ptr<SkinStatus> _skinStatus;
  size_t _index = 0;
  bool _isClosing = false;
  /// Opened from a mark of the decorations, which come back when the panel closes.
  bool isFromMark_ = false;
};

/// One look among those to choose from.
class SkinChoiceItem : public Component {
 public:
  void UpdateItem(Ref<SkinCustomizePanel> panel, std::shared_ptr<SkinStatus> status,
                  SkinConfig::ItemRef item);
  void UpdateSelected(bool selected);
  void OnClick();

  void OnCreate() override;

  HAS_MEMBERS(SkinChoiceItem)

 private:
  /// The thing as it would stand on the map, but as small as the cell.
  void ShowLook();

  Ref<Image> icon;
  Ref<Rect> look;
  Ref<SceneObject> _unselected, _new, _selected;
  /// Only on what isn't the player's yet.
  Ref<SceneObject> _price;
  Ref<Text> _priceNum;

  Ref<SkinCustomizePanel> _skinCustomizePanel;
  std::shared_ptr<SkinStatus> _skinStatus;
  SkinConfig::ItemRef _skinItem;
};

}  // namespace tansy
