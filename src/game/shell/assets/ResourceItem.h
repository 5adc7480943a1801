#pragma once

#include <string>

namespace tansy {

enum class ResourceType { Text, Json, Bin, Texture, Template };

/// A file for `ResourceManagerSingleton` to load, with the name under which it is kept. Unused by this game.
struct ResourceItem {
  std::string name;
  ResourceType type = ResourceType::Text;
  std::string url;
  bool isEncrypted = false;
};

}  // namespace tansy
