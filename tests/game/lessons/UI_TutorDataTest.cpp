/*
 * Checks the data behind the tutorials without starting the game: how tutorials are added,
 * renamed, cloned and deleted by name, and what `CheckMember` reports about steps with wrong
 * values. Both tests read their steps from JSON, so the choice of step class by `type` is covered,
 * too.
 */
#include <gtest/gtest.h>

#include "base/Json.h"
#include "game/lessons/BasicSteps.h"
#include "game/lessons/UI_TutorData.h"

namespace tansy {
namespace {

TEST(UI_TutorDataTest, NamesStayUniqueAndCopiesAreIndependent) {
  auto data = ReadRecord<UI_TutorData>(Json::Parse(
      R"({"tutorials": [{"Name": "A", "steps": [{"type": "UI_TutorStart"}, {"type": "UI_TutorEnd", "EndAlpha": 0.5}]}]})"));
  EXPECT_TRUE(data.AddTutorAtomData("B", ""));
  EXPECT_FALSE(data.AddTutorAtomData("A", ""));
  EXPECT_FALSE(data.RenameTutorAtomData("B", "A", ""));
  // A tutorial may keep its own name, which doesn't count as a duplicate.
  EXPECT_TRUE(data.RenameTutorAtomData("B", "B", "Nothing so far."));
  EXPECT_FALSE(data.CloneAndAddTutorAtomDataByName("A", "B", ""));
  ASSERT_TRUE(data.CloneAndAddTutorAtomDataByName("A", "C", ""));
  // The cast to a reference throws if the clone has lost the class of its step.
  const auto& copy = dynamic_cast<UI_TutorEnd&>(*data.GetTutorAtomData("C")->steps.at(1));
  EXPECT_EQ(copy.EndAlpha_, 0.5f);
  dynamic_cast<UI_TutorEnd&>(*data.GetTutorAtomData("A")->steps.at(1)).EndAlpha_ = 1;
  EXPECT_EQ(copy.EndAlpha_, 0.5f);
  EXPECT_TRUE(data.DeleteTutorData("A"));
  EXPECT_FALSE(data.DeleteTutorData("A"));
  // "B" and "C" remain. The refused calls must not have added anything.
  EXPECT_EQ(data.tutorials.size(), 2u);
}

// The mistakes are matched by position. The fourth step has a `ControlName`, but searching by path
// needs `ControlPath`. Cells count from 1, so [0, 1] is off the board. The last step shows that a
// drag needs no bag control unless `DragToBag` is set, and a valid step reports an empty text.
TEST(UI_TutorDataTest, InvalidStepReportsItsMistake) {
  const auto data = ReadRecord<UI_TutorData>(Json::Parse(R"({"tutorials": [{"Name": "A", "steps": [
      {"type": "UI_TutorDelayTime", "DelayTime": -1},
      {"type": "UI_TutorShowTips", "AutoGoNextTutorTime": 0, "CanTouchGoNextTutor": false},
      {"type": "UI_TutorTouchUIObjet", "ControlName": "btn_Buy"},
      {"type": "UI_TutorTouchUIObjet", "WindowName": "UIPanel_Merge", "mControlFindType": "ePath", "ControlName": "btn_Buy"},
      {"type": "UI_TutorClickAreaUI"},
      {"type": "UI_TutorMergeClick", "ClickMapPos": [0, 1]},
      {"type": "UI_TutorMergeClick", "MaskAddLeft": -1},
      {"type": "UI_TutorMergeDrag", "DragToBag": true},
      {"type": "UI_TutorMergeDrag"}]}]})"));
  std::vector<std::string> mistakes;
  for (const auto& step : data.tutorials.front().steps) mistakes.push_back(step->CheckMember());
  EXPECT_EQ(mistakes, (std::vector<std::string>{
                          "延迟时间不能为负数! (DelayTime is below 0)",
                          "展示永远不会结束! (neither time nor tap ends it)",
                          "窗体名称非法 (WindowName is empty)",
                          "控件路径非法 (ControlPath is empty)",
                          "控件路径非法 (ControlPath is empty)",
                          "点击位置非法 (ClickMapPos is below 1, or TargetItemNameList is empty)",
                          "遮罩区域扩展非法 (a MaskAdd value is below 0)",
                          "背包UI控件名称非法 (BagControlName is empty)",
                          "",
                      }));
}

}  // namespace
}  // namespace tansy
