/*
 * Checks how views of board items are pooled: taken, returned, reused and made in advance. The
 * tests spawn views below a scene object of their own, hand them back, and count what waits below
 * the pool's root. They also destroy objects at awkward moments, when a view is in the pool or
 * still on its way.
 */
#include <algorithm>

#include "game/board/record/MergeItemData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/view/MergeItem.h"
#include "game/shell/assets/AssetSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class AssetSystemTest : public GameTest {
 protected:
  AssetSystem& assets = AssetSystem::Instance();
  const Ref<SceneObject> board = Scene::Create("board");

  Ref<MergeItem> NewView(const std::string& item) {
    const Ref<MergeItem> view = assets.SpawnMergeItem(item, board->GetNode());
    view->ItemData = MergeItemData::Create(item, {1, 1});
    return view;
  }
  /// Returns the number of views for this item that are in the pool.
  static auto Waiting(const std::string& item) {
    // This relies on free views being direct children of the pool's root that bear the name of
    // their item.
    return std::ranges::count_if(UISystem::Instance().poolRootTran->Children(),
                                 [&](const Ref<Node>& child) { return child->Name() == item; });
  }
};

TEST_F(AssetSystemTest, FreeViewsOfAnItemAreKeptAndReused) {
  std::vector<Ref<MergeItem>> views;
  for (int i = 0; i < 7; ++i) views.push_back(NewView("A_b9"));
  views[0]->GetNode().SetLocalPosition({3, 4, 0});
  for (const Ref<MergeItem>& view : views) {
    assets.UnspawnMergeItem(view, true);
    // A view that is returned twice must not take up two places in the pool. Otherwise, fewer than
    // six different views would be waiting below.
    if (view != views.back()) assets.UnspawnMergeItem(view, true);
  }
  EXPECT_EQ(Waiting("A_b9"), 6);

  const Ref<MergeItem> again = assets.SpawnMergeItem("A_b9", board->GetNode());
  // The view that was returned first is handed out first. It comes back at position zero and
  // inactive, so the caller has to activate it.
  EXPECT_EQ(again, views[0]);
  EXPECT_EQ(again->GetNode().LocalPosition(), Vec3(0));
  EXPECT_FALSE(again->Object().ActiveSelf());
  assets.UnspawnMergeItem(again, false);
  // Six views were waiting and one was taken. Returning it with `false` doesn't put it back, so
  // five remain.
  EXPECT_EQ(Waiting("A_b9"), 5);

  ExpectError("[SpawnMergeItem] prefab name is null");
  EXPECT_FALSE(assets.SpawnMergeItem("", board->GetNode()));
  // An unknown item still gets a view, with a substitute icon, while an empty name gives none.
  EXPECT_EQ(assets.SpawnMergeItem("Nonsense", board->GetNode())->mainIconSprite->Name(), "Icon_Present");
}

TEST_F(AssetSystemTest, DestroyedViewIsNeverReused) {
  // Until the call of `Run`, everything happens in one frame. In this frame, references to a destroyed object
  // are still valid.
  const Ref<MergeItem> first = NewView("A_b9"), second = NewView("A_b9");
  for (const Ref<MergeItem>& view : {first, second}) assets.UnspawnMergeItem(view, true);
  first->Object().Destroy();
  // `first` was returned earlier, but the pool must skip it, although the reference to it still
  // looks valid in this frame.
  EXPECT_EQ(assets.SpawnMergeItem("A_b9", board->GetNode()), second);

  const Ref<SceneObject> effect = assets.SpawnUI("A_b9", board->GetNode());
  assets.UnspawnUI("A_b9", effect, 5);
  effect->Destroy();
  EXPECT_FALSE(assets.SpawnUI("A_b9", board->GetNode())->IsDestroyed());

  assets.SpawnMergeItemAsync("A_b9", board->GetNode(), [this](Ref<MergeItem>) { Note("a view for nobody"); });
  // The parent disappears before the view is ready, so the callback must not be called.
  board->Destroy();
  Run(0.1f);
  EXPECT_TRUE(happened.empty());
}

TEST_F(AssetSystemTest, ViewsForTheSavedBoardAreMadeWhileLoading) {
  const auto saved = MergeLevelManager::Instance().Find(MergeLevelManager::MapName_Main);
  for (int x = 1; x <= 8; ++x) saved->itemDataDict.Set({x, 90}, MergeItemData::Create("A_b9", {x, 90}));
  for (int x = 1; x <= 3; ++x) saved->itemDataDict.Set({x, 91}, MergeItemData::Create("A_b8", {x, 91}));
  assets.InitMergeItemOnLoading();
  // At most five views are made in advance for one item: eight saved items give five views, and
  // three give three.
  EXPECT_EQ(Waiting("A_b9"), 5);
  EXPECT_EQ(Waiting("A_b8"), 3);
}

}  // namespace
}  // namespace tansy
