/*
 * Checks the older CheckBox and the newer UI::UI_CheckBox, alone and in groups, and how each kind
 * draws its state. The group tests let `Boxes` build three boxes on a shared canvas, tap them by
 * name, and compare the notes in `happened` or the boxes that the group lists as on. The drawing
 * tests set up the looks of a single box first, have it drawn, and then switch it off to see the
 * other state.
 */
#include "base/Errors.h"
#include "engine/input/Input.h"
#include "engine/ui/InterfaceTest.h"
#include "game/widgets/inputs/CheckBox.h"
#include "game/widgets/inputs/UI_CheckBox.h"

namespace tansy::OspreyCore {
namespace {

using Lines = std::vector<std::string>;

class CheckBoxTest : public InterfaceTest {
 protected:
  /// Makes three check boxes and adds them to `group`. Only the first one is on.
  template <class Box>
  std::vector<Ref<Box>> Boxes(Ref<CheckBoxGroupBase> group) {
    std::vector<Ref<Box>> boxes;
    for (const std::string name : {"A", "B", "C"}) {
      // The boxes stand side by side so that a tap meets only one of them: the x positions are
      // -300, 0 and 300 for zero, one and two boxes made so far.
      const Ref<Image> image =
          AddBox(name, canvas, Red, {300.0f * static_cast<float>(boxes.size()) - 300, 0});
      boxes.push_back(image->Object().Add<Box>());
      boxes.back()->Set(name == "A", false);
      boxes.back()->SetGroup(group);
      // The listener comes last, after the state and the group are set, so that `happened` holds
      // only what a test causes itself. It copies `name`, because the loop variable is gone when a
      // tap calls it.
      boxes.back()->onValueChanged.Add(this, [this, name](bool on) { Note(name + (on ? " on" : " off")); });
    }
    return boxes;
  }
  static Lines NamesOfThoseOn(const CheckBoxGroupBase& group) {
    Lines names;
    for (const Ref<CheckBoxBase>& box : group.ActiveToggles()) names.push_back(box->Name());
    return names;
  }

  Ref<SceneObject> canvas = AddCanvas("Canvas");
};

TEST_F(CheckBoxTest, ChoosingABoxSwitchesTheOthersOfItsGroupOff) {
  const Ref<CheckBoxGroup> group = canvas->Add<CheckBoxGroup>();
  const auto boxes = Boxes<CheckBox>(group);
  Tap("B");
  Tap("B");
  // Tapping the older box again leaves it on, but reports "B on" a second time. The newer kind
  // stays silent in the same case.
  EXPECT_EQ(happened, (Lines{"A off", "B on", "B on"}));

  // The group can switch all its boxes off although it doesn't allow switching off. That rule
  // restrains only taps, and the call must not change it.
  group->SetAllTogglesOff();
  EXPECT_FALSE(group->AnyTogglesOn() || group->allowSwitchOff());

  // A check box doesn't belong to its group while it is hidden.
  boxes[2]->Object().SetActive(false);
  EXPECT_THROW(group->NotifyToggleOn(boxes[2]), ArgumentError);
  boxes[2]->Object().SetActive(true);
  Tap("C");
  EXPECT_EQ(NamesOfThoseOn(*group), Lines{"C"});
}

TEST_F(CheckBoxTest, TapCantSwitchOffABoxOfTheNewerGroup) {
  const Ref<UI::UI_CheckBoxGroup> group = canvas->Add<UI::UI_CheckBoxGroup>();
  const auto boxes = Boxes<UI::UI_CheckBox>(group);
  Tap("C");
  Tap("C");
  // The second tap on C changes nothing and isn't reported.
  EXPECT_EQ(happened, (Lines{"A off", "C on"}));

  // C is still on here. With this setting, B joins C instead of replacing it, and the second taps
  // on B and C still switch nothing off, so both remain.
  group->SetAllowSwitchOff(true);
  for (const char* name : {"B", "B", "C"}) Tap(name);
  EXPECT_EQ(NamesOfThoseOn(*group), (Lines{"B", "C"}));
  // Without a group, a tap can switch the box off again.
  boxes[1]->SetGroup(nullptr);
  Tap("B");
  EXPECT_FALSE(boxes[1]->isChecked());
}

TEST_F(CheckBoxTest, BoxShownAgainDoesntReplaceTheNewChoice) {
  // Box A is on when it is hidden. B is chosen meanwhile, so A must come back switched off rather
  // than win over B.
  const auto leaveAndReturn = [this](const auto& boxes, const CheckBoxGroupBase& group) {
    boxes[0]->Object().SetActive(false);
    Tap("B");
    boxes[0]->Object().SetActive(true);
    EXPECT_EQ(NamesOfThoseOn(group), Lines{"B"});
    // Both rounds use the names A, B and C at the same places. The old boxes must be gone before
    // the second round taps "B".
    for (const auto& box : boxes) box->Object().DestroyNow();
  };
  const Ref<CheckBoxGroup> group = canvas->Add<CheckBoxGroup>();
  leaveAndReturn(Boxes<CheckBox>(group), *group);
  const Ref<UI::UI_CheckBoxGroup> later = canvas->Add<UI::UI_CheckBoxGroup>();
  leaveAndReturn(Boxes<UI::UI_CheckBox>(later), *later);
}

TEST_F(CheckBoxTest, BoxShrinksUnderTheFingerAndReturnsInFullSize) {
  const Ref<CheckBox> box = Boxes<CheckBox>(nullptr)[0];
  const Vec2 finger = MiddleOf(box->Object());
  // The finger is never lifted in this test. Hiding the box has to end the press by itself, or the
  // box would come back at 0.8 of its size.
  Input::Press(0, finger);
  Run(0.4f);
  EXPECT_FLOAT_EQ(box->GetNode().LocalScale().x, 0.8f);
  box->Object().SetActive(false);
  box->Object().SetActive(true);
  EXPECT_FLOAT_EQ(box->GetNode().LocalScale().x, 1);
}

TEST_F(CheckBoxTest, PictureShowsTheStateWithItsOptions) {
  const auto paint = [](Pixel color) { return Sprite::Whole(std::make_shared<Texture>(8, 8, color)); };
  const Ref<UI::UI_CheckBox> box = Scene::Create("Box", canvas->GetNode())->Add<UI::UI_CheckBox>();
  // White takes on the colour of the options, so seeing green proves that the picture and its tint
  // were both applied. The blue picture has no tint of its own here.
  box->m_checkedSprite = paint({255, 255, 255, 255});
  box->m_unCheckedSprite = paint({0, 0, 255, 255});
  box->m_useSpriteAdvanceOptions = true;
  box->m_CheckSpriteOptions.m_Color = Green;
  box->GenerateByShowType();
  box->SynchronousRectTransformToChild();
  // The listener is added before `Refresh`, to show that drawing the state again isn't reported as
  // a change.
  box->onValueChanged.Add(this, [this](bool) { Note("told"); });
  box->Refresh();
  EXPECT_EQ(SeenAt({0, 0}), "green");
  EXPECT_EQ(happened, Lines{});
  box->SetIsChecked(false);
  EXPECT_EQ(SeenAt({0, 0}), "blue");
}

TEST_F(CheckBoxTest, OlderBoxUsesTheOptionsOfEachState) {
  const Ref<Image> image = AddBox("Box", canvas, Red);
  const Ref<CheckBox> box = image->Object().Add<CheckBox>();
  box->m_CheckBoxType = CheckBox::CheckBoxType::eSprite;
  box->CheckSpriteAdvancedOptions = ReadRecord<ImageAdvancedOptions>(
      Json::Parse(R"({"mUsingAdvancedOptions": true, "mColor": "#00ff00"})"));
  // Only the colour is set here, not the switch that the JSON above turns on for the other state.
  // The image therefore keeps the green it already has.
  box->UnCheckSpriteAdvancedOptions.m_Color = Blue;
  box->ForceRefresh();
  EXPECT_EQ(image->GetColor(), Green);
  box->SetIsOn(false);
  EXPECT_EQ(image->GetColor(), Green) << "The options must have no effect while they are switched off.";
}

TEST_F(CheckBoxTest, FigureShowsTheStateBySkinAndAnimation) {
  const Ref<UI::UI_CheckBox> box = Scene::Create("Box", canvas->GetNode())->Add<UI::UI_CheckBox>();
  box->m_CheckBoxShowType = UI::UI_CheckBox::CheckBoxShowType::eSkeletal;
  box->m_SkeletalData = std::make_shared<SkeletalData>();
  box->m_SkeletalCheckedSkinName = "Bright";
  box->m_SkeletalUnCheckedAnimationName = "sleep";
  box->m_useSkeletalAdvanceOptions = true;
  box->m_UnCheckedSkeletalOptions.m_Freeze = true;
  box->GenerateByShowType();
  // The figure is fetched only now because `GenerateByShowType` prepares the object that carries
  // it, according to the show type chosen above.
  const Ref<SkeletalGraphic> figure = box->PrototypeObjectTransform()->Get<SkeletalGraphic>();
  box->Refresh();
  EXPECT_EQ(figure->Data(), box->m_SkeletalData);
  EXPECT_EQ(figure->Skin(), "Bright");
  box->SetIsChecked(false);
  EXPECT_EQ(figure->Skin(), "");
  EXPECT_EQ(figure->CurrentAnimation(), "sleep");
  // The freeze option belongs to the unchecked state. It stops the figure by a time scale of 0,
  // while "sleep" remains its current animation.
  EXPECT_EQ(figure->TimeScale(), 0);
}

}  // namespace
}  // namespace tansy::OspreyCore
