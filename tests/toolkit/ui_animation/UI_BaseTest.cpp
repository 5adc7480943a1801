/*
 * Checks the entrance and exit animations of UI widgets and the manager that finds these
 * animations by name or description. A widget stores two descriptions; running one looks up its
 * record and plays the steps on the widget. Most tests interrupt or repeat animations and check
 * which position, scale, rotation and opacity the widget ends up with. The manager must be
 * initialised after the test content is in place, and the last test runs the shipped animations
 * instead of the test data.
 */
#include "base/Log.h"
#include "base/Numbers.h"
#include "engine/assets/ContentTest.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "toolkit/ui_animation/GameActionManager.h"
#include "toolkit/ui_animation/UI_Base.h"

namespace tansy::OspreyCore {
namespace {

using Lines = std::vector<std::string>;

/// The animations that the tests choose from. "comes" moves a widget to the right within a second, three
/// times. "goes" moves it up within two seconds. The name "In" and the description "goes" occur twice on
/// purpose.
constexpr const char* Actions = R"({"type": "GameActions", "m_Actions": [
  {"m_Name": "In", "m_Description": "comes", "m_Action": {"loopTime": 3, "tweenList": [
    {"type": "Action_Transform_Move", "position": [10, 0, 0], "easeType": "Linear"}]}},
  {"m_Name": "Out", "m_Description": "goes", "m_Action": {"tweenList": [
    {"type": "Action_Transform_Move", "position": [0, 10, 0], "duration": 2, "easeType": "Linear"}]}},
  {"m_Name": "In", "m_Description": "same name"},
  {"m_Name": "Other", "m_Description": "goes"},
  {"m_Name": "PopIn", "m_Description": "pops in", "m_Action": {"tweenList": [
    {"type": "ActionScale", "scale": [0.7, 0.7, 1], "relative": false, "from": true}]}},
  {"m_Name": "Vanish", "m_Description": "vanishes", "m_Action": {"tweenList": [
    {"type": "ActionScale", "scale": [0, 0, 1], "relative": false},
    {"type": "Action_Transform_Rotate", "rotation": [0, 0, 90], "from": false, "isParallel": true},
    {"type": "Action_CanvasGroup_Fade", "opacity": 0, "relative": false, "isParallel": true}]}}]})";

class UI_BaseTest : public ContentTest {
 protected:
  // The base class is constructed first, so the content exists before `panel` is created and
  // before the manager loads the records.
  UI_BaseTest() : ContentTest({{"data/GameActions.json", Actions}}) {
    GameActionManager::InitWhenEngineStart();
    // The widgets placed below the panel are positioned relative to its rectangle.
    panel->MakeRect();
  }

  Ref<UI_Base> MakeWidget(std::string in, std::string out, Ref<Node> parent) {
    const Ref<SceneObject> object = Scene::Create("widget", parent);
    // A start at (1,1) instead of the origin makes a wrong return to zero visible.
    object->GetRect()->SetAnchoredPos({1, 1});
    const Ref<UI_Base> widget = object->Add<UI_Base>();
    widget->enterActionDescription_ = std::move(in);
    widget->outActionDescription_ = std::move(out);
    return widget;
  }
  static std::string Place(const Ref<UI_Base>& widget) {
    const Vec2 place = widget->GetRect()->AnchoredPos();
    return NumberText(place.x) + "," + NumberText(place.y);
  }

  Ref<SceneObject> panel = Scene::Create("panel");
};

TEST_F(UI_BaseTest, NewAnimationReplacesTheRunningOneFromTheFirstPosition) {
  const Ref<UI_Base> widget = MakeWidget("comes", "goes", panel->GetNode());
  // The exit covers 10 units in 2 s, so after 0.5 s the widget is 2.5 above its start.
  EXPECT_FLOAT_EQ(widget->RunOutAction(false), 2);
  Engine::Step(0.5f);
  EXPECT_EQ(Place(widget), "1,3.5");
  EXPECT_FLOAT_EQ(widget->RunEnterAction(false), 1)
      << "The result must be the duration of one repetition, not of all three.";
  // The entrance puts the widget back at its first position at once, before a frame has passed.
  // Otherwise each interruption would shift it a little further.
  EXPECT_EQ(Place(widget), "1,1");
  Engine::Step(0.5f);
  EXPECT_EQ(Place(widget), "6,1") << "The exit animation still moves the widget.";
  // Restarting the entrance also begins at (1,1): 0.1 s at 10 units per second gives 2.
  widget->RunEnterAction(false);
  Engine::Step(0.1f);
  EXPECT_EQ(Place(widget), "2,1");
}

TEST_F(UI_BaseTest, WithoutAnAnimationNothingMoves) {
  // These are an empty description, one without a record, and one whose record has no steps.
  for (const char* description : {"", "unknown", "same name"}) {
    const Ref<UI_Base> widget = MakeWidget(description, description, panel->GetNode());
    // The position has changed since the widget was made, and a run without steps must not take it
    // back.
    widget->GetRect()->SetAnchoredPos({5, 5});
    EXPECT_EQ(widget->RunEnterAction(false), 0);
    EXPECT_EQ(Place(widget), "5,5");
    EXPECT_EQ(widget->isOutActionVaild(), widget->isEnterActionInvaild());
    // Both queries give true for the description without a record and false for the other two,
    // whatever their names suggest. An empty description is a valid choice.
    EXPECT_EQ(widget->isOutActionVaild(), std::string(description) == "unknown") << description;
  }
}

TEST_F(UI_BaseTest, LayoutGroupDecidesTheWidgetsPosition) {
  panel->Add<HorizontalLayout>();
  std::vector<Ref<UI_Base>> widgets;
  for (int i = 0; i < 3; ++i) {
    widgets.push_back(MakeWidget("pops in", "goes", panel->GetNode()));
    widgets.back()->GetRect()->SetSize({10, 10});
  }
  const auto places = [&widgets] { return Lines{Place(widgets[0]), Place(widgets[1]), Place(widgets[2])}; };
  // Widgets 10 wide and high lie side by side, so their centres are at 5, 15 and 25.
  const Lines inARow{"5,-5", "15,-5", "25,-5"};
  // In the first round the entrance starts before the layout has placed the widgets, so the
  // position at that moment must not be restored later. In the second round the exit has moved
  // them away.
  for (const char* show : {"before the first layout", "after an exit"}) {
    for (const Ref<UI_Base>& widget : widgets) widget->RunEnterAction(false);
    Run(1.1f);
    EXPECT_EQ(places(), inARow) << show;
    for (const Ref<UI_Base>& widget : widgets) widget->RunOutAction(false);
    // The exit takes 2 s, so the next entrance interrupts it halfway.
    Run(1);
    EXPECT_NE(places(), inARow);
  }
  widgets[0]->RunEnterAction(false);
  widgets[1]->RunEnterAction(false);
  // The first widget now takes 20 units, which puts the centre of the second at 20 + 5 = 25.
  widgets[0]->GetRect()->SetSize({20, 10});
  Run(1.1f);
  EXPECT_EQ(Place(widgets[1]), "25,-5")
      << "The layout ignores a size that changed during the entrance animation.";
}

TEST_F(UI_BaseTest, SecondEntranceRestoresTheWidget) {
  for (const char* entrance : {"pops in", ""})
    for (const float watched : {0.5f, 1.5f}) {
      const Ref<UI_Base> widget = MakeWidget(entrance, "vanishes", panel->GetNode());
      const Ref<CanvasGroup> group = widget->Object().Add<CanvasGroup>();
      // This scale is set before the first entrance, so 2 and not 1 is the value to return to.
      widget->GetNode().SetLocalScale(2);
      widget->RunEnterAction(false);
      Run(0.5f);
      widget->RunOutAction(false);
      Run(watched);
      EXPECT_LT(widget->GetNode().LocalScale().x, 2);
      widget->RunEnterAction(false);
      Run(1.1f);
      EXPECT_EQ(widget->GetNode().LocalScale(), Vec3(2));
      EXPECT_NEAR(widget->GetNode().LocalEuler().z, 0, 0.001f);
      EXPECT_EQ(group->Alpha(), 1);
    }
}

TEST_F(UI_BaseTest, ValuesSetByCodeBetweenTwoShowsStay) {
  const Ref<UI_Base> widget = MakeWidget("pops in", "vanishes", panel->GetNode());
  const Ref<CanvasGroup> group = widget->Object().Add<CanvasGroup>();
  widget->RunOutAction(false);
  Run(1.1f);
  // The exit is over, so these values are a deliberate choice of the calling code and replace the
  // ones remembered from before. The rotation isn't set here and must therefore return from 90
  // degrees to 0.
  group->SetAlpha(0.4f);
  widget->GetNode().SetLocalScale(0.5f);
  widget->RunEnterAction(false);
  Run(1.1f);
  EXPECT_EQ(group->Alpha(), 0.4f);
  EXPECT_EQ(widget->GetNode().LocalScale().x, 0.5f);
  EXPECT_NEAR(widget->GetNode().LocalEuler().z, 0, 0.001f)
      << "The entrance animation must reset the rotation, which only the exit animation changes.";
}

TEST_F(UI_BaseTest, EntranceRunsInTheWholeBranchExceptHiddenWidgets) {
  const Ref<UI_Base> top = MakeWidget("comes", "", panel->GetNode());
  const Ref<UI_Base> below = MakeWidget("comes", "", top->GetNode());
  const Ref<UI_Base> hidden = MakeWidget("comes", "", top->GetNode());
  hidden->Object().SetActive(false);
  // With true, the call reaches the widgets below as well and returns 0 here, although the
  // animation of `top` lasts a second. The hidden widget keeps its place.
  EXPECT_EQ(top->RunEnterAction(true), 0);
  Engine::Step(0.5f);
  EXPECT_EQ((Lines{Place(top), Place(below), Place(hidden)}), (Lines{"6,1", "6,1", "1,1"}));
}

TEST_F(UI_BaseTest, FirstRecordOfANameOrDescriptionCounts) {
  Lines repeated;
  const Log::Listener before =
      Log::SetListener([&repeated](LogLevel, std::string_view text) { repeated.emplace_back(text); });
  GameActionManager& manager = GameActionManager::Instance();
  // Builds the lookup tables again, this time with a listener that records the messages about
  // repeated names and descriptions.
  manager.InitFindDic();
  Log::SetListener(before);
  EXPECT_EQ(repeated,
            (Lines{"GameAction 名称重复:In (this name is taken; the first record counts)",
                   "GameAction 描述重复:goes (this description is taken; the first record counts)"}));
  // "goes" appears once for its two records, so six records give five descriptions.
  EXPECT_EQ(manager.GetAllActionsDescription(), (Lines{"comes", "goes", "same name", "pops in", "vanishes"}));
  EXPECT_EQ(manager.GetActionByName("In")->m_Description, "comes");
  EXPECT_EQ(manager.GetActionByDescription("goes")->m_Name, "Out");
  // A record whose description is taken can still be found by its name.
  EXPECT_EQ(manager.GetActionByName("Other")->m_Description, "goes");
  EXPECT_EQ(manager.GetActionByName(""), nullptr);
}

TEST_F(UI_BaseTest, EditorAddsAndDeletesRecords) {
  GameActionManager& manager = GameActionManager::Instance();
  // A new record is refused if either its name or its description is taken.
  EXPECT_EQ(manager.AddGameAction("In", "new"), nullptr);
  EXPECT_EQ(manager.AddGameAction("New", "comes"), nullptr);
  const GameActionManager::Record copy =
      manager.AddGameAction("New", "new", &manager.GetActionByName("Out")->m_Action);
  ASSERT_TRUE(copy);
  EXPECT_EQ(copy->m_Action.getActionCount(), 1);
  // The steps are copied, not shared, so editing the new record leaves "Out" as it was.
  EXPECT_NE(copy->m_Action.tweenList_[0], manager.GetActionByName("Out")->m_Action.tweenList_[0]);
  // The false results don't mean that nothing happened: both records are gone afterwards. "goes"
  // stays in the list because "Out" still has it, and 6 + 1 - 2 records leave 5.
  EXPECT_FALSE(manager.DeleteGameActionByDescription("comes"));
  EXPECT_FALSE(manager.DeleteGameActionByName("Other"));
  EXPECT_EQ(manager.GetAllActionsDescription(), (Lines{"goes", "same name", "pops in", "vanishes", "new"}));
  EXPECT_EQ(manager.GameActionsData()->m_Actions.size(), 5u);
}

// Based on `EngineTest` and not on `ContentTest`, so the records above don't replace the shipped
// ones.
class ShippedActionsTest : public EngineTest {};

TEST_F(ShippedActionsTest, EveryShippedActionRunsWithoutErrors) {
  GameActionManager::InitWhenEngineStart();
  const Lines& descriptions = GameActionManager::Instance().GetAllActionsDescription();
  EXPECT_FALSE(descriptions.empty());
  for (const std::string& description : descriptions) {
    const GameActionManager::Record record =
        GameActionManager::Instance().GetActionByDescription(description);
    const Ref<SceneObject> widget = Scene::Create(description);
    EXPECT_GT(record->m_Action.getActionCount(), 0) << description;
    EXPECT_LT(record->m_Action.Run(widget).LoopDuration(), 1) << description;
  }
  // The numbers agree only if no description is used twice.
  EXPECT_EQ(descriptions.size(), GameActionManager::Instance().GameActionsData()->m_Actions.size());
  // One loop of each animation takes less than a second, so errors from its steps have reached the
  // log by then.
  Run(1);
  EXPECT_EQ(log, Lines());
}

}  // namespace
}  // namespace tansy::OspreyCore
