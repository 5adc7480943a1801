#pragma once

#include <cstdint>
#include <functional>

#include "base/DateTime.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

class Text;

/// The request that opens `UI_NewFiling`. Contains a callback for each of the player's answers.
class UIPanelData_NewFiling : public UIPanelDataBase {
 public:
  UIPanelData_NewFiling(tansy::UIShowLayer layer, std::function<void()> download, std::function<void()> stay)
      : UIPanelDataBase("UI_NewFiling", layer),
        DownloadDataCB(std::move(download)),
        StayCB(std::move(stay)) {}

  struct Town {
    int32_t level = 1;
    /// Time of the last save; `DateTime::Min` if unknown.
    DateTime saved;
  };
  Town Here, InCloud;

  std::function<void()> DownloadDataCB;
  /// Called when the player taps "Stay". Not called if the panel closes in any other way.
  std::function<void()> StayCB;
};

/// The panel that asks whether the saved game in the cloud should replace the one on this device. Nothing is
/// replaced unless the player taps "OK". No tutorial starts while the panel is open.
class UI_NewFiling : public UIPanelBase {
 public:
  Ref<Text> t_Title, t_Desc, t_OK, t_Cancel;
  /// The player's level and the time of the last save: `t_Here` for the saved game on this device,
  /// `t_InCloud` for the saved game in the cloud.
  Ref<Text> t_Here, t_InCloud;
  Ref<Button> btn_OK, btn_Cancel, btn_Close;

  void OnCreate() override { uiType = UIType::Tip; }
  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;

  HAS_MEMBERS(UI_NewFiling)

 private:
  /// Ignores taps on both answers until the player has stopped tapping for a while. The panel may open while
  /// they are busy on the board, and a tap that was meant for an item must not decide about the town.
  Routine KeepFromAccidents();
  void OnBtnOKClicked();

  std::function<void()> DownloadDataCB;
  bool isAccepted_ = false;
};

}  // namespace tansy
