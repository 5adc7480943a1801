/*
 * Lets the player try the looks of a map object and buy or choose one. A long press arrives as an
 * event and leads to `ChangeClothes`, which loads the looks, fills the cells and selects the
 * current look. Selecting a cell only previews its look on the map; the saved state changes in
 * `OnClickConfirm`, while `OnClickCancel` takes the preview back. Both end in `Close`, which
 * blocks further input at once but finishes the closing at a later update. `_isClosing` stays set
 * until `LoadSkin` clears it for the next skin.
 */
#include "game/map/skins/SkinCustomizePanel.h"

#include <algorithm>

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/map/camera/MapCamera.h"
#include "game/map/objects/MapEnviromentObject.h"
#include "game/map/scene/BraeEnvController.h"
#include "game/map/scene/MapManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/map/skins/MapObjectSeletedEffect.h"
#include "game/map/skins/SkinStatus.h"
#include "game/map/skins/SmallLook.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/assets/AssetUtility.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/services/GameSocial.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/screen/PopupPanel.h"
#include "game/story/talk/UITextLanguage.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/EventManager.h"
#include "toolkit/actions/CustomActionExtension.h"
#include "toolkit/actions/InstantActions.h"

namespace tansy {

using Osprey::EventManager::EventManager;

COMPONENT(SkinCustomizePanel)
DERIVED_MEMBERS_OF(SkinCustomizePanel, ContentUIBase<SkinCustomizePanel>, buttonUIElementEffects, skinInfo,
                   scrollRect, leftView, rightView, itemsHolder, items, _selected, _owned, _unowned,
                   _nameOwned, _nameUnowned, _coinNum, btn_Confirm, _cancel)
COMPONENT(SkinChoiceItem)
MEMBERS_OF(SkinChoiceItem, icon, look, _unselected, _new, _selected, _price, _priceNum)

namespace {

constexpr float SecondsToObject = 0.4f;

// Calls `call` for those objects of the look that are on the map now. Ids without an object are
// skipped, and without a map nothing happens.
template <class Call>
void VisitObjects(const SkinItem& skin, const Call& call) {
  const Ref<MapManager> map = MapManager::Current();
  if (!map) return;
  for (const std::string& id : skin.objs)
    if (const Ref<MapEnviromentObject> object = map->GetMapEnviromentObject(id)) call(*object);
}

// Accepts null, because parts of the layout are optional. The panel must write `tansy::Show`,
// since its own `Show` hides this name.
void Show(const Ref<SceneObject>& object, bool show) {
  if (object) object->SetActive(show);
}

}  // namespace

void SkinCustomizePanel::OnCreate() {
  if (skinInfo) skinInfo->actionFinishCallback = {this, &SkinCustomizePanel::SkinInfoActionFinishCallback};
  if (scrollRect) scrollRect->Changed.Add(this, &SkinCustomizePanel::ListenerMethod);
  if (btn_Confirm) btn_Confirm->Clicked.Add(this, &SkinCustomizePanel::OnClickConfirm);
  if (_cancel) _cancel->Clicked.Add(this, &SkinCustomizePanel::OnClickCancel);
  EventManager::RegisterEvent(UpdateEditerSkinEvent, this, &SkinCustomizePanel::OnUpdateEditerSkin);
  // Calls the base version on purpose: the panel's own `Hide` would go through `Close` and send
  // the closing event.
  ContentUIBase::Hide();
}

// `Close` sends the same event with the entry `None`. Ignoring that keeps the panel from opening
// again as it closes.
void SkinCustomizePanel::OnUpdateEditerSkin(const std::string& skinId, SkinCustomizePanelEntry entry) {
  if (entry == SkinCustomizePanelEntry::LongPress) ChangeClothes(skinId);
}

// --- Choosing -------------------------------------------------------------------------

void SkinCustomizePanel::LoadSkin(const std::string& skinId) {
  const Ref<UserModel> user = MapManager::Current()->User();
  _skinId = skinId;
  _skinStatus = user->GetSkinStatus(skinId);
  // A skin without a group offers all its looks. A skin in a group offers three of them in each game session.
  const SkinConfig& table = SkinConfig::Current();
  _skinItems =
      table.GetGroupIdBySkinId(skinId).empty() ? table.GetItems(skinId) : user->GetUnlockSkins(skinId);
  _index = 0;
  // A previous `Close` left this set, and selecting or confirming does nothing until it is
  // cleared.
  _isClosing = false;
}

void SkinCustomizePanel::ChangeClothes(const std::string& skinId) {
  // Comes before the cells are filled, so that they already show the free looks as owned.
  MapManager::Current()->User()->GetSkinStatus(skinId)->GetFreeSkins();
  LoadSkin(skinId);
  // Needs the looks from `LoadSkin` to find the objects for the camera.
  MakeRoom();
  Show();
  if (skinInfo) skinInfo->ShowAnim();
  // Cells are reused and never removed: with three cells and five looks, two clones of the first
  // cell are added. Without a first cell there is nothing to clone, so the loop must not start.
  while (!items.empty() && items.size() < _skinItems.size())
    items.push_back(items.front()->Object().Clone(itemsHolder)->Get<SkinChoiceItem>());
  for (size_t i = 0; i < items.size(); ++i) {
    const bool isUsed = i < _skinItems.size();
    // Cells left over from a skin with more looks are switched off.
    items[i]->Object().SetActive(isUsed);
    if (!isUsed) continue;
    items[i]->UpdateItem(this, _skinStatus, _skinItems[i]);
    items[i]->UpdateSelected(false);
  }
  const auto current = std::ranges::find_if(
      _skinItems, [this](const auto& skin) { return skin->index == _skinStatus->CurrSkin(); });
  // A newer version may have saved a look that this version doesn't know. If so, select the first one.
  const size_t index = current == _skinItems.end() ? 0 : static_cast<size_t>(current - _skinItems.begin());
  if (index < items.size()) SelectItem(items[index]);
  // The arrows depend on the number of looks too, so they are updated even if the scroll position
  // is the same as before.
  if (scrollRect) ListenerMethod(scrollRect->NormalizedPosition());
}

void SkinCustomizePanel::MakeRoom() {
  UIPanel_LevelSelect& screen = *GameManager::Instance()->uIPanel_LevelSelect;
  screen.TweenBtnForward();
  screen.HideAllMapStar();
  if (_skinItems.empty()) return;
  // The first look stands for the whole skin, because its looks share their objects.
  VisitObjects(*_skinItems.front(), [](MapEnviromentObject& object) {
    MapManager::Current()->mapCamera()->ViewTarget(object.GetNode(), SecondsToObject);
  });
}

// Undoes the changes of `MakeRoom` to the town screen. The camera stays where it is.
void SkinCustomizePanel::RestoreTownScreen() const {
  UIPanel_LevelSelect& screen = *GameManager::Instance()->uIPanel_LevelSelect;
  screen.TweenBtnBack();
  screen.ShowAllMapStar();
}

// The cell at position i shows the look at position i, so the loop both updates the markers and
// finds the chosen look. An item that isn't among the used cells only clears the selection.
void SkinCustomizePanel::SelectItem(Ref<SkinChoiceItem> item) {
  if (_isClosing) return;
  for (size_t i = 0; i < _skinItems.size() && i < items.size(); ++i) {
    const bool isChosen = items[i] == item;
    items[i]->UpdateSelected(isChosen);
    if (!isChosen) continue;
    SetIndex(i);
    SetSkin(*_skinItems[i]);
  }
}

void SkinCustomizePanel::SetIndex(size_t index) {
  _index = index;
  const SkinItem* const skin = Chosen();
  if (!skin) return;
  for (const Ref<UITextLanguage>& name : {_nameOwned, _nameUnowned})
    if (name) {
      name->SetLangKeyTail(skin->GetKey());
      name->SetTextStr(Texts::Get(name->langKey + skin->GetKey()));
    }
  if (_coinNum) _coinNum->SetText(Format("{0:n0}", skin->coinCost));
  // A look that is free as the first choice counts as owned here, so no price is shown for it.
  // `OnClickConfirm` applies the same condition when it decides whether to charge.
  const bool isOwned = _skinStatus->IsOwnSkin(skin->index) || (skin->initFree && _skinStatus->IsInitFree());
  tansy::Show(_owned, isOwned);
  tansy::Show(_unowned, !isOwned);
  // Changes only the picture of the button. A tap still reaches `OnClickConfirm`, where
  // `Currencies::Spend` decides.
  if (btn_Confirm)
    btn_Confirm->Get<Image>()->SetStyle(isOwned || Currencies::CanAfford(CurrencyID::Coins, skin->coinCost)
                                            ? "button.green"
                                            : "button.locked");
  MoveToIndex(index);
}

// Spreads the looks evenly over the scroll range from 0 to 1: of five looks, the one at index 2
// goes to 2 / 4 = 0.5. A single look is left out, since it would divide by zero.
void SkinCustomizePanel::MoveToIndex(size_t index) {
  if (scrollRect && _skinItems.size() > 1)
    scrollRect->SetNormalizedPosition(Axis::Horizontal,
                                      static_cast<float>(index) / static_cast<float>(_skinItems.size() - 1));
  UpdateSelectedView();
}

// Only scrolls: the chosen look and the preview stay the same. An unknown index does nothing.
void SkinCustomizePanel::MoveToSkin(int32_t skinIndex) {
  for (size_t i = 0; i < _skinItems.size(); ++i)
    if (_skinItems[i]->index == skinIndex) return MoveToIndex(i);
}

void SkinCustomizePanel::UpdateSelectedView() {
  if (!_selected || !itemsHolder || _index >= items.size()) return;
  const Ref<Node> view = itemsHolder->Parent();
  // The marker isn't a child of the cell, so its place is the cell's position plus that of the
  // scrolled holder.
  const float x = items[_index]->GetNode().LocalPosition().x + itemsHolder->LocalPosition().x;
  const Vec3 place = _selected->LocalPosition();
  _selected->SetLocalPosition({x, place.y, place.z});
  const Ref<Rect> window = view ? view->Object().GetRect() : Ref<Rect>();
  const Area shown = window ? window->LocalArea() : Area{};
  // Hides the marker when its cell is scrolled out of the window. In a window from -200 to 200, a
  // cell at 250 has no visible marker.
  _selected->Object().SetActive(!window || (x > shown.x && x < shown.x + shown.width));
}

void SkinCustomizePanel::ListenerMethod(Vec2 position) {
  // The arrows appear only if there are more looks than `MaxCount`. The small margins absorb
  // rounding at both ends of the scroll range.
  const bool scrolls = _skinItems.size() > MaxCount;
  tansy::Show(leftView, scrolls && position.x > 0.001f);
  tansy::Show(rightView, scrolls && position.x < 0.999f);
  UpdateSelectedView();
}

void SkinCustomizePanel::SkinInfoActionFinishCallback(bool interrupted) {
  // Reports the panel as open only after its opening animation has run to the end, not after an
  // interrupted one.
  if (!interrupted && skinInfo->IsShowAction())
    EventManager::ExecuteEvent(PopupPanel::ShowFinishedEvent, Name());
}

// --- Closing --------------------------------------------------------------------------

void SkinCustomizePanel::OnClickConfirm() {
  const SkinItem* const skin = Chosen();
  // Closing takes effect only at a later update, so without this check a second tap could run the
  // whole purchase again.
  if (!skin || _isClosing) return;
  // Get the status again, since another saved game may have been loaded while the editor was open.
  _skinStatus = MapManager::Current()->User()->GetSkinStatus(_skinId);
  // Must be read before `SetCurrSkin` overwrites it, since the achievement below depends on a real
  // change.
  const int32_t before = _skinStatus->CurrSkin();
  // Close the editor if the object is still a ruin in the saved game. Its look is then -1.
  if (before < 0) return OnClickCancel();
  const bool isFirstFree = _skinStatus->IsInitFree();
  if (!_skinStatus->IsOwnSkin(skin->index)) {
    const bool isFree = (isFirstFree && skin->initFree) || skin->coinCost <= 0;
    // If the payment fails, the editor stays open with the preview, and nothing has been granted
    // or saved.
    if (!isFree && !Currencies::Spend(CurrencyID::Coins, skin->coinCost, "ChangeSkin")) return;
    _skinStatus->GotSkin(skin->index, TrackGotSource::Edit, false);
  }
  _skinStatus->SetCurrSkin(skin->index);
  SetSkin(*skin);
  // Saves once, after payment, ownership and choice are all recorded, so that the saved game holds
  // them together.
  GameManager::Instance()->SaveData();
  Hide();
  if (skin->index != before) GameSocial::Instance()->TryGotFirstEditerAchievement();
}

void SkinCustomizePanel::OnClickCancel() {
  if (_isClosing) return;
  RecoverSkin();
  Hide();
}

void SkinCustomizePanel::Hide() { Close(true); }
void SkinCustomizePanel::HideWithoutContent() { Close(false); }

void SkinCustomizePanel::Close(bool withContent) {
  _isClosing = true;
  // The highlight ends at once and doesn't wait for the delayed part.
  if (const SkinItem* const skin = Chosen())
    VisitObjects(*skin,
                 [](MapEnviromentObject& object) { MapObjectSeletedEffect::Cancel(object.CurrSkin()); });
  // Closes the editor at the next update of `CustomActionManager`, not immediately, so that the caller can
  // still register a listener for `UpdateEditerSkinEvent`.
  const auto end = [this, withContent] {
    // Must be asked before the panel is hidden, because the answer would be different afterwards.
    const bool wasOpen = withContent && IsShow();
    if (withContent)
      ContentUIBase::Hide();
    else
      ContentUIBase::HideWithoutContent();
    EventManager::ExecuteEvent(UpdateEditerSkinEvent, "", SkinCustomizePanelEntry::None);
    const Ref<BraeEnvController> scene = *BraeEnvController::current;
    // Leaves other states of the scene alone and ends only the editing state.
    if (scene && scene->Status() == BraeEnvStatus::Editer) scene->SetStatus(BraeEnvStatus::Normal);
    // `ChangeSkinOldToNew` closes without ever calling `MakeRoom`, so there is nothing to restore
    // in that case.
    if (wasOpen) RestoreTownScreen();
  };
  using namespace Tamsinkit::Actions;
  CustomActionExtension::RunActions(Object(), {Make<TamsinCallFunc>(this, end)});
}

// --- Looks on the map -----------------------------------------------------------------

void SkinCustomizePanel::RecoverSkin() {
  if (!_skinItems.empty())
    VisitObjects(*_skinItems.front(), [](MapEnviromentObject& object) { object.RecoverSkin(); });
}

void SkinCustomizePanel::SetSkin(const SkinItem& skin) {
  // Changes only what the map shows. The choice itself is stored by `SetCurrSkin` in
  // `OnClickConfirm`.
  VisitObjects(skin, [&skin](MapEnviromentObject& object) { object.SetTaskSkin(skin.index); });
}

// Gives the player look 0 without payment and shows the first unlocked look on the map, without
// opening the panel. It ends with `HideWithoutContent`, so listeners still get the closing event.
void SkinCustomizePanel::ChangeSkinOldToNew(const std::string& skinId) {
  MapManager::Current()->User()->GetSkinStatus(skinId)->GotSkin(/*index=*/0, TrackGotSource::Edit,
                                                                /*newSkin=*/false);
  LoadSkin(skinId);
  // For a skin without a group, `LoadSkin` has put all looks into the list; here only the unlocked
  // ones count.
  _skinItems = MapManager::Current()->User()->GetUnlockSkins(skinId);
  if (!_skinItems.empty()) SetSkin(*_skinItems.front());
  HideWithoutContent();
}

void SkinCustomizePanel::HideSkin(const std::string& skinId) {
  const auto skins = MapManager::Current()->User()->GetUnlockSkins(skinId);
  if (skins.empty()) return;
  // Switches off the current look of each object, not the map object itself.
  VisitObjects(*skins.front(), [](MapEnviromentObject& object) { tansy::Show(object.CurrSkin(), false); });
}

// --- Cells ----------------------------------------------------------------------------

void SkinChoiceItem::OnCreate() {
  if (const Ref<Button> button = Get<Button>()) button->Clicked.Add(this, &SkinChoiceItem::OnClick);
}

// Runs again whenever a cell is reused for another look. `status` and `item` must not be null, as
// both are used right away.
void SkinChoiceItem::UpdateItem(Ref<SkinCustomizePanel> panel, std::shared_ptr<SkinStatus> status,
                                SkinConfig::ItemRef item) {
  _skinCustomizePanel = panel;
  _skinStatus = std::move(status);
  _skinItem = std::move(item);
  if (icon) icon->SetSprite(AssetUtility::CreateSkinImage(_skinItem->GetKey()));
  if (look) ShowLook();
  Show(_price, !_skinStatus->IsOwnSkin(_skinItem->index));
  if (_priceNum) _priceNum->SetText(Format("{0:n0}", _skinItem->coinCost));
}

void SkinChoiceItem::ShowLook() {
  // Objects of a skin change together, so the first one is enough for the small picture.
  ShowSmallLook(look, _skinItem->objs.empty() ? "" : _skinItem->objs.front(), _skinItem->index);
}

void SkinChoiceItem::UpdateSelected(bool selected) {
  Show(_selected, selected);
  Show(_unselected, !selected);
  // The mark for a new look gives way to the selection marker while the cell is chosen.
  Show(_new, !selected && _skinStatus->IsNewUnlockSkin(_skinItem->index));
}

void SkinChoiceItem::OnClick() {
  // The marker `_unselected` doubles as the state of the cell: it is inactive while the cell is
  // chosen, so tapping the chosen look again does nothing.
  if (!_unselected || !_unselected->ActiveSelf() || !_skinStatus) return;
  // Happens before the selection moves on; otherwise the mark for new looks would come back once
  // another cell is chosen.
  _skinStatus->RemoveNewUnlockSkin(_skinItem->index);
  _skinCustomizePanel->SelectItem(this);
}

}  // namespace tansy
