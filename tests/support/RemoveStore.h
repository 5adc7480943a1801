#pragma once

#include <filesystem>
#include <string>

namespace tansy {

/// Deletes the saved game of this phone, but not the accounts and the cloud. Call it while the engine isn't
/// running.
inline void RemoveStore(const std::string& persistentFolder) {
  for (const char* file : {"store.db", "store.db-wal", "store.db-shm"})
    std::filesystem::remove(persistentFolder + "/device/" + file);
}

}  // namespace tansy
