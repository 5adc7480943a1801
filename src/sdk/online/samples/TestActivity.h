#pragma once

#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/TextInput.h"
#include "sdk/online/activities/ActivitySystem.h"
#include "sdk/online/activities/taskpass/Activity_TaskPass.h"

namespace tansy {

// Sample scenes for the developers of other games. They show how to start and use activities.
// Unused by this game.

class CustomActivitySystemConfig : public ActivitySystemConfig {
 public:
  std::vector<ActivityConfigKey> Configs() const override;
};

/// Starts the activities when the sample scene begins.
class TestActivity_Start : public Component {
 public:
  void OnCreate() override;
};

class TestActivity_UI_SignIn : public Component {
 public:
  Ref<Text> dataInfo;
  Ref<Button> btn_SignIn;
  Ref<Text> txt_SignIn;
  Ref<TextInput> input_MissIndex;
  Ref<Button> btn_SignInMiss;
  Ref<TextInput> input_CollectPos;
  Ref<Button> btn_Collect;

  HAS_MEMBERS(TestActivity_UI_SignIn)
  void OnBegin() override;

 private:
  void Redraw();
};

class TestActivity_UI_TaskPass : public Component {
 public:
  Ref<Button> btn_BuyPass, btn_AddCount;
  Osprey::Activity::TaskPass::TaskPassInfo taskPassInfo;

  HAS_MEMBERS(TestActivity_UI_TaskPass)
  void OnBegin() override;
};

class TestActivity_UI_CycleGiftPack : public Component {
 public:
  Ref<Text> text;
  Ref<TextInput> input_index;
  Ref<Button> btn_buy;

  HAS_MEMBERS(TestActivity_UI_CycleGiftPack)
  void OnBegin() override;

 private:
  void ShowState();
};

}  // namespace tansy
