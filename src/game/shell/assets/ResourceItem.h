#pragma once

#include <string>

namespace tansy {

enum class ResourceType { Text, Json, Bin, Texture, Template };

/// One file that ResourceManagerSingleton is to load, and the name that it gets there.
struct ResourceItem {
  std::string name;
  ResourceType type = ResourceType::Text;
  std::string url;
  bool isEncrypted = false;
};

}  // namespace tansy
