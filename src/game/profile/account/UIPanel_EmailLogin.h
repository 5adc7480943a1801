#pragma once

#include <memory>

#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UIPanelDataBase.h"
#include "sdk/online/accounts/FirebaseSystem.h"

namespace tansy {

class Text;
class TextInput;

/// The request that opens `UIPanel_EmailLogin`. Contains the callbacks for a successful and a failed sign-in.
class UIPanelData_EmailLogin : public UIPanelDataBase {
 public:
  UIPanelData_EmailLogin(FirebaseSystem::TextCallback success, FirebaseSystem::FailCallback fail)
      : UIPanelDataBase("UIPanel_EmailLogin", tansy::UIShowLayer::TopPopup),
        successCallBack(std::move(success)),
        failCallBack(std::move(fail)) {}

  FirebaseSystem::TextCallback successCallBack;
  FirebaseSystem::FailCallback failCallBack;
};

/// The panel on which the player signs in with an e-mail address and a password. It saves the e-mail address
/// for the next time, but never the password.
class UIPanel_EmailLogin : public UIPanelBase {
 public:
  Ref<Text> t_Title, t_Email, t_EmailHint, t_Password, t_PasswordHint, t_SignIn;
  Ref<TextInput> input_Email, input_Password;
  Ref<Button> btn_SignIn, btn_Close;

  void OnCreate() override { uiType = UIType::Tip; }
  void OnInitUI() override;
  Routine OnShowUI() override;

  HAS_MEMBERS(UIPanel_EmailLogin)

 private:
  void OnSignInClicked();

  std::shared_ptr<UIPanelData_EmailLogin> request_;
};

}  // namespace tansy
