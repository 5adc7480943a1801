#pragma once

#include <string>

#include "game/profile/cloud/CloudSystem.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

class Text;

/// Links the town to an account, with which it comes back on another phone. Tells whose account it
/// is and how old the copy in the cloud, and saves or restores that copy.
class UIPanel_AccountLogin : public UIPanelBase {
 public:
  Ref<Text> t_Account, t_State, t_Save, t_Recovery;
  Ref<Button> btn_Copy, btn_Save, btn_Recovery, btn_Close;
  /// One button for each way to sign in, named after it.
  Ref<Node> Providers;

  void OnCreate() override { uiType = UIType::Tip; }
  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnRefresh();

  // How signing in and unlinking went. The answers may come when the panel is gone, and a sign-in
  // has to be followed up all the same.
  static void SuccessCallBack(const std::string& result);
  static void FailCallBack(const std::string& result, const std::string& errorMessage);
  static void SignOutSuccessCallBack(const std::string& result);
  static void SignOutFailCallBack(const std::string& result, const std::string& errorMessage);

  HAS_MEMBERS(UIPanel_AccountLogin)

 private:
  struct Provider;

  static Ref<UIPanel_AccountLogin> Shown();
  /// Brings the town of an account that isn't this one's; without a question only after a move.
  static void Follow(const std::string& result, CloudSystem::Asked asked);
  /// Moves to the account that the chosen provider belongs to, if this town can be saved first.
  static void SaveAndMove();
  /// The same for a player who has agreed that this town is replaced, whether it can be saved or not.
  static void Move();
  static void LeaveAccount();
  /// What it tells also changes without a word to it: uploads are answered, and minutes pass.
  Routine KeepFresh();
  void ShowAccount();
  void ShowProvider(const Provider& provider);
  void Choose(const Provider& provider);
  void OnCopyClicked();
  void OnSaveClicked();
  void OnRecoveryClicked();

  /// A tap on "Save now" has not been answered yet.
  bool isSaving_ = false;
};

}  // namespace tansy
