#pragma once

#include <functional>

#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

class Text;

/// What becomes of the progress when the player takes the cloud's.
class UIPanelData_NewFiling : public UIPanelDataBase {
 public:
  UIPanelData_NewFiling(tansy::UIShowLayer layer, std::function<void()> download)
      : UIPanelDataBase("UI_NewFiling", layer), DownloadDataCB(std::move(download)) {}

  std::function<void()> DownloadDataCB;
};

/// Asks whether the town in the cloud shall take the place of this one. Lessons wait until the
/// player has answered, and every way out but "OK" is a no.
class UI_NewFiling : public UIPanelBase {
 public:
  Ref<Text> t_Title, t_Desc, t_OK, t_Cancel;
  Ref<Button> btn_OK, btn_Cancel, btn_Close;

  void OnCreate() override { uiType = UIType::Tip; }
  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;

  HAS_MEMBERS(UI_NewFiling)

 private:
  void OnBtnOKClicked();

  std::function<void()> DownloadDataCB;
  bool isAccepted_ = false;
};

}  // namespace tansy
