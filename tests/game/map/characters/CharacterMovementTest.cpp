/*
 * Checks how a tap on a thing makes a character walk there and play its cutscene, in a small world
 * with one lane and one character. ThingAt builds the targets, and each cutscene notes its thing's
 * name in `happened` when it finishes, so the list shows which scenes played and in which order.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/ContentTest.h"
#include "engine/effects/Animator.h"
#include "engine/walk/WalkMesh.h"
#include "game/map/characters/CharacterMovement.h"
#include "game/story/cutscenes/CutscenePoint.h"

namespace tansy {
namespace {

class CharacterMovementTest : public ContentTest {
 protected:
  // The walk animation covers 3 units in its length of one second. This sets how far the character
  // must get in the test.
  CharacterMovementTest()
      : ContentTest(
            {{"data/Strider.json", R"({"states": {"Idle": {"loop": true},
                         "Walk": {"loop": true, "length": 1, "parts": {"": {"z": [[0, 0], [1, 3]]}}}}})"},
             {"templates/Strider.json", R"({"Animator": "Strider", "WalkAgent": {}, "BehaviourManager": {},
                         "CharacterMovement": {}, "CharacterUserInput": {}})"}}) {
    Scene::Create("Ground")->Add<WalkMesh>()->SetLanes({{{0, 0}, {9, 0}, 1}});
    strider_ = Assets::Instantiate("Strider");
    Run(0.1f);
  }
  Ref<SceneObject> ThingAt(const std::string& name, float x) {
    const Ref<SceneObject> thing = Scene::Create(name);
    thing->GetNode().SetPosition({x, 0, 0});
    const Ref<CutscenePoint> point = thing->Add<CutscenePoint>();
    point->Cutscenes = {thing->Add<Cutscene>()};
    // The name is captured as a copy, because the callback runs long after the reference passed to
    // ThingAt has ended.
    point->Cutscenes[0]->CutsceneFinished.Add(this, [this, name](Cutscene&) { Note(name); });
    return thing;
  }
  float Place() const { return strider_->GetNode().Position().x; }

  Ref<SceneObject> strider_;
};

TEST_F(CharacterMovementTest, TapSendsTheCharacterToAThingWhoseScenePlays) {
  const Ref<CharacterUserInput> finger = strider_->Get<CharacterUserInput>();
  finger->OnInteractableClick(ThingAt("Well", 6));
  Run(1);
  // One second at 3 units per second leads to about 3, halfway to the well at 6.
  EXPECT_NEAR(Place(), 2.8f, 0.4f) << "The character didn't walk as far as the steps of the animation.";
  // Send the character to another place before they reach the well. The well's scene must not play.
  finger->OnInteractableClick(ThingAt("Gate", 1));
  // Three seconds are enough to walk to either thing from about 2.8, so a scene at the well would
  // have had time to play.
  Run(3);
  EXPECT_NEAR(Place(), 1, 0.2f);
  EXPECT_EQ(happened, std::vector<std::string>{"Gate"});
  EXPECT_FALSE(strider_->Get<CharacterMovement>()->Animator()->GetBool("Walk"));
}

}  // namespace
}  // namespace tansy
