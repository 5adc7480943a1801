/*
 * Shows the player's account and the state of its cloud save, and lets the player link providers,
 * save and restore. `OnShowUI` starts a loop that redraws the panel once a second from the account
 * and cloud systems. A tap on a provider goes through `SignInOrOut`, and the result arrives in
 * static callbacks, which look the panel up again because it may have closed by then. If a sign-in
 * fails with `ChangeAccountManual`, the player can agree to move to the other account, and
 * `SwitchAccount` runs after a save or an upload.
 */
#include "game/profile/account/UIPanel_AccountLogin.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/profile/account/AgeText.h"
#include "game/profile/account/UIPanel_EmailLogin.h"
#include "game/profile/cloud/CloudSystem.h"
#include "game/profile/cloud/PlayerFirestoreData.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/popups/TextTipSystem.h"
#include "game/shell/popups/UIPanel_LoginTip.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

COMPONENT(UIPanel_AccountLogin)
DERIVED_MEMBERS_OF(UIPanel_AccountLogin, UIPanelBase, t_Account, t_State, t_Save, t_Recovery, btn_Copy,
                   btn_Save, btn_Recovery, btn_Close, Providers)

/// A service with which the player can sign in, such as Play Games or e-mail.
struct UIPanel_AccountLogin::Provider {
  using Operation = void (FirebaseSystem::*)(FirebaseSystem::TextCallback, FirebaseSystem::FailCallback);

  // Name of the button's node under `Providers`. `OnInitUI` and `ShowProvider` find the button by
  // this name, so it has to match the layout.
  const char* button;
  /// Text key of the provider's name. If nullptr, players can't sign in with this provider on this platform.
  const char* term;
  const char* id;
  bool (*isLinked)();
  // If this returns false, a tap on a linked provider changes nothing.
  bool (*canUnlink)();
  /// Signs the player in. If nullptr, the game first asks for an e-mail address and a password.
  Operation signIn;
  Operation signOut;

  static const Provider All[5];
};

using Accounts = FirebaseSystem;

// Apple and Game Center have no text key, so `ShowProvider` hides their buttons. E-mail has no
// sign-in function, so a tap opens the panel for address and password instead.
const UIPanel_AccountLogin::Provider UIPanel_AccountLogin::Provider::All[5] = {
    {"PlayGames", "Obj/Account/Google", Accounts::PlayGamesId, Accounts::IsGooglePlayGamesLinked,
     Accounts::CanUnlinkGooglePlayGames, &Accounts::SignIn_WithGooglePlayGames,
     &Accounts::SignOut_WithGooglePlayGames},
    {"Apple", nullptr, Accounts::AppleId, Accounts::IsAppleLinked, Accounts::CanUnlinkApple,
     &Accounts::SignIn_WithApple, &Accounts::SignOut_WithApple},
    {"GameCenter", nullptr, Accounts::GameCenterId, Accounts::IsGameCenterLinked,
     Accounts::CanUnlinkGameCenter, &Accounts::SignIn_WithGameCenter, &Accounts::SignOut_WithGameCenter},
    {"Facebook", "Obj/Account/Fb", Accounts::FacebookId, Accounts::IsFacebookLinked,
     Accounts::CanUnlinkFacebook, &Accounts::SignIn_WithFackbook, &Accounts::SignOut_WithFackbook},
    {"Email", "Obj/Account/Email", Accounts::EmailId, Accounts::IsEmailLinked, Accounts::CanUnlinkEmail,
     nullptr, &Accounts::SignOut_WithEmail},
};

namespace {

constexpr const char* NotSignedInTerm = "Obj/Chain/WatchVideo_Text6";
constexpr const char* AnotherTownTerm = "Obj/AccountError/Tips2";
constexpr const char* MoveThereTerm = "Obj/AccountError/Tips4";

constexpr Color Quiet{0.5843f, 0.6549f, 0.7137f, 1}, Warning{0.6902f, 0.0078f, 0.2118f, 1};

void ShowTip(const Component& beside, const char* term, TextTipColorType color) {
  TextTipSystem::Instance().ShowTip(beside.GetNode().Position() + Vec3(0, 0.1f, 0), Texts::Get(term), color);
}

// False for an anonymous account, although `IsFirebaseLinked` is true for it. `KnownAccount` and
// `OnSaveClicked` rely on this difference.
bool HasAccount() { return Accounts::Instance().HasOwner(); }

/// Returns the id of the signed-in account; empty if the account is anonymous. If no account is signed in,
/// returns the id of the account that the progress on this device belongs to.
std::string KnownAccount() {
  if (HasAccount()) return Accounts::Instance().FirebaseID();
  return Accounts::Instance().IsFirebaseLinked() ? "" : Accounts::LastCache_FirebaseID();
}

Wording TimeSinceSave() {
  const TimeSpan age = Osprey::Timer::TimerSystem::UtcNow() - PlayerFirestoreData::FirestoreDataDate();
  // `AgeText` alone would show one minute here. A negative age, which occurs if the clock is
  // behind the date of the save, also counts as just now.
  return age < TimeSpan::FromMinutes(1) ? Texts::Get("Obj/Account/JustNow") : AgeText(age);
}

}  // namespace

void UIPanel_AccountLogin::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  btn_Copy->Clicked.Add(this, &UIPanel_AccountLogin::OnCopyClicked);
  btn_Save->Clicked.Add(this, &UIPanel_AccountLogin::OnSaveClicked);
  btn_Recovery->Clicked.Add(this, &UIPanel_AccountLogin::OnRecoveryClicked);
  for (const Provider& provider : Provider::All)
    Providers->FindChild(provider.button)->Get<Button>()->Clicked.Add(this, [this, &provider] {
      // The captured reference stays valid because it points into the static table
      // `Provider::All`, not to a copy in the loop.
      SignInOrOut(provider);
    });
}

Routine UIPanel_AccountLogin::OnShowUI() {
  // Started, not awaited: the loop has no end, so awaiting it would keep the base class from ever
  // showing the panel.
  Start(RefreshEverySecond());
  co_await UIPanelBase::OnShowUI();
}

Routine UIPanel_AccountLogin::RefreshEverySecond() {
  for (;;) {
    // Repeated because the age of the save grows without any event that could trigger a redraw.
    OnRefresh();
    co_await Seconds(1);
  }
}

// --- Display -----------------------------------------------------------------------------------

void UIPanel_AccountLogin::OnRefresh() {
  ShowAccount();
  for (const Provider& provider : Provider::All) ShowProvider(provider);
  // Only the look changes. The button still takes taps, and `OnSaveClicked` answers them with a
  // tip.
  btn_Save->Get<Image>()->SetStyle(HasAccount() ? "button" : "button.locked");
  t_Save->SetText(Texts::Get("Obj/Account/Save"));
  t_Recovery->SetText(Texts::Get("Obj/Account/Eecovery"));
}

void UIPanel_AccountLogin::ShowAccount() {
  const std::string account = KnownAccount();
  // `OnCopyClicked` copies this id, so without one the button would have nothing to copy.
  btn_Copy->Object().SetActive(!account.empty());
  t_Account->SetText(account.empty() ? Texts::Get("Obj/Account/Unbound") : Wording("ID:" + account));

  const bool isSaved = CloudSystem::Instance()->IsTownSafe();
  // The first case that fits wins: signed in with unsaved progress, then saved at a known date,
  // then signed out with a remembered account. If none fits, the text stays empty, for example
  // when a signed-in player's town is safe but the save has no date yet.
  Wording state;
  if (HasAccount() && !isSaved)
    state = Texts::Get("Cloud/NotSaved");
  else if (isSaved && PlayerFirestoreData::FirestoreDataDate() != DateTime::Min)
    state = Texts::Get("Obj/Account/CloudSaveTitle") + TimeSinceSave();
  else if (!HasAccount() && !account.empty())
    state = Texts::Get(NotSignedInTerm);
  // Without a state, the brackets are left out too.
  t_State->SetText(state.empty() ? state : "( " + state + " )");
  // Depends only on `isSaved`, so the text for a signed-out player can appear in either colour.
  t_State->SetColor(isSaved ? Quiet : Warning);
}

void UIPanel_AccountLogin::ShowProvider(const Provider& provider) {
  Node& button = *Providers->FindChild(provider.button);
  button.Object().SetActive(provider.term);
  // Also keeps the null key away from `Texts::Get` below.
  if (!provider.term) return;
  const bool isLinked = provider.isLinked();
  Wording label = Texts::Get(provider.term);
  if (isLinked) {
    const std::string name = Accounts::GetProviderLinkedDisplayName(provider.id);
    // The name of the linked account replaces the provider's name. If it isn't known, the
    // provider's name stays, and the suffix follows in both cases.
    if (!name.empty()) label = name;
    label += " (" + Texts::Get("Obj/Chain/SignSuccessButton") + ")";
  }
  button.FindChild("Label")->Get<Text>()->SetText(label);
  button.FindChild("Linked")->Object().SetActive(isLinked);
}

// --- Actions -----------------------------------------------------------------------------------

void UIPanel_AccountLogin::SignInOrOut(const Provider& provider) {
  // The button links and unlinks in turn, so a double tap would undo itself.
  UISystem::Instance().IgnoreTapsBriefly();
  Accounts& accounts = Accounts::Instance();
  // Asks for the current state, because the label on the button can be up to a second old.
  if (provider.isLinked()) {
    if (provider.canUnlink()) (accounts.*provider.signOut)(SignOutSuccessCallBack, SignOutFailCallBack);
  } else if (provider.signIn) {
    (accounts.*provider.signIn)(SuccessCallBack, FailCallBack);
  } else {
    // The e-mail panel gets the same callbacks, so its results are handled like those of the other
    // providers.
    UISystem::Instance().ShowUI(std::make_shared<UIPanelData_EmailLogin>(SuccessCallBack, FailCallBack));
  }
}

void UIPanel_AccountLogin::OnCopyClicked() {
  Osprey::KestrelSdk::Instance().CopyText(KnownAccount());
  ShowTip(*btn_Copy, "Obj/Set/copyid/Title", TextTipColorType::Yellow);
}

void UIPanel_AccountLogin::OnSaveClicked() {
  // The tip doesn't end the method. With an anonymous account, the player sees it and the save
  // still goes ahead.
  if (!HasAccount()) ShowTip(*btn_Save, "Obj/Account/Unbound", TextTipColorType::Yellow);
  // The order matters: without a linked account, `||` skips the exchange, so `isSaving_` is set
  // only when a save really begins. Otherwise no callback would reset it, and the button would
  // ignore all later taps.
  if (!Accounts::Instance().IsFirebaseLinked() || std::exchange(isSaving_, true)) return;
  // The save can finish after the panel is gone, so the callback checks `self` before using it.
  CloudSystem::Instance()->SaveNow([self = Ref<UIPanel_AccountLogin>(this)](bool) {
    if (self) self->isSaving_ = false;
  });
}

void UIPanel_AccountLogin::OnRecoveryClicked() {
  if (HasAccount())
    CloudSystem::Instance()->RecoveryFirestorePlayerData();
  else
    ShowTip(*btn_Recovery, "Obj/Account/Unbound", TextTipColorType::Yellow);
}

// --- Callbacks ---------------------------------------------------------------------------------

Ref<UIPanel_AccountLogin> UIPanel_AccountLogin::FindOpenPanel() {
  // Stays null if the panel isn't open, so callers have to check the result.
  Ref<UIPanel_AccountLogin> panel;
  UISystem::Instance().TryGetUI(Consts::UIPanel_AccountLogin, panel);
  return panel;
}

void UIPanel_AccountLogin::SuccessCallBack(const std::string& result) {
  // In an ordinary sign-in, the player hasn't yet been asked about a restore, unlike in
  // `SwitchAccount`.
  ContinueAfterSignIn(result, CloudSystem::Asked::No);
}

void UIPanel_AccountLogin::ContinueAfterSignIn(const std::string& result, CloudSystem::Asked asked) {
  UISystem::Instance().HideUI(Consts::UIPanel_EmailLogin);
  // The panel is optional here: the steps with the cloud below have to run even if the player has
  // closed it. `FailCallBack`, in contrast, does nothing without the panel.
  if (const Ref<UIPanel_AccountLogin> panel = FindOpenPanel()) panel->OnRefresh();
  if (result == "DownloadCloudDataForce") CloudSystem::Instance()->ForceDownloadCloudData(asked);
  if (result == "NeedCheckCloudData") CloudSystem::Instance()->JustifyFirestorePlayerData(false);
}

void UIPanel_AccountLogin::FailCallBack(const std::string& result, const std::string& errorMessage) {
  const Ref<UIPanel_AccountLogin> panel = FindOpenPanel();
  if (!panel) return;
  panel->OnRefresh();
  const Wording ok = Texts::Get("Obj/Chain/CunDangButton");
  // Every other result is only reported. The message ends with the result in brackets: the message
  // "Timeout" with the result "x1" becomes "Timeout (x1)". The result "error" gets a general text
  // instead.
  if (result != "ChangeAccountManual") {
    const Wording why =
        result == "error" ? Texts::Get("Account/NoAnswer") : Wording(errorMessage + " (" + result + ")");
    return UIPanel_LoginTip::Ask(Texts::Get(Terms::DidNotWork), why, ok, nullptr);
  }
  const Wording title = Texts::Get(AnotherTownTerm);
  // Both questions pass on an action that stores the current town before the switch. Only the text
  // and the way of storing it differ.
  if (CloudSystem::Instance()->IsTownSafe())
    UIPanel_LoginTip::Ask(title, Texts::Get(MoveThereTerm), ok, SaveAndMove);
  else
    UIPanel_LoginTip::Ask(title, Texts::Get("Obj/Chain/CunDangDescribe"), ok, UploadAndSwitchAccount);
}

void UIPanel_AccountLogin::SaveAndMove() {
  CloudSystem::Instance()->SaveNow([](bool isSaved) {
    // If the save fails, the player stays with the current account, so progress that isn't in the
    // cloud yet isn't left behind.
    if (isSaved) SwitchAccount();
  });
}

void UIPanel_AccountLogin::UploadAndSwitchAccount() {
  Osprey::KestrelSdk::Instance().ShowProgressBar();
  CloudSystem::Instance()->TryUploadToFirestoreData(SwitchAccount);
}

void UIPanel_AccountLogin::SwitchAccount() {
  // The player has agreed to one restore. The success callback is called again whenever the phone reconnects
  // to the cloud. From the second call on, ask the player before a restore.
  const auto isAgreed = std::make_shared<bool>(true);
  // Both callbacks outlive this function and have to share one flag, hence the `shared_ptr`. With
  // a plain `bool`, each would change only its own copy.
  Accounts::Instance().RelinkLastChooseProvider(
      [isAgreed](const std::string& result) {
        ContinueAfterSignIn(
            result, std::exchange(*isAgreed, false) ? CloudSystem::Asked::Yes : CloudSystem::Asked::No);
      },
      [isAgreed](const std::string& result, const std::string& errorMessage) {
        *isAgreed = false;
        // A failure uses up the agreement too, so a success that follows it arrives with
        // `Asked::No`.
        FailCallBack(result, errorMessage);
      });
}

void UIPanel_AccountLogin::SignOutSuccessCallBack(const std::string&) {
  const Ref<UIPanel_AccountLogin> panel = FindOpenPanel();
  if (!panel) return;
  // Shows the new link state at once instead of at the next pass of the one-second loop.
  panel->OnRefresh();
  ShowTip(*panel->t_State, "Obj/Account/Unboundsuccess", TextTipColorType::Green);
}

void UIPanel_AccountLogin::SignOutFailCallBack(const std::string&, const std::string&) {
  const Ref<UIPanel_AccountLogin> panel = FindOpenPanel();
  if (!panel) return;
  panel->OnRefresh();
  ShowTip(*panel->t_State, "Obj/Account/Unboundfailed", TextTipColorType::Red);
}

}  // namespace tansy
