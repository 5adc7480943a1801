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

/// The settings: who the player is, whether the town is safe, what is heard and felt, and the ways
/// to everything else around the game. What leads nowhere in this release doesn't show.
class UIPanel_Setting : public UIPanelBase {
 public:
  Ref<Button> btn_Close;

  Ref<Button> btn_ChangeHead, btn_ChangeName, btn_Copy;
  /// Has the heads beside it.
  Ref<Image> img_Head;
  /// The id is the account's.
  Ref<Text> t_PlayerName, t_PlayerID;

  Ref<SceneObject> LoginArea;
  Ref<Button> btn_Login;
  Ref<Text> t_btn_Login, t_Login;

  Ref<Toggle> toggle_Sounds, toggle_Music, toggle_Haptic;

  Ref<Button> btn_Language;
  Ref<Text> t_Language;

  Ref<Button> btn_Mail, btn_Help, btn_Like, btn_Achievements, btn_Ranking;
  /// With the number of letters.
  Ref<Text> t_MailCount;
  Ref<SceneObject> mailRedPoint;
  /// The support has answered.
  Ref<SceneObject> helpRedPoint;

  Ref<Button> btn_Terms, btn_Privacy, btn_Delete;
  Ref<Text> t_Version;

  // The panels that lie over this one hand back what was chosen there.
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
  /// The town is saved, or left unsaved, without a word to this panel, also from the one over it.
  Routine KeepFresh();
  /// The list of languages is written with fonts that no other text needs. Each is opened in a frame of
  /// its own, while the settings stand still.
  Routine OpenFontsOfLanguages();
  void RefreshSignInState();
  void RefreshPlayerID();
  void RefreshFirestoreDataDate();
  void RefreshMailRedPoint();
};

}  // namespace tansy
