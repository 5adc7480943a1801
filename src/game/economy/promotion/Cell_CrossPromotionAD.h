#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/RecyclingView.h"

namespace tansy {

class UI_CrossPromotionAD_Tab;

/// An entry of the carousel: another game by the same studio.
struct ItemData_CrossPromotionAD {
  /// URL of the game's picture.
  std::string Path;
  /// Id of the game in the app store.
  std::string Package;
};

/// The state that the carousel shares with its cells.
struct Context_CrossPromotionAD {
  int SelectedIndex = -1;
  std::function<void(int)> OnCellClicked;
  std::vector<Ref<UI_CrossPromotionAD_Tab>> AllTabs;
  std::vector<std::string> AllPackages;
};

/// A cell of the carousel with the picture of a game. It is larger in the middle of the carousel than at the
/// sides.
class Cell_CrossPromotionAD : public RecyclingCell {
 public:
  Ref<Image> image;
  Ref<Button> button;

  void Initialize(const std::function<void(int)>& clicked);
  void UpdateContent(const ItemData_CrossPromotionAD& entry);
  void UpdatePosition(float position) override;

  HAS_MEMBERS(Cell_CrossPromotionAD)

 private:
  bool isInitialized_ = false;
  /// URL of the shown picture.
  std::string imagePath;
};

}  // namespace tansy
