/*
 * Looks up real content by the names and numbers that the game uses: a figure, faces and button
 * pictures. No files are supplied here, so a renamed or missing asset makes a test fail.
 */
#include "engine/core/Scene.h"
#include "engine/effects/SkeletalAnim.h"
#include "game/map/characters/CharacterUISkeletal.h"
#include "game/shell/assets/AssetUtility.h"
#include "game/shell/assets/CharacterHeadIconCollection.h"
#include "game/shell/tools/ExtensionTool.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

/// Tests the pictures of characters and the buttons that code requests by name.
class ShippedPeopleTest : public EngineTest {};

TEST_F(ShippedPeopleTest, FigureFaceAndAllButtonsExist) {
  const Ref<CharacterUISkeletal> place = Scene::Create("Place")->Add<CharacterUISkeletal>();
  // An unknown character is refused with `false`, which shows that the success below means
  // something.
  EXPECT_FALSE(place->UpdateView("C99_Nobody", "idle", true));
  ASSERT_TRUE(place->UpdateView("C1_Tansy", "idle", true));
  EXPECT_TRUE(place->Object().GetInChildren<SkeletalGraphic>());

  const auto faces =
      AssetUtility::InstantiatePrefab("CharacterHeadIcons")->Get<CharacterHeadIconCollection>();
  // Missing faces are replaced by the default icon, so index 0 has to differ from it to prove that
  // a face was found.
  EXPECT_NE(faces->GetHeadIcon(0, false), faces->GetHeadIcon(0, true));
  EXPECT_EQ(faces->GetHeadIcon(99, false), faces->headDefaultIcon);

  // The loop covers the values 0 to 15. The bound has to grow with the enum.
  for (int type = 0; type < 16; ++type)
    EXPECT_TRUE(ExtensionTool::GetBtnSprite(static_cast<MergeUIBtnType>(type))) << type;
}

}  // namespace
}  // namespace tansy
