#pragma once

#include <string>

#include "game/profile/cloud/CloudSystem.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;

/// The panel that links the player's progress to an account, so that they can continue on another phone. It
/// shows the account and the time since the last upload. The player can also upload their progress here, or
/// restore it from the cloud.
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

  // Called when the player has signed in or unlinked a provider, or when this has failed. The functions are
  // static, because the panel may be closed before the response arrives. A successful sign-in must still be
  // handled then.
  static void SuccessCallBack(const std::string& result);
  static void FailCallBack(const std::string& result, const std::string& errorMessage);
  static void SignOutSuccessCallBack(const std::string& result);
  static void SignOutFailCallBack(const std::string& result, const std::string& errorMessage);

  HAS_MEMBERS(UIPanel_AccountLogin)

 private:
  struct Provider;

  static Ref<UIPanel_AccountLogin> Shown();
  /// Continues after a successful sign-in. `result` says whether to restore the progress from the cloud, to
  /// compare it with the progress on this device, or neither. `Asked::Yes` means that the player has already
  /// agreed to a restore.
  static void Follow(const std::string& result, CloudSystem::Asked asked);
  /// Uploads the player's progress, then switches to the account to which the chosen provider is linked. If
  /// the upload fails, doesn't switch.
  static void SaveAndMove();
  /// Switches to the account to which the chosen provider is linked, even if the player's progress can't be
  /// uploaded before. The player has agreed to lose it.
  static void Move();
  static void LeaveAccount();
  /// Refreshes the panel every second. The panel isn't told when an upload has finished, and it shows the
  /// time since the last upload.
  Routine KeepFresh();
  void ShowAccount();
  void ShowProvider(const Provider& provider);
  void Choose(const Provider& provider);
  void OnCopyClicked();
  void OnSaveClicked();
  void OnRecoveryClicked();

  /// Whether the upload that the player has started with `btn_Save` is still running.
  bool isSaving_ = false;
};

}  // namespace tansy
