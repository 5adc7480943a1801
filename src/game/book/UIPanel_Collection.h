#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Toggle.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

struct CollectionFrameData;
class MergeItemChain;
class UI_BookToggle_Item;
class UI_CollectionsScene;
class UIDrag_Collection;

/// The collection book. Its first half has every chain of the board, a page for each kind of things, with a
/// present behind each thing that the player has made. The second half has the areas of the town.
class UIPanel_Collection : public UIPanelBase {
 public:
  using FrameRef = std::shared_ptr<CollectionFrameData>;

  Ref<Text> t_Title;
  Ref<Button> btn_Close;
  /// The two halves.
  Ref<Toggle> toggle_Prop, toggle_Scene;
  Ref<SceneObject> propRoot, sceneRoot, propRedPoint, sceneRedPoint;
  Ref<UIDrag_Collection> wrapContent;
  /// Holds the bookmarks.
  Ref<ToggleGroup> bookToggleTran;
  Ref<ScrollView> scrollRect;
  Ref<Node> grid_Scene;
  /// How high a chain is, apart from its things, and each row of four of them.
  float frameLineDefaultHeight = 160, frameLineHeight = 200;

  /// The chains that stand in the book, by the term of their name, in the order of the table.
  OrderedMap<std::string, std::shared_ptr<MergeItemChain>> NeedJoinCollectionDict;
  std::vector<FrameRef> frameDataArray;
  /// By page.
  OrderedMap<std::string, std::vector<FrameRef>> allItems;
  OrderedMap<std::string, Ref<UI_BookToggle_Item>> toggleItems;
  std::string nowBookType;
  std::vector<Ref<UI_CollectionsScene>> collectionSceneList;
  /// The chains with a present, by the term of their name.
  static inline RunState<OrderedMap<std::string, FrameRef>> claimedItemDict;

  void OnCreate() override;
  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnDispose() override;
  void ClickBtnClose();

  void ChangeBookType(const std::string& bookType);
  /// All presents of this chain were opened: the next one with a present comes into view.
  void TryRemoveFrameDict(const std::string& frameTitle);

  HAS_MEMBERS(UIPanel_Collection)

 private:
  void InitCollectionData();
  void InitFrameData();
  void CreateToogle();
  void InitView();
  /// Fills the list with the open page.
  void CreateCollectionsFrame();

  void AddClaimedFrame();
  /// Something was found while the book is open, or another saved game came from the cloud.
  void RefreshItemByFrame();
  /// The first chain of the page that has a present; -1 without one.
  int32_t GetNextClaimableIndex() const;
  void SliderToFrame(bool animate);
  /// The bookmarks'; below, those of the two halves.
  void RefreshRedPoint();
  void RefreshPropRedPointState(const std::string& hasNews);
  void RefreshSceneRedPointState(const std::string& hasNews);

  void IintCollectionScene();
  void RefreshCollectionScene();
  /// The first area whose reward waits, else the first of all.
  int32_t GetIndexCollectionsScene() const;
  void LocalPosition();
};

}  // namespace tansy
