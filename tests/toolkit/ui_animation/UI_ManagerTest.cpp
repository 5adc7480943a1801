/*
 * Checks the manager that delivers refresh events to groups of scene objects, keeps track of open
 * windows per layer and loads the registers of scenes, layers and windows. The event tests
 * register owners whose handlers write notes, raise an event and compare the notes, including
 * owners that change the registrations during the event. The window tests fill the manager's table
 * by hand instead of opening windows. The last tests edit the registers directly and check a
 * helper component that hides a reference picture.
 */
#include "base/Log.h"
#include "engine/assets/ContentTest.h"
#include "toolkit/ui_animation/UI_Manager.h"
#include "toolkit/ui_animation/UI_ReferenceImage.h"
#include "toolkit/ui_animation/UI_Registers.h"
#include "toolkit/ui_animation/UI_Window.h"

namespace tansy::OspreyCore {
namespace {

using Lines = std::vector<std::string>;

/// A component that unregisters its object from the refresh events when it is disposed, as the game's panels
/// do.
struct View : Component {
  void OnDispose() override { UI_Manager::Instance()->UnRegisterRefreshEvent(Ref<SceneObject>(Object())); }
};

class UI_ManagerTest : public ContentTest {
 protected:
  // "Window" has a canvas and "Card" has none, which decides whether a window entry is marked
  // invalid. Of the registers, the test content holds the one for layers.
  UI_ManagerTest()
      : ContentTest({{"templates/Window.json", R"({"Canvas": {}})"},
                     {"templates/Card.json", R"({"size": 100})"},
                     {"data/UI_LayerRegisterData.json", R"({"type": "UI_LayerRegisterData",
                         "dataList": [{"registName": "Normal"}, {"registName": "Popup"}]})"}}) {}

  Ref<SceneObject> Register(const std::string& name, const std::string& group) {
    const Ref<SceneObject> owner = Scene::Create(name);
    Register(owner, group);
    return owner;
  }
  void Register(Ref<SceneObject> owner, const std::string& group) {
    // The name is copied when the owner is registered, so the handler doesn't need the owner to
    // write its note.
    manager->RegisterRefreshEvent(
        owner, {this, [this, name = owner->Name()](const std::string& parameter) { Note(name + parameter); }},
        group);
  }
  Lines Raise(const std::string& parameter, const std::string& group) {
    // Clearing first makes the result contain the notes of this event alone.
    happened.clear();
    manager->InvokeRefreshEvent(parameter, group);
    return happened;
  }

  Ref<UI_Manager> manager = UI_Manager::Instance();
};

TEST_F(UI_ManagerTest, RefreshReachesOwnersThatAreActiveThemselves) {
  const Ref<SceneObject> parent = Scene::Create("parent");
  const Ref<SceneObject> a = Register("a", "Coins"), b = Register("b", "Coins");
  // Registering an owner twice in a group is allowed and makes its handler run twice per event.
  Register(a, "Coins");
  Register(b, "Gems");
  EXPECT_EQ(Raise("1", "Coins"), (Lines{"a1", "a1", "b1"}));
  EXPECT_EQ(Raise("1", "Nobody"), Lines());

  // `b` stays active itself while its parent is inactive, so it must still receive the event. `a`
  // is switched off itself and is skipped.
  b->SetParent(parent);
  parent->SetActive(false);
  a->SetActive(false);
  EXPECT_EQ(Raise("2", "Coins"), Lines{"b2"});
  a->SetActive(true);
  EXPECT_EQ(happened, Lines{"b2"}) << "An owner that was inactive must not get missed events later.";

  // Without a group, the owner is removed from each group it is in, here "Gems" and "Coins". The
  // two registrations of `a` remain.
  manager->UnRegisterRefreshEvent(b);
  EXPECT_EQ(Raise("3", "Gems"), Lines());
  EXPECT_EQ(Raise("3", "Coins"), (Lines{"a3", "a3"}));
  manager->UnRegisterRefreshEvent("Coins");
  // Removing a group that is already gone is harmless, and the name can be used again afterwards.
  manager->UnRegisterRefreshEvent("Coins");
  Register(b, "Coins");
  EXPECT_EQ(Raise("4", "Coins"), Lines{"b4"});
}

TEST_F(UI_ManagerTest, DestroyedAndFailingOwnersDontStopTheOthers) {
  const Ref<SceneObject> gone = Register("gone", "Coins"), going = Register("going", "Coins"),
                         fails = Scene::Create("fails");
  manager->RegisterRefreshEvent(
      fails, [](const std::string&) { throw Error("broken"); }, "Coins");
  const Ref<SceneObject> leaves = Scene::Create("leaves"), closed = Scene::Create("closed");
  manager->RegisterRefreshEvent(leaves,
                                {this,
                                 [this, leaves, closed](const std::string&) {
                                   // The handler changes the registrations while the event is
                                   // being delivered. Its own removal must not make the loop skip
                                   // "last", "new" has to wait for the next event, and "closed" is
                                   // destroyed before its turn and gets nothing.
                                   Note("leaves");
                                   manager->UnRegisterRefreshEvent(leaves);
                                   Register("new", "Coins");
                                   closed->Destroy();
                                 }},
                                "Coins");
  Register(closed, "Coins");
  Register("last", "Coins");
  // One owner is destroyed at once and the other through `Destroy`; neither may be called.
  gone->DestroyNow();
  going->Destroy();
  // The exception of one handler is logged as an error and must not keep the later owners from
  // being called.
  ExpectError("broken");
  EXPECT_EQ(Raise("", "Coins"), (Lines{"leaves", "last"}));
  // Without this, the handler would throw again in the second event, for which no error is
  // expected.
  manager->UnRegisterRefreshEvent(fails);
  EXPECT_EQ(Raise("", "Coins"), (Lines{"last", "new"}));
}

TEST_F(UI_ManagerTest, ViewsCanUnregisterWhileTheGameQuits) {
  const Ref<SceneObject> view = Register("view", "Coins");
  view->Add<View>();
  view->Persist();
  // `Restart` ends the game, which disposes the component. If it couldn't unregister then, an error would be
  // logged, and the test would fail.
  Restart();
}

TEST_F(UI_ManagerTest, OpenWindowsAreFoundRemovedAndNotified) {
  for (const char* layer : {"Normal", "Popup"})
    for (const char* name : {"Shop", "Mail"})
      manager->uiFindWindowsDic_[layer].push_back(Scene::Create(name));
  const Ref<SceneObject> shop = manager->GetWindow("Shop", "Normal"),
                         mail = manager->GetWindow("Mail", "Popup");
  *UI_Window::HidePanel = [this](SceneObject& panel) { Note("hides " + panel.Name()); };

  // Without a `UI_Window` component there is nothing to notify, so the result is false. Afterwards
  // just the "Mail" in "Popup" has one, which is why the call for "Normal" still fails.
  EXPECT_FALSE(manager->NotifyWindowRunEnterOrOutAction("Mail", false));
  mail->Add<UI_Window>();
  EXPECT_TRUE(manager->NotifyWindowRunEnterOrOutAction("Mail", false));
  EXPECT_FALSE(manager->NotifyWindowRunEnterOrOutAction("Normal", "Mail", false));
  EXPECT_EQ(happened, Lines{"hides Mail"});
  EXPECT_EQ(manager->GetWindow<UI_Window>("Mail", "Popup"), mail->Get<UI_Window>());
  EXPECT_FALSE(manager->GetWindow("Shop", "Dialog"));

  // Removes the "Shop" of the first layer, "Normal", and destroys it. The one in "Popup" stays
  // open for the step below.
  EXPECT_TRUE(manager->RemoveWindowByName("Shop", true, 0));
  EXPECT_TRUE(shop->IsDestroyed());
  // The explicit `std::string` matters: a plain literal would convert to bool more readily than to
  // a string and could select the overload that takes a name and a flag.
  EXPECT_FALSE(manager->RemoveWindowByName("Normal", std::string("Shop"), true));
  // With false, the window is taken out of the table but its object lives on.
  EXPECT_TRUE(manager->RemoveWindowByObj(mail, false));
  EXPECT_FALSE(mail->IsDestroyed());

  Action_Common_RemoveWindow step;
  step.windowName_ = "Shop";
  const Sequence sequence;
  // The step removes the window when the sequence reaches it, so a short run is needed before the
  // check.
  step.GetAndLinkTween(mail, &sequence);
  Run(0.1f);
  EXPECT_FALSE(manager->GetWindow("Shop", "Popup"));
  // Both windows of this name are gone now, so there is nothing left to remove.
  EXPECT_FALSE(manager->RemoveWindowByName("Shop", true, 0));
}

TEST_F(UI_ManagerTest, AvailableRegistersLoadDespiteMissingOnes) {
  // The scene register is missing from the test content. That is reported, but the layers must
  // still be loaded.
  ExpectError("UI场景关联数据加载失败");
  manager->InitWhenEngineInitialize();
  EXPECT_EQ(manager->GetRegisterLayerNames(), (Lines{"Normal", "Popup"}));
}

TEST_F(UI_ManagerTest, RegistersCanBeEdited) {
  UI_SceneRegisterData scenes;
  scenes.AddNewSceneRegisterAtomData("Town");
  // A second scene of the same name is reported and not added.
  ExpectError("已注册场景");
  scenes.AddNewSceneRegisterAtomData("Town");
  ASSERT_EQ(scenes.dataList_.size(), 1u);

  UI_SceneRegisterAtomData& town = scenes.dataList_[0];
  town.sceneLayerDic_["Popup"] = {"a", "b", "c"};
  // The first window can't move further forward, nor the last further back, and an unknown name is
  // ignored, so the order stays the same.
  town.moveForwardWindowDataByName("Popup", "a");
  town.moveBackwardWindowDataByName("Popup", "c");
  town.moveBackwardWindowDataByName("Popup", "none");
  EXPECT_EQ(town.sceneLayerDic_["Popup"], (Lines{"a", "b", "c"}));
  // Moving "c" forward gives a, c, b, and moving "a" back then gives c, a, b.
  town.moveForwardWindowDataByName("Popup", "c");
  town.moveBackwardWindowDataByName("Popup", "a");
  EXPECT_EQ(town.sceneLayerDic_["Popup"], (Lines{"c", "a", "b"}));
  // Deleting the last window of a layer also removes the layer's entry.
  for (const char* name : {"a", "b", "c"}) town.deleteWindowDataByName("Popup", name);
  EXPECT_FALSE(town.sceneLayerDic_.Find("Popup"));

  UI_WindowRegisterData windows;
  windows.AddNewAtomData("Shop", "", "Window");
  // The second "Shop" is ignored. Had it replaced the first, its template "Card" would have made
  // the entry invalid.
  windows.AddNewAtomData("Shop", "again", "Card");
  windows.AddNewAtomData("Mail", "", "Card");
  windows.AddNewAtomData("Later", "", "");
  ASSERT_EQ(windows.dataList_.size(), 3u);
  EXPECT_FALSE(windows.getWindowRegisterAtomData("Shop")->invaildWindowTemplateData_);
  EXPECT_TRUE(windows.getWindowRegisterAtomData("Mail")->invaildWindowTemplateData_)
      << "The entry must be marked as invalid, because it has no canvas.";
  // An entry without a template isn't marked as invalid.
  EXPECT_FALSE(windows.getWindowRegisterAtomData("Later")->invaildWindowTemplateData_);
}

TEST_F(UI_ManagerTest, ReferencePictureIsHidden) {
  const Ref<SceneObject> picture = Scene::Create("picture");
  picture->Add<UI_ReferenceImage>()->SetReferenceImagePath("Shop.png");
  Frame();
  // The picture is switched off once a frame has run, but its path stays readable.
  EXPECT_FALSE(picture->ActiveSelf());
  EXPECT_EQ(picture->Get<UI_ReferenceImage>()->ReferenceImagePath(), "Shop.png");
}

}  // namespace
}  // namespace tansy::OspreyCore
