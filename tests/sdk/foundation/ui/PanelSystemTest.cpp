/*
 * Tests a system that shows, hides and queues panels, along with their masks and the objects that
 * host its routines. `TestSystem` supplies a panel for each template name, and panels, requests
 * and callbacks write into one list of notes, so a test can compare the order of events. A panel
 * that isn't initialized shows one frame after its request, so many tests call `Prepare` first.
 * Showing and hiding take 0.1 s each, and the lengths of the runs are chosen to stop during or
 * after these animations.
 */
#include <gmock/gmock.h>
#include <map>

#include "base/Utf.h"
#include "sdk/foundation/assets/SystemHostEvent.h"
#include "sdk/foundation/ui/UISystemBase.h"
#include "sdk/foundation/ui/UISystemHostEvent.h"
#include "support/EngineTest.h"

namespace tansy::Osprey::UI {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

using Telling = std::function<void(std::string)>;

/// A panel whose animations take 0.1 s each.
class TestPanel : public UIBase {
 public:
  // Must be set before the panel is initialized or animated, since those steps call it without a
  // check.
  Telling tell;
  // Makes hiding, changes of the mask and the final clean-up by the system throw.
  bool isBroken = false;
  Ref<CanvasGroup> Mask() const { return _maskGroup; }
  Ref<CanvasGroup> Main() const { return _mainGroup; }

  void OnInitUI() override {
    UIBase::OnInitUI();
    tell("init " + Name());
  }
  Routine OnShowUI() override {
    tell("showing " + Name());
    co_await Seconds(0.1f);
    tell("shown " + Name());
  }
  // This isn't a coroutine itself: it has no `co_await` and returns the routine of `Hide`. A
  // broken panel therefore throws during the call and not when the routine is resumed.
  Routine OnHideUI() override {
    FailIfBroken();
    return Hide();
  }
  void SetMaskGroupAlpha(bool show, bool withTween) override {
    FailIfBroken();
    UIBase::SetMaskGroupAlpha(show, withTween);
  }
  void FailIfBroken() const {
    if (isBroken) throw UsageError("a torn panel");
  }

 private:
  Routine Hide() {
    tell("hiding " + Name());
    co_await Seconds(0.1f);
    tell("hidden " + Name());
  }
};

/// A panel system that keeps a panel for each template name. It has no panel for "Nothing".
class TestSystem : public UISystemBase<TestSystem> {
 public:
  Telling tell;
  bool keeps = true;

  Ref<TestPanel> Panel(const std::string& name) {
    // A reference into the map, so the assignment further below also stores the new panel.
    Ref<TestPanel>& panel = panels_[name];
    if (panel) return panel;
    const Ref<SceneObject> object = Scene::Create(name);
    // The groups are created before the panel component, so they exist when `OnEditorValidate`
    // runs.
    for (const char* group : {"MainGroup", "MaskGroup"})
      Scene::Create(group, object->GetNode())->Add<CanvasGroup>();
    panel = object->Add<TestPanel>();
    panel->tell = tell;
    panel->OnEditorValidate();
    return panel;
  }
  /// Marks panels as initialized. They then show immediately instead of after one frame.
  void Prepare(const std::vector<std::string>& names) {
    for (const std::string& name : names) Panel(name)->IsInit = true;
  }
  // Lists the open panels from the bottom to the top. A panel that was requested twice appears
  // twice.
  std::string Open() const {
    std::vector<std::string> names;
    for (const Ref<UIBase>& panel : _uiList) names.push_back(panel ? panel->Name() : "gone");
    return Join(names, " ");
  }
  bool IsAnyEntering() const { return !_enteringList.empty(); }
  // Lists the queued requests, the next one first.
  std::string Waiting() const {
    std::vector<std::string> names;
    for (const Request& request : _waitShowUIQueue) names.push_back(request->UIPrefabName);
    return Join(names, " ");
  }

 protected:
  Ref<UIBase> GetOrCreateUI(UIDataBase& panelData) override {
    // An empty reference stands for a template that can't be found.
    return panelData.UIPrefabName == "Nothing" ? Ref<UIBase>() : Panel(panelData.UIPrefabName);
  }
  void CycleOrDestoryUI(Ref<UIBase> popupUI) override {
    // The lookup relies on the object having the name of its template, as `Panel` creates it. A
    // broken panel fails here once more, at the end of its hiding.
    panels_[popupUI->Name()]->FailIfBroken();
    if (!keeps) popupUI->Object().Destroy();
  }

 private:
  std::map<std::string, Ref<TestPanel>> panels_;
};

class PanelSystemTest : public EngineTest {
 protected:
  PanelSystemTest() {
    // Panels copy this callback when they are created, so it has to be set before the first call
    // of `Panel`.
    system.tell = [this](std::string what) { Note(std::move(what)); };
  }
  // Requests with the same name also share the id unless a test passes one, so they count as
  // repetitions of each other.
  static UISystemCore::Request Ask(const std::string& name, const std::string& id = "default") {
    return std::make_shared<UIDataBase>(name, "Popup", id);
  }
  // Makes a callback for `ShowUI` and `HideUI`, which pass no panel. `Hearing` makes one for a
  // request, which does receive its panel.
  UISystemCore::Action Noting(const std::string& what) {
    return [this, what] { Note(what); };
  }
  UIDataBase::CallBack Hearing(const std::string& what) {
    return [this, what](UIBase& panel) { Note(what + " " + panel.Name()); };
  }

  TestSystem& system = TestSystem::Instance();
};

TEST_F(PanelSystemTest, ShowAndHideCallBackAtEachStepInOrder) {
  const auto request = Ask("Shop");
  request->SetShowCallBack(Hearing("show start"), Hearing("show end"));
  request->SetHideCallBack(Hearing("hide start"), Hearing("hide end"));
  // The start callback comes first and the panel is initialized within the call. The callbacks of
  // the request enclose the animation, and the system's end callback comes last.
  system.ShowUI(request, Noting("start"), Noting("end"));
  EXPECT_THAT(Happened(), ElementsAre("start", "init Shop"));
  EXPECT_EQ(system.Open(), "") << "A new panel must only count as open after a frame.";
  Frame();
  EXPECT_THAT(Happened(), ElementsAre("show start Shop", "showing Shop"));
  EXPECT_EQ(system.Open(), "Shop");
  Run(0.2f);
  EXPECT_THAT(Happened(), ElementsAre("shown Shop", "show end Shop", "end"));

  system.HideUI("Shop", Noting("start"), Noting("end"));
  // The panel is already hiding, so this call does nothing and its callback is never run.
  system.HideUI("Shop", Noting("ignored"));
  // The panel still counts as open until its hide animation is over.
  EXPECT_EQ(system.Open(), "Shop");
  Run(0.2f);
  EXPECT_THAT(Happened(),
              ElementsAre("start", "hide start Shop", "hiding Shop", "hidden Shop", "hide end Shop", "end"));
  EXPECT_FALSE(system.HasUI());
  EXPECT_FALSE(system.Panel("Shop")->Object().ActiveSelf());

  // The panel was kept, so it shows immediately instead of after one frame.
  system.ShowUI(Ask("Shop"));
  EXPECT_THAT(Happened(), ElementsAre("showing Shop"));
  EXPECT_TRUE(system.Panel("Shop")->Object().ActiveSelf());
}

TEST_F(PanelSystemTest, RepeatedRequestIsIgnoredOnlyWhileItIsBeingShown) {
  system.Prepare({"Shop", "Mail"});
  system.ShowUI(Ask("Shop"));
  // Ignored, because the same request is still in its show animation. The null request and the
  // empty name below are ignored too.
  system.ShowUI(Ask("Shop"));
  system.ShowUI(nullptr);
  system.ShowUI(Ask(""));
  EXPECT_THAT(Happened(), ElementsAre("showing Shop"));
  Run(0.2f);
  // The animation is over now, so the same request is accepted and adds a second entry for the
  // panel.
  system.ShowUI(Ask("Shop"));
  system.ShowUI(Ask("Mail"));
  EXPECT_EQ(system.Open(), "Shop Shop Mail");
  EXPECT_THAT(Happened(), ElementsAre("shown Shop", "showing Shop", "showing Mail"));
  Run(0.2f);

  // `HideUI` removes both entries of the panel, even though another panel is on top.
  system.HideUI("Shop");
  Run(0.2f);
  EXPECT_EQ(system.Open(), "Mail");
  EXPECT_TRUE(system.HasUIInShow());
  system.HideUI("Mail");
  Run(0.2f);
  EXPECT_FALSE(system.HasUI());
}

TEST_F(PanelSystemTest, QueuedPanelsAppearOneAfterAnother) {
  system.Prepare({"Shop", "Mail", "Gift"});
  system.AddToWaitShowList(Ask("Shop"));
  EXPECT_EQ(system.Open(), "Shop") << "The panel must be shown immediately, because no other panel is open.";
  system.AddToWaitShowList(Ask("Shop"));
  EXPECT_EQ(system.Waiting(), "") << "A request for the panel that is being shown must not be queued.";
  for (const char* name : {"Mail", "Gift", "Mail", "Gift"}) system.AddToWaitShowList(Ask(name));
  // The second "Mail" is dropped but the second "Gift" is kept, so a repeated request isn't
  // refused merely because an equal one is waiting.
  EXPECT_EQ(system.Waiting(), "Mail Gift Gift");

  for (const char* next : {"Mail", "Gift", "Gift", ""}) {
    // First the show animation finishes. The 0.12 s after the hiding then cover its 0.1 s, and the
    // next queued panel has just opened. The last round finds the queue empty.
    Run(0.2f);
    system.HideAllUI();
    Run(0.12f);
    EXPECT_EQ(system.Open(), next);
  }
  EXPECT_FALSE(system.HasUI());
}

TEST_F(PanelSystemTest, HidingStopsTheShow) {
  const auto request = Ask("Shop");
  request->SetShowCallBack(nullptr, Hearing("never"));
  // The first round hides the panel before the frame in which it would appear. The second lets a
  // frame pass and hides it during the show animation.
  for (const bool isFirstFrame : {true, false}) {
    system.ShowUI(request, nullptr, Noting("never"));
    system.AddToWaitShowList(Ask("Mail"));
    if (!isFirstFrame) Frame();
    // Drops the notes up to here, so the checks below see only what follows the hiding.
    Happened();
    system.HideUI(system.Panel("Shop"), nullptr, Noting("end"));
    Run(0.15f);
    // Reads the list without emptying it, so the check after the longer run still covers
    // everything since the panel was hidden.
    EXPECT_THAT(happened, testing::IsSupersetOf({"hiding Shop", "hidden Shop", "end"}));
    EXPECT_EQ(system.Open(), "Mail") << "The next queued panel must open.";
    // Long enough for the interrupted show to have ended, if it were still running.
    Run(0.3f);
    EXPECT_THAT(Happened(), testing::Not(testing::Contains(testing::AnyOf("shown Shop", "never"))));
    EXPECT_FALSE(system.Panel("Shop")->Object().ActiveSelf());
    // Closes "Mail" too, so the second round starts without open panels.
    system.HideAllUI();
    Run(0.2f);
    Happened();
  }
}

TEST_F(PanelSystemTest, CallbackMayHideItsOwnPanel) {
  system.Prepare({"Shop"});
  const auto hide = [this] { system.HideUI(system.Panel("Shop"), nullptr, Noting("end")); };
  const auto request = Ask("Shop");
  request->SetShowCallBack(nullptr, Hearing("never"));
  // The start callback hides the panel before its animation begins. "showing Shop" must therefore
  // be missing, and the end callback of the show must not run.
  system.ShowUI(request, hide, Noting("never"));
  Run(0.3f);
  EXPECT_THAT(Happened(), ElementsAre("hiding Shop", "hidden Shop", "end"));
  // The same from the callback of the request, which runs at a later step of the show.
  request->SetShowCallBack([hide](UIBase&) { hide(); }, Hearing("never"));
  system.ShowUI(request, nullptr, Noting("never"));
  // "Shop" is still hiding, so "Mail" waits. It wasn't prepared, which is why its initialization
  // is noted as well.
  system.AddToWaitShowList(Ask("Mail"));
  Run(0.3f);
  EXPECT_THAT(Happened(),
              ElementsAre("hiding Shop", "hidden Shop", "end", "init Mail", "showing Mail", "shown Mail"));
  EXPECT_EQ(system.Open(), "Mail");
}

TEST_F(PanelSystemTest, PanelRequestedWhileItHidesStaysOpen) {
  system.Prepare({"Shop"});
  system.ShowUI(Ask("Shop"));
  Run(0.2f);
  system.HideUI("Shop", nullptr, Noting("end"));
  // Half of the 0.1 s hide animation. The new request arrives while the old hiding goes on, and
  // its end must not deactivate the panel that is open again.
  Run(0.05f);
  system.ShowUI(Ask("Shop"));
  Run(0.3f);
  EXPECT_THAT(happened, testing::Contains("end"));
  EXPECT_TRUE(system.Panel("Shop")->Object().ActiveSelf());
  // The callback at the end of the hide animation requests the same panel again.
  const auto request = Ask("Shop", "again");
  // The id differs from that of the panel already open. The new request from the callback has no
  // callback of its own, so the next hiding is final.
  request->SetHideCallBack(nullptr, [this](UIBase&) { system.ShowUI(Ask("Shop")); });
  system.ShowUI(request);
  Run(0.2f);
  system.HideUI("Shop");
  Run(0.3f);
  EXPECT_TRUE(system.Panel("Shop")->Object().ActiveSelf());
  system.HideUI("Shop");
  Run(0.2f);
  EXPECT_FALSE(system.HasUI());
  // Hide a panel before the frame in which it is shown for the first time.
  system.ShowUI(Ask("Mail"));
  system.HideUI("Mail");
  system.ShowUI(Ask("Mail"));
  Run(0.3f);
  EXPECT_EQ(system.Open(), "Mail");
  // The cancelled first request must not leave an entry behind.
  EXPECT_FALSE(system.IsAnyEntering());
}

TEST_F(PanelSystemTest, FailureOfOnePanelDoesntStopTheOthers) {
  system.Prepare({"Shop", "Mail"});
  // There is no panel for this name, so nothing opens and neither callback runs.
  system.ShowUI(Ask("Nothing"), Noting("never"), Noting("never"));
  EXPECT_FALSE(system.HasUI());
  system.ShowUI(Ask("Mail"));
  // Both wait behind "Mail". When it closes, "Nothing" yields no panel and "Shop" must follow
  // without another call.
  for (const char* name : {"Nothing", "Shop"}) system.AddToWaitShowList(Ask(name));
  Run(0.2f);
  system.HideUI("Mail");
  Run(0.3f);
  EXPECT_EQ(system.Open(), "Shop") << "The queue must skip a panel that doesn't exist.";
  system.HideUI("Shop");
  Run(0.2f);
  EXPECT_THAT(Happened(), testing::Not(testing::Contains("never")));

  // The system must keep working if callbacks throw errors, and if panels are destroyed together with their
  // scene.
  const auto fail = [](UIBase&) { throw UsageError("no such shop"); };
  const auto request = Ask("Shop");
  request->SetShowCallBack(fail, fail);
  // One error for each of the two callbacks. The animation between them still runs to its end.
  for (int i = 0; i < 2; ++i) ExpectError("no such shop");
  system.ShowUI(request);
  Run(0.2f);
  EXPECT_THAT(Happened(), ElementsAre("showing Shop", "shown Shop"));
  system.ShowUI(Ask("Mail"));
  // The system still lists both panels when they are destroyed. It has to get over the dead
  // entries, and a queued panel must open afterwards.
  for (const char* name : {"Shop", "Mail"}) system.Panel(name)->Object().DestroyNow();
  Run(0.2f);
  EXPECT_FALSE(system.HasUIInShow());
  system.AddToWaitShowList(Ask("Gift"));
  Run(0.2f);
  Ref<UIBase> top;
  EXPECT_TRUE(system.IsFirstUI("Gift", top));

  // This panel was shown without a request, so it has no callbacks.
  system.HideUI(system.Panel("Stray"));
  Run(0.2f);
  EXPECT_FALSE(system.Panel("Stray")->Object().ActiveSelf());
}

TEST_F(PanelSystemTest, PanelThatFailsAtEveryStepStillShowsAndHides) {
  system.Prepare({"Shop", "Mail"});
  system.Panel("Shop")->isBroken = true;
  // Starts inactive, so the check below proves that `ShowUI` activates the panel despite the
  // error.
  system.Panel("Shop")->Object().SetActive(false);
  ExpectError("a torn panel");  // its mask
  system.ShowUI(Ask("Shop"));
  Run(0.2f);
  EXPECT_TRUE(system.Panel("Shop")->Object().ActiveSelf());

  system.AddToWaitShowList(Ask("Mail"));
  for (int i = 0; i < 3; ++i) ExpectError("a torn panel");  // its mask, its animation, its end
  system.HideUI("Shop", nullptr, Noting("end"));
  // No time has passed since the call. The animation failed at its start, so the hiding finishes
  // immediately and the queue moves on.
  EXPECT_THAT(Happened(), testing::IsSupersetOf({"end", "showing Mail"}));
  EXPECT_EQ(system.Open(), "Mail");
  EXPECT_FALSE(system.Panel("Shop")->Object().ActiveSelf());
}

TEST_F(PanelSystemTest, PanelsAreFoundByTemplateAndType) {
  system.Prepare({"Shop", "Mail"});
  system.ShowUI(Ask("Shop", "1"));
  system.ShowUI(Ask("Mail"));
  Ref<TestPanel> panel;
  EXPECT_TRUE(system.TryGetUI("Shop", panel));
  EXPECT_EQ(panel, system.Panel("Shop"));
  // "Shop" is open but not on top. A failed search also clears the variable, which still held
  // "Shop" from the search before.
  EXPECT_FALSE(system.IsFirstUI("Shop", panel));
  EXPECT_FALSE(panel);
  EXPECT_TRUE(system.IsFirstUI("Mail", panel));
  EXPECT_FALSE(system.TryGetUI("", panel));

  std::vector<Ref<TestPanel>> panels;
  // One match is enough, so "Gift" may be missing. The results start with the top panel and don't
  // follow the order of the names.
  EXPECT_TRUE(system.TryGetUIList({"Shop", "Mail", "Gift"}, panels));
  EXPECT_THAT(panels, ElementsAre(system.Panel("Mail"), system.Panel("Shop")));
  EXPECT_FALSE(system.TryGetUIList({}, panels));

  // The name matches an open panel, but its type doesn't, so the search must fail.
  class OtherPanel : public UIBase {};
  Ref<OtherPanel> other;
  EXPECT_FALSE(system.TryGetUI("Shop", other));
}

TEST_F(PanelSystemTest, OnlyTheTopPanelDimsWhatIsBehind) {
  system.Prepare({"A", "B", "Plain", "C"});
  // This panel keeps its mask when another one covers it, so its alpha stays 1 throughout the
  // test.
  system.Panel("Plain")->AutoChangeMaskAlphaWhenCovered = false;
  const auto masks = [this] {
    std::vector<float> alphas;
    for (const char* name : {"A", "B", "Plain", "C"}) alphas.push_back(system.Panel(name)->Mask()->Alpha());
    return alphas;
  };
  for (const char* name : {"A", "B", "Plain"}) {
    system.ShowUI(Ask(name));
    Run(0.3f);
  }
  EXPECT_THAT(masks(), ElementsAre(0, 0, 1, 1));
  // Both masks are at 0 already. Setting them to 1 makes it visible which of them jumps to 0 and
  // which one fades.
  system.Panel("A")->Mask()->SetAlpha(1);
  system.Panel("B")->Mask()->SetAlpha(1);
  system.ShowUI(Ask("C"));
  // "A" is at 0 at once. "B" is the nearest panel below whose mask may change, so it still has 1
  // and fades. "C" starts at 0 and fades in.
  EXPECT_THAT(masks(), ElementsAre(0, 1, 1, 0))
      << "The masks of panels further below must change immediately, without a fade.";
  Run(0.3f);
  EXPECT_THAT(masks(), ElementsAre(0, 0, 1, 1));
  system.HideUI("C");
  Run(0.3f);
  // Without "C", the mask of "B" returns, while "A" below it stays at 0.
  EXPECT_THAT(masks(), ElementsAre(0, 1, 1, 0));
}

TEST_F(PanelSystemTest, GroupsFadeOnlyIfTheirAlphaChanges) {
  const Ref<TestPanel> panel = system.Panel("Shop");
  panel->SetMaskGroupAlpha(false, true);
  // The mask has only begun to fade out and still counts as visible, so the call that shows it has no
  // effect.
  panel->SetMaskGroupAlpha(true, true);
  Run(0.2f);
  EXPECT_EQ(panel->Mask()->Alpha(), 0);
  // The mask is at 0 now, so this call does start a fade. The change without a fade 0.05 s later
  // must stop it, or the alpha would rise again.
  panel->SetMaskGroupAlpha(true, true);
  Run(0.05f);
  panel->SetMaskGroupAlpha(false, false);
  Run(0.2f);
  EXPECT_EQ(panel->Mask()->Alpha(), 0);

  panel->SetMainGroupAlpha(false, true);
  Run(0.05f);
  // Sets the alpha to 1 at once but, unlike the mask above, doesn't stop the fade that is running.
  panel->SetMainGroupAlpha(true);
  EXPECT_EQ(panel->Main()->Alpha(), 1);
  Run(0.2f);
  EXPECT_EQ(panel->Main()->Alpha(), 0) << "The previous fade must go on.";
  // This panel has no groups at all, and changing its mask must do no harm.
  Scene::Create("Bare")->Add<TestPanel>()->SetMaskGroupAlpha(false, true);
}

TEST_F(PanelSystemTest, RoutineHostIsNotMadeAgainAfterItsEnd) {
  // The first call creates the object, which is named after its class and persists. Later calls
  // return the same host.
  const Ref<SystemHostEvent> host = SystemHostEvent::Instance();
  EXPECT_EQ(host->Object().Name(), "SystemHostEvent");
  EXPECT_TRUE(host->Object().IsPersistent());
  EXPECT_EQ(SystemHostEvent::Instance(), host);
  const Ref<UISystemHostEvent> other = UISystemHostEvent::Instance();
  EXPECT_EQ(other->Object().Name(), "UISystemHostEvent");
  other->Object().DestroyNow();
  // After its destruction the host isn't created again, and the other type of host is unaffected.
  // Only a restart allows a new one.
  EXPECT_FALSE(UISystemHostEvent::Instance());
  EXPECT_TRUE(SystemHostEvent::Instance());
  Restart();
  EXPECT_TRUE(UISystemHostEvent::Instance());
}

}  // namespace
}  // namespace tansy::Osprey::UI
