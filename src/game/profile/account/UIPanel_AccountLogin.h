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

  // Callbacks for the responses to a sign-in and to the unlinking of a provider. They are static, because a
  // successful sign-in must be handled even if the panel was closed in the meantime.
  static void SuccessCallBack(const std::string& result);
  static void FailCallBack(const std::string& result, const std::string& errorMessage);
  static void SignOutSuccessCallBack(const std::string& result);
  static void SignOutFailCallBack(const std::string& result, const std::string& errorMessage);

  HAS_MEMBERS(UIPanel_AccountLogin)

 private:
  struct Provider;

  static Ref<UIPanel_AccountLogin> FindOpenPanel();
  /// Continues after a successful sign-in. `result` says what to do: restore the progress from the cloud,
  /// compare it with the progress on this device, or nothing. `Asked::Yes` means that the player has already
  /// agreed to a restore.
  static void ContinueAfterSignIn(const std::string& result, CloudSystem::Asked asked);
  /// Uploads the player's progress, then switches to the account to which the chosen provider is linked. If
  /// the upload fails, doesn't switch.
  static void SaveAndMove();
  /// Switches to the account to which the chosen provider is linked, even if the player's progress can't be
  /// uploaded before. The player has agreed to lose it.
  static void UploadAndSwitchAccount();
  static void SwitchAccount();
  /// Refreshes the panel every second, because it shows the time since the last upload. The game also uploads
  /// by itself, without telling the panel.
  Routine RefreshEverySecond();
  void ShowAccount();
  void ShowProvider(const Provider& provider);
  void SignInOrOut(const Provider& provider);
  void OnCopyClicked();
  void OnSaveClicked();
  void OnRecoveryClicked();

  /// Whether the upload that the player has started with `btn_Save` is still running.
  bool isSaving_ = false;
};

}  // namespace tansy
