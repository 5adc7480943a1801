#pragma once

#include <filesystem>
#include <string>

namespace tansy {

/// Removes all that the game has saved on this phone; its accounts and the cloud stay. Call it between two
/// runs.
inline void RemoveStore(const std::string& persistentFolder) {
  for (const char* file : {"store.db", "store.db-wal", "store.db-shm"})
    std::filesystem::remove(persistentFolder + "/device/" + file);
}

}  // namespace tansy
