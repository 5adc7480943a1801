#pragma once

#include <filesystem>
#include <string>

namespace tansy {

/// Removes the game's saved progress from this phone; accounts and the cloud stay. Call it between two runs.
inline void RemoveStore(const std::string& persistentFolder) {
  for (const char* file : {"store.db", "store.db-wal", "store.db-shm"})
    std::filesystem::remove(persistentFolder + "/device/" + file);
}

}  // namespace tansy
