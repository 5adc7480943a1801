/*
 * Takes an e-mail address and a password from the player and passes them to the Firebase sign-in,
 * together with the two callbacks of the request that opened the panel. The request is fetched
 * while the panel is being shown, and a click does nothing without it. The outcome goes to those
 * callbacks, not back to this panel.
 */
#include "game/profile/account/UIPanel_EmailLogin.h"

#include "base/Utf.h"
#include "engine/assets/Texts.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/TextInput.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

COMPONENT(UIPanel_EmailLogin)
DERIVED_MEMBERS_OF(UIPanel_EmailLogin, UIPanelBase, t_Title, t_Email, t_EmailHint, t_Password, t_PasswordHint,
                   t_SignIn, input_Email, input_Password, btn_SignIn, btn_Close)

namespace {

constexpr const char* LastEmailKey = "last_input_email_address";

}  // namespace

void UIPanel_EmailLogin::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  btn_SignIn->Clicked.Add(this, &UIPanel_EmailLogin::OnSignInClicked);
  input_Password->SetHidesText(true);
}

Routine UIPanel_EmailLogin::OnShowUI() {
  request_ = RequestAs<UIPanelData_EmailLogin>();
  t_Title->SetText(Texts::Get("Obj/Account/Email"));
  t_Email->SetText(Texts::Get("Obj/Account/Emailtitle"));
  t_EmailHint->SetText(Texts::Get("Obj/AccountEmail/account"));
  t_Password->SetText(Texts::Get("Obj/Account/Password"));
  t_PasswordHint->SetText(Texts::Get("Obj/AccountEmail/Password"));
  t_SignIn->SetText(Texts::Get("Obj/Account/Signin"));
  // Without a saved address, the input is left as it is.
  if (SaveUtils::HasKey(LastEmailKey)) input_Email->SetText(SaveUtils::GetString(LastEmailKey));
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_EmailLogin::OnSignInClicked() {
  // Remove the space that phone keyboards add after a completed word.
  const std::string email(Trim(input_Email->GetText()));
  const std::string& password = input_Password->GetText();
  // The password is trimmed only for this test. A password of nothing but spaces is refused, but "
  // abc " is sent with its spaces, because they may belong to it.
  if (!request_ || email.empty() || Trim(password).empty()) return;
  // Saved before the result is known, so the address is remembered even if the sign-in fails.
  SaveUtils::SetString(LastEmailKey, email);
  FirebaseSystem::Instance().SignIn_WithEmail(email, password, request_->successCallBack,
                                              request_->failCallBack);
}

}  // namespace tansy
