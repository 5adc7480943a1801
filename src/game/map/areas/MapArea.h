#pragma once

#include <memory>

#include "engine/core/Component.h"

namespace tansy {

struct AreaItem;
class MapManager;

/// One area on the loaded map.
class MapArea : public Component {
 public:
  void Init(std::shared_ptr<const AreaItem> item, Ref<MapManager> manager);
  /// Whether it is open for the map's user.
  bool IsActive() const;

 private:
  std::shared_ptr<const AreaItem> item_;
  Ref<MapManager> manager_;
};

}  // namespace tansy
