#pragma once

#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"
#include "sdk/online/messages/InAppMessageSystemBase.h"

namespace tansy::Osprey::InAppMessage {

// A sample scene for the developers of other games. It shows in-app messages with a message system of its
// own, a panel, and icons that open the panel. Unused by this game.

class InAppMessagePackSystemSample : public InAppMessageSystemBase<InAppMessagePackSystemSample> {
 protected:
  /// Opens the sample panel for the current message. Finds the panel through the component
  /// `InAppMessagePackSampleHostStart` on the object "Scripts", which has a reference to it.
  bool TryShowPackUIAuto() override;
};

class InAppMessagePackSampleUI : public Component {
 public:
  Ref<Button> btn_close;
  Ref<Text> iam_id;
  Ref<Button> btn_Buy;
  Ref<TextInput> input_Buy;
  Ref<Text> txt_CountDown;
  PackRef packData;
  InAppMessagePackType packType = InAppMessagePackType::None;
  /// Whether the panel was opened with the icon of an activity. If false, it shows the current message.
  bool isActivityManualClickShow = false;

  HAS_MEMBERS(InAppMessagePackSampleUI)
  void OnCreate() override;
  void OnActivate() override;
  void OnDeactivate() override;
  void ClickBuyOrCollectBtn();
  /// Updates the countdown, and closes the panel when the time is over. Called every second.
  void RefreshUI();
};

class InAppMessagePackSampleHostStart : public Component {
 public:
  Ref<InAppMessagePackSampleUI> uiPanel;
  Ref<Button> btn_icon;
  Ref<Text> txt_icon;
  Ref<Button> btn_icon_CR;
  Ref<Text> txt_icon_CR;
  Ref<Button> btn_icon_CycleGift;
  Ref<Text> txt_icon_CycleGift;
  Ref<Button> btn_Add, btn_Add2, btn_Clean, btn_CrossPromotion, btn_CycleGift, btn_CleanCR;

  HAS_MEMBERS(InAppMessagePackSampleHostStart)
  void OnCreate() override;
  void OnBegin() override;
  void Show(InAppMessagePackType type, bool isForActivity);
  void UpdateUIPerSecond();
};

}  // namespace tansy::Osprey::InAppMessage
