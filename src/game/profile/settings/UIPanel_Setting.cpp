/*
 * Connects the settings panel to the player data, the account, the cloud save, the mailbox and the
 * SDK. `OnInitUI` attaches the handlers and sets the switches; `OnShowUI` then fills in the texts,
 * the portrait and the red dots, and starts two routines. One repeats `RefreshSignInState` every
 * second, which leads through the style of the login button to the account id and the text about
 * the last upload. The other loads fonts in advance. Other panels call back into this one after
 * they have changed the name, the portrait or the language.
 */
#include "game/profile/settings/UIPanel_Setting.h"

#include "base/Utf.h"
#include "engine/assets/Texts.h"
#include "engine/text/TextLayout.h"
#include "engine/ui/Image.h"
#include "game/board/player/PlayerData.h"
#include "game/board/player/ShownName.h"
#include "game/profile/account/AgeText.h"
#include "game/profile/account/Support.h"
#include "game/profile/cloud/CloudSystem.h"
#include "game/profile/cloud/PlayerFirestoreData.h"
#include "game/profile/settings/AppPages.h"
#include "game/shell/assets/ImageSpritesContainer.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/popups/TextTipSystem.h"
#include "game/shell/services/LanguageManager.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/util/SdkUtils.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "sdk/online/mail/MailSystem.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

COMPONENT(UIPanel_Setting)
DERIVED_MEMBERS_OF(UIPanel_Setting, UIPanelBase, btn_Close, btn_ChangeHead, btn_ChangeName, btn_Copy,
                   img_Head, t_PlayerName, t_PlayerID, LoginArea, btn_Login, t_btn_Login, t_Login,
                   toggle_Sounds, toggle_Music, toggle_Haptic, btn_Language, t_Language, btn_Mail, btn_Help,
                   btn_Like, btn_Achievements, btn_Ranking, t_MailCount, mailRedPoint, helpRedPoint,
                   btn_Terms, btn_Privacy, btn_Delete, t_Version)

using Osprey::KestrelSdk;
using Osprey::ModuleConfig::Config;
using Osprey::SaveData::SaveUtils;
using OspreyCore::UI_Manager;

namespace {

constexpr const char* TermsTerm = "Obj/Set/Button/Text4";
constexpr const char* PrivacyTerm = "Obj/Set/Button/Text5";
constexpr const char* DeleteAccountTerm = "Obj/Other/Text2";

void OpenSettings() {
  UISystem::Instance().ShowUI(std::make_shared<UIPanelData_Setting>(UIShowLayer::Normal));
}
/// Returns whether customer support has answered the player or a mail is waiting. Mails don't count before
/// the tutorial about the first star, because the letter box in town can't be opened yet.
bool HasNews() {
  return GameManager::Instance()->HasHelpShiftMessage ||
         (!MailSystem::Instance().GetShowEmails().empty() &&
          SaveUtils::GetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2));
}
// This object is constructed during static initialization, before there is any player data, so it
// gets the function `HasNews` and not its result.
const AddMapEntry SettingsEntry({.button = "BTN_Setting", .tap = OpenSettings, .hasNews = HasNews});

void PlayClick() { AudioManager::PlayEffect(&AudioClipSO::Button); }

}  // namespace

void UIPanel_Setting::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  ConnectSwitches();
  ConnectButtons();
  ConnectPageLinks();
  // Lets other code refresh the account state at once, without waiting for the next round of
  // `RefreshEverySecond`. The registration is tied to the object of this panel, and `OnDispose`
  // removes it by the same object.
  UI_Manager::Instance()->RegisterRefreshEvent(Ref<SceneObject>(Object()),
                                               {this, [this](const std::string&) { RefreshSignInState(); }},
                                               "Setting_RefreshSignInState");
}

void UIPanel_Setting::OnDispose() {
  // The manager can already be gone when the panel is disposed, so check it before use.
  if (const Ref<UI_Manager> manager = UI_Manager::Instance()) manager->UnRegisterRefreshEvent(Object());
}

// --- Switches ------------------------------------------------------------------------------

void UIPanel_Setting::ConnectSwitches() {
  const PlayerData& player = *GameManager::Instance()->playerData;
  // Set the switches before the handlers are added. Otherwise, showing the stored values could
  // count as a change by the player, with a click sound and needless saving.
  toggle_Sounds->SetOn(player.IsEffectOn);
  toggle_Music->SetOn(player.IsMusicOn);
  toggle_Haptic->SetOn(player.IsHapticOn);
  toggle_Sounds->Changed.Add(this, [](bool on) {
    // Play the click before the change, so that the player still hears it when they switch the sounds off.
    PlayClick();
    GameManager::Instance()->playerData->IsEffectOn = on;
    GameManager::Instance()->SavePlayerData_Effect();
  });
  toggle_Music->Changed.Add(this, [](bool on) {
    // Change the flag first, so that the audio manager and the save already find the new value.
    GameManager::Instance()->playerData->IsMusicOn = on;
    AudioManager::Instance()->ChangeActivePlayBGM();
    GameManager::Instance()->SavePlayerData_Music();
  });
  toggle_Haptic->Changed.Add(this, [](bool on) { GameManager::Instance()->playerData->IsHapticOn = on; });
}

// --- Buttons -------------------------------------------------------------------------------

void UIPanel_Setting::ConnectButtons() {
  // Wraps an action so that the click sounds before it runs. The inner lambda holds a copy of
  // `action`, because the parameters of `onTap` no longer exist when the player taps the button.
  const auto onTap = [this](const Ref<Button>& button, const std::function<void()>& action) {
    button->Clicked.Add(this, [action] {
      PlayClick();
      action();
    });
  };
  // `MapEntry::Opens` already plays the click for panels on the layer `TopPopup`.
  btn_ChangeHead->Clicked.Add(this, MapEntry::Opens(Consts::UIPanel_ChangeHead));
  btn_ChangeName->Clicked.Add(this, MapEntry::Opens(Consts::UIPanel_ChangeName));
  btn_Language->Clicked.Add(this, MapEntry::Opens(Consts::UIPanel_ChooseLanguage));
  btn_Like->Clicked.Add(this, MapEntry::Opens(Consts::UIPanel_Evaluate));
  onTap(btn_Copy, [this] { CopyID(); });
  // This panel opens on the layer `Popup`, not on `TopPopup`, so `onTap` has to supply the click.
  onTap(btn_Login, MapEntry::Opens(Consts::UIPanel_AccountLogin, UIShowLayer::Popup));
  onTap(btn_Mail, [this] {
    const auto mail = std::make_shared<UIPanelDataBase>(Consts::UIPanel_Mail, UIShowLayer::TopPopup);
    // The player may read or remove mails in the mail panel, so count them again when it is
    // hidden. `self` is tested because the settings panel may no longer exist by then.
    mail->SetHideCallBack(
        [self = Ref<UIPanel_Setting>(this)](UIBase&) {
          if (self) self->RefreshMailRedPoint();
        },
        nullptr);
    UISystem::Instance().ShowUI(mail);
  });
  onTap(btn_Help, AskSupport);
  onTap(btn_Achievements, [] { KestrelSdk::Instance().DisplayArchievements(); });
  onTap(btn_Ranking, [] { KestrelSdk::Instance().DisplayLeaderboards(); });
  btn_Help->Object().SetActive(!Osprey::KestrelSdk_Android::SupportAddress.empty());
  btn_Achievements->Object().SetActive(Config::enable_googleAchievement);
  btn_Ranking->Object().SetActive(Config::enable_googleLeaderboard);
  LoginArea->SetActive(Config::enable_account_manager);
}

void UIPanel_Setting::ConnectPageLinks() {
  // Sets up one link: an underlined text, visible only if there is a page. The tap handler keeps
  // its own copy of the URL, so changing `AppPages` after this has no effect on the link.
  const auto leads = [this](const Ref<Button>& button, const char* term, const std::string& page) {
    button->Get<Text>()->SetText(Format("<u>{0}</u>", Texts::Get(term)));
    button->Object().SetActive(!page.empty());
    button->Clicked.Add(this, [page] {
      PlayClick();
      KestrelSdk::Instance().DisplayUrl("", page);
    });
  };
  leads(btn_Terms, TermsTerm, AppPages::Terms);
  leads(btn_Privacy, PrivacyTerm, AppPages::Privacy);
  leads(btn_Delete, DeleteAccountTerm, AppPages::DeleteAccount);
}

void UIPanel_Setting::CopyID() {
  const FirebaseSystem& account = FirebaseSystem::Instance();
  // Without a linked account, the local player id is copied instead of the account id. The tip
  // appears slightly above the button.
  KestrelSdk::Instance().CopyText(account.IsFirebaseLinked() ? account.FirebaseID()
                                                             : PlayerData::GetLocalPlayerID());
  TextTipSystem::Instance().ShowTip(btn_Copy->GetNode().Position() + Vec3(0, 0.1f, 0),
                                    Texts::Get("Obj/Set/copyid/Title"), TextTipColorType::Yellow);
}

// --- What is shown -------------------------------------------------------------------------

Routine UIPanel_Setting::OnShowUI() {
  // Everything the player sees is filled in before the routine of the base class runs, so the
  // panel doesn't appear with old contents. The fonts come after that routine, to keep their
  // loading out of it.
  SetupLanguageText();
  InitHead();
  RefreshRedPoint(GameManager::Instance()->HasHelpShiftMessage);
  RefreshMailRedPoint();
  Start(RefreshEverySecond());
  co_await UIPanelBase::OnShowUI();
  Start(OpenFontsOfLanguages());
}

Routine UIPanel_Setting::OpenFontsOfLanguages() {
  for (const std::string& name : LanguageManager::GetLanguageToDisplay()) {
    co_await Seconds(0.1f);
    // The layout is discarded immediately; it is built only because laying out the name needs the
    // font. With 10 languages, the pauses alone make this loop last one second.
    TextLayout(name, {}, 0);
  }
}

Routine UIPanel_Setting::RefreshEverySecond() {
  for (;;) {
    // Wait first, because `SetupLanguageText` has already refreshed the state when the panel was
    // shown. The loop has no end of its own.
    co_await Seconds(1);
    RefreshSignInState();
  }
}

// Also called by `UIPanel_ChooseLanguage` after a change of language, so it must be possible to
// run it repeatedly while the panel is open.
void UIPanel_Setting::SetupLanguageText() {
  t_Version->SetText("v" + KestrelSdk::Instance().AppVersion());
  // Passes the function itself and not its present result, so the wording isn't tied to the
  // language of this moment.
  t_Language->SetText(Wording(LanguageManager::GetCurrentLanguageName));
  t_PlayerName->SetText(ShownPlayerName());
  RefreshSignInState();
}

void UIPanel_Setting::ChangePlayerName(const std::string& playerName) { t_PlayerName->SetText(playerName); }

void UIPanel_Setting::OnChooseHeadIcon(const std::string& headName) {
  // Store the choice first, because `InitHead` reads the name of the portrait back from
  // `PlayerData`.
  PlayerData::SetLocalPlayerHeadIcon(headName);
  InitHead();
}

void UIPanel_Setting::InitHead() {
  const Ref<ImageSpritesContainer> heads = img_Head->Get<ImageSpritesContainer>();
  // If the container is missing or has no sprite of this name, the previous portrait stays.
  if (const auto head = heads ? heads->GetSprite(PlayerData::GetLocalPlayerHeadIcon()) : nullptr)
    img_Head->SetSprite(head);
}

void UIPanel_Setting::RefreshSignInState() {
  // The button `btn_Login` opens the account panel. It is green, to attract attention, unless the player's
  // progress is safely stored in the cloud.
  const bool isSafe = CloudSystem::Instance()->IsTownSafe();
  btn_Login->Get<Image>()->SetStyle(isSafe ? "button.no" : "button");
  t_btn_Login->SetStyle(isSafe ? "text.button.dark" : "text.button");
  RefreshFirestoreDataDate();
}

// Chooses the text by the first condition that applies: no owner, then a town that isn't safe in
// the cloud, then a town that is safe. The age of the upload is only added in the last case, so it
// never stands next to a warning.
void UIPanel_Setting::RefreshFirestoreDataDate() {
  RefreshPlayerID();
  if (!FirebaseSystem::Instance().HasOwner()) return t_Login->SetText(Texts::Get("Obj/Set/Describe/Text"));
  if (!CloudSystem::Instance()->IsTownSafe()) return t_Login->SetText(Texts::Get("Cloud/TownNotSaved"));
  const DateTime saved = PlayerFirestoreData::FirestoreDataDate(),
                 now = Osprey::Timer::TimerSystem::ServerUtcNow();
  const Wording isSafe = Texts::Get("Obj/Chain/SignSuccessDescribe");
  // Without a usable date, show the text alone. `DateTime::Min` stands for no date, and a date
  // that isn't in the past would give an age of zero or less: saved at 12:00:05 and now 12:00:00
  // would be minus 5 seconds.
  if (saved == DateTime::Min || saved >= now) return t_Login->SetText(isSafe);
  // Replace the spaces with non-breaking ones, so that a text such as "3 h ago" isn't split between two
  // lines.
  const Wording ago([age = now - saved] { return ReplaceAll(AgeText(age).Text(), " ", "\u00a0"); });
  // For example, "Saved" and "3 h ago" become "Saved (3 h ago)".
  t_Login->SetText(Format("{0} ({1})", isSafe, ago));
}

// Runs with each refresh of the account state, so the id follows when the player signs in while
// the panel is open.
void UIPanel_Setting::RefreshPlayerID() { t_PlayerID->SetText(FirebaseSystem::Instance().FirebaseID()); }

void UIPanel_Setting::RefreshRedPoint(bool show) { helpRedPoint->SetActive(show); }

void UIPanel_Setting::RefreshMailRedPoint() {
  // Three mails give the text "3" and a visible dot; an empty mailbox gives "0" and no dot. Unlike
  // `HasNews`, this doesn't depend on the tutorial.
  const size_t letters = MailSystem::Instance().GetShowEmails().size();
  t_MailCount->SetText(std::to_string(letters));
  mailRedPoint->SetActive(letters > 0);
}

}  // namespace tansy
