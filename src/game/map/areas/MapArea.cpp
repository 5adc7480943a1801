#include "game/map/areas/MapArea.h"

#include "game/map/areas/AreaConfig.h"
#include "game/map/scene/MapManager.h"
#include "game/shell/user/UserModel.h"

namespace tansy {

COMPONENT(MapArea)

void MapArea::Init(std::shared_ptr<const AreaItem> item, Ref<MapManager> manager) {
  item_ = std::move(item);
  manager_ = manager;
}

bool MapArea::IsActive() const { return item_->IsActive(*manager_->User); }

}  // namespace tansy
