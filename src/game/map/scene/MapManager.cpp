#include "game/map/scene/MapManager.h"

#include "engine/core/SceneObject.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/areas/MapArea.h"
#include "game/shell/start/GameLoader.h"
#include "game/shell/user/UserModel.h"

namespace tansy {

COMPONENT(MapManager)

void MapManager::OnCreate() { *_instance = this; }

void MapManager::LoadResouce() {
  const std::string map = EnumText(User->CurrentMap());
  const auto& areas = AreaConfig::Current().items;
  for (size_t i = 0; i < areas.size(); ++i) {
    if (areas[i]->MapType == map) {
      const Ref<MapArea> area = Object().Add<MapArea>();
      area->Init(areas[i], this);
      mapArea.Set(areas[i]->id, area);
    }
    GameLoader::SetLoadingProgress(0.5f + 0.1f * static_cast<float>(i + 1) / static_cast<float>(areas.size()),
                                   0);
  }
}

}  // namespace tansy
