/*
 * Builds a grid of buttons on a canvas of its own and connects them to the skeletal animation.
 * `OnFrame` compares the current skeletal data with the data the buttons were made for, and a
 * difference replaces the whole grid. The first column holds the skins, the next four hold the
 * animations, and the last one resets tracks and pose.
 */
#include "toolkit/devtools/SkeletonAnimationTest.h"

#include <utility>

#include "engine/assets/Assets.h"
#include "engine/core/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"

namespace tansy {

COMPONENT(SkeletonAnimationTest)
MEMBERS_OF(SkeletonAnimationTest, width, height, dis)

namespace {

/// A column with a button for each animation. A press plays the animation once.
struct AnimationColumn {
  const char* label;
  bool beginsInSetupPose;
  bool clearsTracks;
  /// Whether the first pose is shown in the same frame as the press.
  bool showsAtOnce;
};
// The buttons keep references to these entries, which works because the array lives as long as the
// program.
constexpr AnimationColumn AnimationColumns[] = {
    {"Anim_", false, false, false},
    {"Anim_Clear_", false, true, false},
    {"Anim_Pose_", true, true, false},
    {"Anim_Pose_Render_", true, true, true},
};

void Play(SkeletalAnim& skeleton, const std::string& animation, const AnimationColumn& how) {
  if (how.beginsInSetupPose) skeleton.SetToSetupPose();
  // Tracks are cleared before `Play`, as clearing them afterwards would remove the new animation
  // too.
  if (how.clearsTracks) skeleton.ClearTracks();
  skeleton.Play(0, animation, false);
  if (how.showsAtOnce) skeleton.Advance(0);
}

}  // namespace

void SkeletonAnimationTest::OnFrame() {
  // Without buttons the grid is built even if the data is null, so the reset buttons still appear.
  if (!skeleton_ || (buttons_ && shown_ == skeleton_->Data())) return;
  OnDeactivate();
  shown_ = skeleton_->Data();
  ShowButtons();
}

void SkeletonAnimationTest::OnDeactivate() {
  // `buttons_` becomes null here, which makes the next `OnFrame` build the grid again.
  if (buttons_) std::exchange(buttons_, nullptr)->Destroy();
}

void SkeletonAnimationTest::ShowButtons() {
  constexpr int AboveAll = 10000;
  buttons_ = Scene::Create("SkeletonAnimationTest");
  buttons_->Add<Canvas>()->SetSortingOrder(AboveAll);
  int column = 0, row = 0;
  if (shown_)
    for (const auto& [name, skin] : shown_->skins)
      AddButton(column, row++, "Skin_" + name, [this, name = name] { skeleton_->SetSkin(name); });
  for (const AnimationColumn& how : AnimationColumns) {
    ++column;
    row = 0;
    if (shown_)
      for (const auto& [name, animation] : shown_->animations)
        AddButton(column, row++, how.label + name,
                  [this, name = name, &how] { Play(*skeleton_, name, how); });
  }
  ++column;
  AddButton(column, 0, "ClearTracks", [this] { skeleton_->ClearTracks(); });
  // The engine doesn't blend animations, so an empty animation has the same effect as a cleared track.
  AddButton(column, 1, "SetEmptyAnimations", [this] { skeleton_->ClearTracks(); });
  AddButton(column, 2, "SetToSetupPose", [this] { skeleton_->SetToSetupPose(); });
}

void SkeletonAnimationTest::AddButton(int column, int row, const std::string& label,
                                      std::function<void()> press) {
  const Ref<SceneObject> button = Assets::Instantiate("PlainButton", buttons_->GetNode());
  if (!button) return;
  button->SetName(label);
  const Ref<Rect> rect = button->GetRect();
  const Vec2 upperLeft(0, 1);
  rect->SetAnchors(upperLeft, upperLeft);
  rect->SetPivot(upperLeft);
  rect->SetSize(Vec2(width, height));
  // The anchor is the upper left corner and y points up, so lower rows have a smaller y. With the
  // default sizes, column 2 and row 3 give (410, -160).
  rect->SetAnchoredPos({dis + static_cast<float>(column * width), -dis - static_cast<float>(row * height)});
  if (const Ref<Text> text = button->GetInChildren<Text>()) text->SetText(label);
  button->Get<Button>()->Clicked.Add(this, std::move(press));
}

}  // namespace tansy
