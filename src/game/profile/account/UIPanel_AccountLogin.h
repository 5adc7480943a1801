#pragma once

#include <string>

#include "game/profile/cloud/CloudSystem.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;

/// The panel that links the town to an account, so that the player can restore it on another phone. It shows
/// the account and the age of the copy in the cloud, and lets the player save or restore that copy.
class UIPanel_AccountLogin : public UIPanelBase {
 public:
  Ref<Text> t_Account, t_State, t_Save, t_Recovery;
  Ref<Button> btn_Copy, btn_Save, btn_Recovery, btn_Close;
  /// Parent of the buttons for the sign-in providers. Each button is named after its provider.
  Ref<Node> Providers;

  void OnCreate() override { uiType = UIType::Tip; }
  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnRefresh();

  // Callbacks for signing in and unlinking. They are static, because a response may arrive after the panel is
  // gone, and a successful sign-in must be followed up even then.
  static void SuccessCallBack(const std::string& result);
  static void FailCallBack(const std::string& result, const std::string& errorMessage);
  static void SignOutSuccessCallBack(const std::string& result);
  static void SignOutFailCallBack(const std::string& result, const std::string& errorMessage);

  HAS_MEMBERS(UIPanel_AccountLogin)

 private:
  struct Provider;

  static Ref<UIPanel_AccountLogin> Shown();
  /// Continues after a successful sign-in: if `result` demands it, compares this town with the copy in the
  /// cloud or restores that copy. With `Asked::Yes`, the player has already agreed to the restore.
  static void Follow(const std::string& result, CloudSystem::Asked asked);
  /// Saves this town, then switches to the account that the chosen provider belongs to. Doesn't switch if
  /// saving fails.
  static void SaveAndMove();
  /// Switches to the account that the chosen provider belongs to, even if this town can't be saved. The
  /// player has agreed to lose it.
  static void Move();
  static void LeaveAccount();
  /// Refreshes the panel every second, because no event reports a finished upload or a passed minute.
  Routine KeepFresh();
  void ShowAccount();
  void ShowProvider(const Provider& provider);
  void Choose(const Provider& provider);
  void OnCopyClicked();
  void OnSaveClicked();
  void OnRecoveryClicked();

  /// Whether a save that `btn_Save` has started is still running.
  bool isSaving_ = false;
};

}  // namespace tansy
