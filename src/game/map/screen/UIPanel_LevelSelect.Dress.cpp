// The parts of the town's screen with which the player decorates the town or looks at an offered decoration.

#include "game/map/screen/UIPanel_LevelSelect.h"

#include <algorithm>

#include "game/map/areas/AreaConfig.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/map/decorations/UIPanelData_ChangeDress.h"
#include "game/map/objects/MapEnviromentObject.h"
#include "game/map/objects/MapIndicatorObject.h"
#include "game/map/scene/MapManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/user/UserModel.h"

namespace tansy {

namespace {

constexpr float SecondsToPlace = 0.5f;

/// The badge on the button `BTN_Decorate`. `tap` is empty, because `UIPanel_LevelSelect` handles the taps on
/// this button.
const AddMapEntry DecorateEntry({.button = "BTN_Decorate",
                                 .tap = [] {},
                                 .hasNews = [] { return DressupSystem::Instance().HasNews(); }});

void Show(const Ref<Button>& button, bool show) {
  if (button) button->Object().SetActive(show);
}

/// Whether the player has finished an area. Before that, they shouldn't spend coins on looks, since they need
/// them for tasks.
bool HasFinishedArea() {
  const Ref<GameManager> game = GameManager::Instance();
  return game && game->User && std::ranges::any_of(AreaConfig::Current().items, [&](const auto& area) {
           return area->IsFinished(*game->User);
         });
}

}  // namespace

void UIPanel_LevelSelect::CheckHaveDress() {
  Show(BTN_Decorate, DressupSystem::Instance().HaveActiveDress() || HasFinishedArea());
}

void UIPanel_LevelSelect::StartDecorating() {
  // Ignore further taps on the button while it slides out of the screen.
  if (IsDecorating()) return;
  TweenBtnForward();
  isDressing = true;
  HideAllMapStar();
  ShowAllMapDressPoint();
  // A mark may appear under the finger.
  UISystem::Instance().IgnoreTapsBriefly();
}

void UIPanel_LevelSelect::ShowAllMapDressPoint() {
  Show(BTN_ExitDressup, true);
  dressPoints_.ShowAll([this](const std::string& indicatorId) {
    // The buttons of the palette may appear under the finger.
    UISystem::Instance().IgnoreTapsBriefly();
    HideAllMapDressPoint();
    if (!DressupSystem::Instance().GetOwnDressDict().Has(indicatorId))
      return MapManager::Current()->GetMapEnviromentObject(indicatorId)->EditLooks();
    CameraMoveToPoint(MapManager::Current()->GetMapIndicatorObject(indicatorId)->GetNode().Position(),
                      SecondsToPlace);
    const auto palette = std::make_shared<UIPanelData_ChangeDress>(indicatorId);
    // The player is still decorating until they leave the palette.
    isDressing = true;
    palette->HideStartCallBack = [self = Ref<UIPanel_LevelSelect>(this)](const auto&) {
      if (self) self->isDressing = false;
    };
    UISystem::Instance().ShowUI(palette);
  });
}

void UIPanel_LevelSelect::HideAllMapDressPoint() {
  isDressing = false;
  Show(BTN_ExitDressup, false);
  dressPoints_.HideAll();
}

void UIPanel_LevelSelect::PreviewDress(const std::string& indicatorId, int32_t look) {
  const Ref<MapManager> map = MapManager::Current();
  const auto place = map ? map->GetMapIndicatorObject(indicatorId) : Ref<MapIndicatorObject>();
  if (!place) return;
  preIndicator = indicatorId;
  preIndex = DressupSystem::Instance().GetPreDressIndex(indicatorId);
  TweenBtnForward();
  isPreview = true;
  HideAllMapStar();
  CameraMoveToPoint(place->GetNode().Position(), SecondsToPlace);
  Show(BTN_ExitDressup, false);
  CallLater(SecondsToPlace, [this, indicatorId, look] {
    if (!isPreview) return;
    DressupSystem::Instance().PreviewChangeDress(indicatorId, look, /*isDefault=*/false, /*leaves=*/false);
    Show(BTN_ExitDressup, true);
  });
  const auto notice = std::make_shared<UIPanelDataBase>(Consts::UI_BPTextTip, UIShowLayer::TopPopup);
  // The panel `UI_BPTextTip` is open during the preview. End the preview when this panel closes, whether a
  // tap, the back key or another panel has closed it.
  notice->HideStartCallBack = [self = Ref<UIPanel_LevelSelect>(this)](const auto&) {
    if (self && self->isPreview) self->LeaveDecorations();
  };
  UISystem::Instance().ShowUI(notice);
}

void UIPanel_LevelSelect::LeaveDecorations() {
  DressupSystem& decorations = DressupSystem::Instance();
  if (isDressing) {
    HideAllMapDressPoint();
  } else if (isPreview) {
    isPreview = false;
    Show(BTN_ExitDressup, false);
    decorations.PreviewChangeDress(preIndicator, preIndex,
                                   preIndex == decorations.GetDefaultDressIndex(preIndicator), true);
  }
  UISystem::Instance().HideUI(Consts::UI_BPTextTip);
  TweenBtnBack();
  ShowAllMapStar();
}

}  // namespace tansy
