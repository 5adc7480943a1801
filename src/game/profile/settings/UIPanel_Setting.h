#pragma once

#include "engine/ui/Text.h"
#include "engine/ui/controls/Toggle.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

class Image;

class UIPanelData_Setting : public UIPanelDataBase {
 public:
  explicit UIPanelData_Setting(tansy::UIShowLayer layer) : UIPanelDataBase(Consts::UIPanel_Setting, layer) {}
};

/// The settings panel: the player's name and portrait, the state of the cloud save, switches for sounds,
/// music and vibration, and buttons that open other panels and pages. Buttons for pages that this release
/// doesn't have are hidden.
class UIPanel_Setting : public UIPanelBase {
 public:
  Ref<Button> btn_Close;

  Ref<Button> btn_ChangeHead, btn_ChangeName, btn_Copy;
  /// The player's portrait. Its object also has an `ImageSpritesContainer` with all portraits.
  Ref<Image> img_Head;
  /// Name of the player (`t_PlayerName`) and id of the signed-in account (`t_PlayerID`).
  Ref<Text> t_PlayerName, t_PlayerID;

  Ref<SceneObject> LoginArea;
  Ref<Button> btn_Login;
  Ref<Text> t_btn_Login, t_Login;

  Ref<Toggle> toggle_Sounds, toggle_Music, toggle_Haptic;

  Ref<Button> btn_Language;
  Ref<Text> t_Language;

  Ref<Button> btn_Mail, btn_Help, btn_Like, btn_Achievements, btn_Ranking;
  /// The number of mails in the mailbox.
  Ref<Text> t_MailCount;
  Ref<SceneObject> mailRedPoint;
  /// The red dot that is visible if customer support has answered the player.
  Ref<SceneObject> helpRedPoint;

  Ref<Button> btn_Terms, btn_Privacy, btn_Delete;
  Ref<Text> t_Version;

  // Called by the panels that open from the settings, when the player has changed their name, portrait or
  // language there.
  void ChangePlayerName(const std::string& playerName);
  void OnChooseHeadIcon(const std::string& headName);
  void SetupLanguageText();

  void RefreshRedPoint(bool show);

  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnDispose() override;

  HAS_MEMBERS(UIPanel_Setting)

 private:
  void ConnectSwitches();
  void ConnectButtons();
  void ConnectPageLinks();
  void CopyID();
  void InitHead();
  /// Refreshes the state of the player's account every second, because the panel isn't told when an upload
  /// has succeeded or uploads have become impossible.
  Routine RefreshEverySecond();
  /// Loads the fonts for the list of languages before the player opens the list. Waits for a moment before
  /// each font, so that animations don't stutter.
  Routine OpenFontsOfLanguages();
  void RefreshSignInState();
  void RefreshPlayerID();
  void RefreshFirestoreDataDate();
  void RefreshMailRedPoint();
};

}  // namespace tansy
