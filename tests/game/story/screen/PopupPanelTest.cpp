/*
 * Drives a popup by calling the start and end of its show and hide effects directly, and checks
 * what it reports and whether its object survives. The popup comes from a template named "News",
 * and that name is what the event handlers receive.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/ContentTest.h"
#include "engine/tween/Tween.h"
#include "game/story/screen/PopupPanel.h"
#include "game/widgets/legacy/UIManager.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {
namespace {

using Osprey::EventManager::EventManager;

// Adds nothing to its base. It exists to be a type of its own that `popupPanelType` can name.
class SharedPopup : public UICacheInfo {};

class PopupPanelTest : public ContentTest {
 protected:
  PopupPanelTest() : ContentTest({{"templates/News.json", R"({"PopupPanel": {}})"}}) {
    EventManager::RegisterEvent("UI_VIEW_SHOW_START", this, &PopupPanelTest::NoteStart);
    EventManager::RegisterEvent("UI_VIEW_SHOW_FINISHED", this, &PopupPanelTest::NoteEnd);
    popup_ = Assets::Instantiate("News")->Get<PopupPanel>();
    popup_->OnShowDone.Add(this, [this] { Note("shown"); });
    popup_->OnHideDone.Add(this, [this] { Note("hidden"); });
  }

  void NoteStart(const std::string& name) { Note(name + " appears"); }
  void NoteEnd(const std::string& name) { Note(name + " is there"); }

  Ref<PopupPanel> popup_;
};

TEST_F(PopupPanelTest, StoppedEffectStillReportsItsEnd) {
  EXPECT_EQ(popup_->Object().Tag(), "IEscape");
  popup_->OnShowEffectStart();
  // Moves the popup away from its resting place, as a running effect would. Stopping the effect
  // has to bring it back to the origin.
  popup_->GetNode().SetLocalPosition({5, 5, 0});
  popup_->StopAnim();
  // The second call finds no effect to stop. It must not add another "shown" to the list.
  popup_->StopAnim();
  EXPECT_EQ(popup_->GetNode().LocalPosition(), Vec3(0, 0, 0));
  EXPECT_EQ(happened, (std::vector<std::string>{"News appears", "shown", "News is there"}));

  happened.clear();
  popup_->OnHideEffectStart();
  // Destroys the popup in the middle of its hide effect. "hidden" is still reported, so whoever
  // waits for it isn't left waiting.
  popup_->Object().Destroy();
  Frame();
  EXPECT_FALSE(popup_);
  EXPECT_EQ(happened, std::vector<std::string>{"hidden"});
}

TEST_F(PopupPanelTest, SharedPopupIsKeptAfterHiding) {
  UIManager::Instance()->AddCacheSceneObject(Scene::Create("shared")->Add<SharedPopup>());
  // Names the type that was added to the cache above. This keeps the popup through one hiding; the
  // next one destroys it.
  popup_->SetAnimInfo({.popupPanelType = typeid(SharedPopup)});
  popup_->OnHideEffectDone();
  Frame();
  EXPECT_TRUE(popup_);
  popup_->OnHideEffectDone();
  Frame();
  EXPECT_FALSE(popup_);
}

TEST_F(PopupPanelTest, AnimationInfoDescribesItselfAndReportsLoadingOnce) {
  PopupPanelAnimInfo info{
      .popupPanelType = typeid(PopupPanel), .url = "news", .data = std::string("spring"), .trackV3 = 3};
  info.onLoadDone = {this, [this](Ref<PopupPanel> panel) { Note(panel->Name()); }};
  info.InvokeOnLoadDone(popup_);
  // The callback is used up by the first call, which is also why nothing follows "onLoadDone = "
  // in the text below.
  info.InvokeOnLoadDone(popup_);
  EXPECT_EQ(happened, std::vector<std::string>{"News"});
  EXPECT_EQ(info.ToString(),
            "PopupPanelAnimInfo: popupPanelType = PopupPanel, url = news,  data = spring, trackV3 = 3,  "
            "onLoadDone = ");
}

}  // namespace
}  // namespace tansy
