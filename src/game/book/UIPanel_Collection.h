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

/// The collection book. One tab lists all item chains, with a page for each kind of items and a present to
/// open for each item that the player has made. The other tab lists the areas of the town.
class UIPanel_Collection : public UIPanelBase {
 public:
  using FrameRef = std::shared_ptr<CollectionFrameData>;

  Ref<Text> t_Title;
  Ref<Button> btn_Close;
  /// The tab for items, and the tab for the town.
  Ref<Toggle> toggle_Prop, toggle_Scene;
  Ref<SceneObject> propRoot, sceneRoot, propRedPoint, sceneRedPoint;
  Ref<UIDrag_Collection> wrapContent;
  /// The parent of the bookmarks, which are the buttons that open the pages of the book.
  Ref<ToggleGroup> bookToggleTran;
  Ref<ScrollView> scrollRect;
  Ref<Node> grid_Scene;
  /// The height of the frame around a chain without its cells, and the height that each row of cells adds.
  float frameLineDefaultHeight = 160, frameLineHeight = 200;

  /// The chains listed in the book, by the text key of their name. In the order of the table
  /// "MergeObjectConfig".
  OrderedMap<std::string, std::shared_ptr<MergeItemChain>> NeedJoinCollectionDict;
  std::vector<FrameRef> frameDataArray;
  /// The chains on each page of the book, by the kind of items on the page.
  OrderedMap<std::string, std::vector<FrameRef>> allItems;
  OrderedMap<std::string, Ref<UI_BookToggle_Item>> toggleItems;
  std::string nowBookType;
  std::vector<Ref<UI_CollectionsScene>> collectionSceneList;
  /// The chains that have presents to open, by the text key of their name.
  static inline RunState<OrderedMap<std::string, FrameRef>> claimedItemDict;

  void OnCreate() override;
  void OnInitUI() override;
  Routine OnShowUI() override;
  void OnDispose() override;
  void ClickBtnClose();

  void ChangeBookType(const std::string& bookType);
  /// Called when the player has opened a present and no other present of the chain is waiting. Scrolls to the
  /// first chain on the page that still has a present to open.
  void TryRemoveFrameDict(const std::string& frameTitle);

  HAS_MEMBERS(UIPanel_Collection)

 private:
  void InitCollectionData();
  void InitFrameData();
  void CreateToogle();
  void InitView();
  /// Fills the list with the chains of the current page.
  void CreateCollectionsFrame();

  void AddClaimedFrame();
  /// Looks for chains with presents to open, and updates all visible frames and the red points of the
  /// bookmarks.
  void RefreshItemByFrame();
  /// Returns the index of the first chain on the current page that has a present to open; -1 if there is
  /// none.
  int32_t GetNextClaimableIndex() const;
  void SliderToFrame(bool animate);
  /// Shows a red point on each bookmark whose page has a present to open.
  void RefreshRedPoint();
  /// Called when the refresh event "RefreshPropRedPointState" is raised. Shows the red point of the tab for
  /// items if `hasNews` is the string "true", and hides it otherwise. Also updates the presents on the page.
  void RefreshPropRedPointState(const std::string& hasNews);
  /// Called when the refresh event "RefreshSceneRedPointState" is raised. Shows the red point of the tab for
  /// the town if `hasNews` is the string "true", and hides it otherwise. Unused by this game.
  void RefreshSceneRedPointState(const std::string& hasNews);

  void IintCollectionScene();
  void RefreshCollectionScene();
  /// Returns the index of the first area whose reward can be claimed; 0 if there is none.
  int32_t GetIndexCollectionsScene() const;
  /// Scrolls the list of areas to the one that `GetIndexCollectionsScene` returns.
  void LocalPosition();
};

}  // namespace tansy
