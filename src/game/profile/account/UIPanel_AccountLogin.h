#pragma once

#include <string>

#include "game/profile/cloud/CloudSystem.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;

/// The panel that links the player's progress to an account, so that they can restore it on another phone. It
/// shows the account and the age of the cloud save, and lets the player update or restore the cloud save.
class UIPanel_AccountLogin : public UIPanelBase {
 public:
  Ref<Text> t_Account, t_State, t_Save, t_Recovery;
  Ref<Button> btn_Copy, btn_Save, btn_Recovery, btn_Close;
  /// Parent of the sign-in buttons. Each button has the name of its provider.
  Ref<Node> Providers;

  void OnCreate() override { uiType = UIType::Tip; }
  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnRefresh();

  // Called after signing in or unlinking. They are static, because the panel may be closed before a response
  // arrives, and a successful sign-in must be handled nevertheless.
  static void SuccessCallBack(const std::string& result);
  static void FailCallBack(const std::string& result, const std::string& errorMessage);
  static void SignOutSuccessCallBack(const std::string& result);
  static void SignOutFailCallBack(const std::string& result, const std::string& errorMessage);

  HAS_MEMBERS(UIPanel_AccountLogin)

 private:
  struct Provider;

  static Ref<UIPanel_AccountLogin> Shown();
  /// Continues after a successful sign-in. Depending on `result`, compares the local progress with the cloud
  /// save, restores the cloud save, or does neither. `Asked::Yes` means that the player has already agreed to
  /// a restore.
  static void Follow(const std::string& result, CloudSystem::Asked asked);
  /// Saves the local progress, then switches to the account that the chosen provider belongs to. If saving
  /// fails, doesn't switch.
  static void SaveAndMove();
  /// Switches to the account that the chosen provider belongs to, even if the local progress can't be saved.
  /// The player has agreed to lose it.
  static void Move();
  static void LeaveAccount();
  /// Refreshes the panel every second, because no event is raised when an upload has finished or the
  /// displayed time has changed.
  Routine KeepFresh();
  void ShowAccount();
  void ShowProvider(const Provider& provider);
  void Choose(const Provider& provider);
  void OnCopyClicked();
  void OnSaveClicked();
  void OnRecoveryClicked();

  /// Whether the save that `btn_Save` started is still running.
  bool isSaving_ = false;
};

}  // namespace tansy
