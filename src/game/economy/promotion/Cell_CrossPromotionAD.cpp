/*
 * Fills a reusable carousel cell with a remote picture, reports taps with the cell's current
 * index, and places and scales the cell by its scroll position.
 */
#include "game/economy/promotion/Cell_CrossPromotionAD.h"

#include <cmath>

#include "sdk/foundation/assets/RemoteTextureSystem.h"

namespace tansy {

using Osprey::Common::RemoteTextureSystem;

COMPONENT(Cell_CrossPromotionAD)
MEMBERS_OF(Cell_CrossPromotionAD, image, button)

void Cell_CrossPromotionAD::Initialize(const std::function<void(int)>& clicked) {
  // Cells are reused, so without this guard each reuse would add another handler and one tap would
  // be reported several times.
  if (std::exchange(isInitialized_, true)) return;
  button->Clicked.Add(this, [this, clicked] { clicked(DataIndex()); });
}

void Cell_CrossPromotionAD::UpdateContent(const ItemData_CrossPromotionAD& entry) {
  if (!imagePath.empty() && imagePath == entry.Path) return;
  // Make the image transparent, so that a reused cell does not show the previous game while the
  // new picture loads.
  image->SetColor({0, 0, 0, 0});
  imagePath = entry.Path;
  // Ignore the picture if the cell already shows another game when the picture is loaded.
  RemoteTextureSystem::LoadTextureAsync(entry.Path, [self = Ref<Cell_CrossPromotionAD>(this),
                                                     path = entry.Path](std::shared_ptr<Texture> texture) {
    if (!self || self->imagePath != path) return;
    self->image->SetSprite(RemoteTextureSystem::Texture2DToSprite(std::move(texture)));
    self->image->SetColor({1, 1, 1, 1});
  });
}

void Cell_CrossPromotionAD::UpdatePosition(float position) {
  // Position 0.5 is the middle. With a parent 1000 wide and a cell 500 wide, 0.75 gives x = 250
  // and scale 0.9; from one cell width away the scale stays at 0.8.
  const float x = (position - 0.5f) * Object().Parent()->GetRect()->Size().x;
  GetNode().SetLocalPosition({x, 0, 0});
  GetNode().SetLocalScale(1 - 0.2f * std::min(std::abs(x) / GetRect()->Size().x, 1.0f));
}

}  // namespace tansy
