#pragma once

#include <string>

namespace tansy {

enum class ResourceType { Text, Json, Bin, Texture, Template };

/// A file to be loaded by `ResourceManagerSingleton`, and the name by which its content can be read later.
/// Unused by this game.
struct ResourceItem {
  std::string name;
  ResourceType type = ResourceType::Text;
  std::string url;
  bool isEncrypted = false;
};

}  // namespace tansy
