#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/RecyclingView.h"

namespace tansy {

class UI_CrossPromotionAD_Tab;

/// One of the other games.
struct ItemData_CrossPromotionAD {
  /// The address of its picture.
  std::string Path;
  /// Its name in the store.
  std::string Package;
};

/// What the carousel and its cells share.
struct Context_CrossPromotionAD {
  int SelectedIndex = -1;
  std::function<void(int)> OnCellClicked;
  std::vector<Ref<UI_CrossPromotionAD_Tab>> AllTabs;
  std::vector<std::string> AllPackages;
};

/// The picture of one game in the carousel: large in the middle, smaller to the sides.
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
  /// Of the picture that it shows.
  std::string imagePath;
};

}  // namespace tansy
