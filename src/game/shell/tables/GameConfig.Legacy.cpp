// Functions for an older format of the tables, which had a separate version for each test group of players.

#include "game/shell/tables/GameConfig.h"

#include <algorithm>

#include "base/Numbers.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"

namespace tansy {

std::string GameConfig::GroupFile() const { return Folders::Persistent() + "/group.db"; }

// A missing file is read as empty text, which holds no number. `groupID` handles results that
// aren't a valid group.
int GameConfig::ReadLocalGroupId() const {
  int id = -1;
  TryParseInt32(Files::Read(GroupFile()).value_or(""), id);
  return id;
}
void GameConfig::WriteLocalGroupId(int id) const { Files::Write(GroupFile(), std::to_string(id)); }

int GameConfig::groupID() {
  // -1 means that the group hasn't been read yet. The result is cached, so a later
  // `WriteLocalGroupId` doesn't change it. Ids outside `CONF_VERSIONS` become 0: with three
  // versions, 2 is kept and 3 becomes 0.
  if (_groupID == -1) {
    _groupID = ReadLocalGroupId();
    if (_groupID < 0 || _groupID >= static_cast<int>(CONF_VERSIONS.size())) _groupID = 0;
  }
  return _groupID;
}

int GameConfig::confVersion() {
  if (_confVersion == -1) {
    _confVersion = CONF_VERSIONS[static_cast<size_t>(groupID())];
    // The folder is only searched if no group file exists; otherwise the version of the group
    // applies.
    if (!Files::Exists(GroupFile()) && Files::FolderExists(_newConfRootPath))
      _confVersion = NewestConfVersion(_confVersion);
  }
  return _confVersion;
}

// Leaves at most one file in the folder. With 5.dat, 7.dat and 6.dat listed in this order, 7
// replaces 5, whose file is deleted, and then 6.dat is deleted as older.
int GameConfig::NewestConfVersion(int shipped) {
  const auto path = [this](const std::string& file) { return _newConfRootPath + "/" + file; };
  std::string newest;
  int version = 0;
  for (const std::string& file : Files::List(_newConfRootPath, "*.dat")) {
    int number = 0;
    const bool isNewer =
        TryParseInt32(file.substr(0, file.size() - 4), number) && (newest.empty() || number > version);
    // `old` is the file to delete: the previous newest if this one replaces it, otherwise this
    // file. It is empty for the first accepted file.
    const std::string old = isNewer ? std::exchange(newest, file) : file;
    if (isNewer) version = number;
    if (!old.empty()) Files::Delete(path(old));
  }
  if (newest.empty()) return shipped;
  const bool isKnown = std::find(CONF_VERSIONS.begin(), CONF_VERSIONS.end(), version) != CONF_VERSIONS.end();
  // An older version is still used if `CONF_VERSIONS` contains it. With 8 shipped, 7 is returned
  // if listed; otherwise its file is deleted and 8 is returned.
  if (version == shipped || (version < shipped && !isKnown)) {
    Files::Delete(path(newest));
    return shipped;
  }
  return version;
}

std::string GameConfig::GetEditorConfigPath(const std::string& name) {
  return Folders::Data() + "/ConfCreator/Config/" + name + ".conf";
}

}  // namespace tansy
