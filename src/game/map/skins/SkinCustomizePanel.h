#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/EnumNames.h"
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

/// What opened the skin editor: always `LongPress` in this game. `None` when the editor closes.
enum class SkinCustomizePanelEntry : int32_t { None = -1, Task, Edit, LongPress };
ENUM_NAMES(SkinCustomizePanelEntry, None, Task, Edit, LongPress)

/// The skin editor, in which the player chooses among the looks of a map object. Opens when the player holds
/// the object. Shows each tapped look on the map immediately; cancelling restores the old one. A look with a
/// price has to be paid for only once, in coins. Cut scenes use the editor to give an object its first look,
/// and to hide a look.
class SkinCustomizePanel : public ContentUIBase<SkinCustomizePanel> {
 public:
  static constexpr size_t MaxCount = 6;
  /// Raised with the id of the skin and with what opened the editor. The id is empty when the editor closes.
  static constexpr const char* UpdateEditerSkinEvent = "UpdateEditerSkin";

  /// Opens the editor with the looks of the skin.
  void ChangeClothes(const std::string& skinId);
  void SelectItem(Ref<SkinChoiceItem> item);
  void SetIndex(size_t index);
  void MoveToIndex(size_t index);
  /// Unused by this game.
  void MoveToSkin(int32_t skinIndex);
  void UpdateSelectedView();
  /// Called when the list of looks has scrolled. `position` is between 0 and 1 along each axis.
  void ListenerMethod(Vec2 position);
  void OnClickConfirm();
  void OnClickCancel();

  void Hide() override;
  void HideWithoutContent() override;

  /// Shows the saved look on the map again.
  void RecoverSkin();
  /// Shows this look on the map.
  void SetSkin(const SkinItem& skin);
  /// Called when the story has repaired the object. Gives the player the first look.
  void ChangeSkinOldToNew(const std::string& skinId);
  void HideSkin(const std::string& skinId);

  void OnCreate() override;

  HAS_MEMBERS(SkinCustomizePanel)

 private:
  void OnUpdateEditerSkin(const std::string& skinId, SkinCustomizePanelEntry entry);
  void LoadSkin(const std::string& skinId);
  /// Hides the bars and stars of the town's screen, and moves the camera to the object. `RestoreTownScreen`
  /// shows them again.
  void MakeRoom();
  void RestoreTownScreen() const;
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
};

/// A cell of the skin editor with one of the looks.
class SkinChoiceItem : public Component {
 public:
  void UpdateItem(Ref<SkinCustomizePanel> panel, std::shared_ptr<SkinStatus> status,
                  SkinConfig::ItemRef item);
  void UpdateSelected(bool selected);
  void OnClick();

  void OnCreate() override;

  HAS_MEMBERS(SkinChoiceItem)

 private:
  /// Shows a small copy of the map object with the look of this cell.
  void ShowLook();

  Ref<Image> icon;
  Ref<Rect> look;
  Ref<SceneObject> _unselected, _new, _selected;
  /// The price of the look; hidden if the player owns the look.
  Ref<SceneObject> _price;
  Ref<Text> _priceNum;

  Ref<SkinCustomizePanel> _skinCustomizePanel;
  std::shared_ptr<SkinStatus> _skinStatus;
  SkinConfig::ItemRef _skinItem;
};

}  // namespace tansy
