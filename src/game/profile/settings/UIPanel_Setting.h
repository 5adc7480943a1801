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

/// The settings panel: the player's name and portrait, the state of the cloud save, the switches for sounds,
/// music and vibration, and buttons for everything else around the game. Buttons that lead nowhere in this
/// release are hidden.
class UIPanel_Setting : public UIPanelBase {
 public:
  Ref<Button> btn_Close;

  Ref<Button> btn_ChangeHead, btn_ChangeName, btn_Copy;
  /// Its object also has an `ImageSpritesContainer` with all portraits.
  Ref<Image> img_Head;
  /// `t_PlayerID` shows the id of the signed-in account.
  Ref<Text> t_PlayerName, t_PlayerID;

  Ref<SceneObject> LoginArea;
  Ref<Button> btn_Login;
  Ref<Text> t_btn_Login, t_Login;

  Ref<Toggle> toggle_Sounds, toggle_Music, toggle_Haptic;

  Ref<Button> btn_Language;
  Ref<Text> t_Language;

  Ref<Button> btn_Mail, btn_Help, btn_Like, btn_Achievements, btn_Ranking;
  /// The number of mails.
  Ref<Text> t_MailCount;
  Ref<SceneObject> mailRedPoint;
  /// Visible if the support has answered.
  Ref<SceneObject> helpRedPoint;

  Ref<Button> btn_Terms, btn_Privacy, btn_Delete;
  Ref<Text> t_Version;

  // Called by panels above this one when the player has chosen something there.
  void ChangePlayerName(const std::string& playerName);
  void OnChooseHeadIcon(const std::string& headName);
  void SetupLanguageText();

  void RefreshRedPoint(bool show);

  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnDispose() override;

  HAS_MEMBERS(UIPanel_Setting)

 private:
  void FollowSwitches();
  void FollowButtons();
  void FollowPages();
  void CopyID();
  void InitHead();
  /// Refreshes the account's state every second, because no event reports when the town is saved or stops
  /// being saved.
  Routine KeepFresh();
  /// Loads the fonts that only the list of languages needs. Each font is loaded in a frame of its own, after
  /// the panel has opened, so that no animation stutters.
  Routine OpenFontsOfLanguages();
  void RefreshSignInState();
  void RefreshPlayerID();
  void RefreshFirestoreDataDate();
  void RefreshMailRedPoint();
};

}  // namespace tansy
