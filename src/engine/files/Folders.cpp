#include "engine/files/Folders.h"

#include <filesystem>

#include "base/Errors.h"
#include "base/Log.h"
#include "base/RunState.h"
#include "engine/core/Engine.h"
#include "engine/files/Files.h"

namespace tansy {

namespace {

/// Takes away other users' access to the folder.
void MakePrivate(const std::string& folder) {
  std::error_code error;
  std::filesystem::permissions(folder, std::filesystem::perms::owner_all, error);
}

/// The folders that the engine was started with, without a "/" at the end.
struct RunFolders {
  RunFolders() : persistent(Engine::Options().persistentFolder), data(Engine::Options().contentFolder) {
    for (std::string* path : {&persistent, &data})
      while (path->size() > 1 && path->ends_with('/')) path->pop_back();
    shipped = data + "/shipped";
    // A folder that exists already may hold other things, which others may need.
    if (!persistent.empty() && !Files::IsTaken(persistent) && Files::MakeFolder(persistent))
      MakePrivate(persistent);
  }
  std::string persistent, data, shipped;
};

RunState<RunFolders> Paths;

/// Returns the path of `name` in the persistent folder. If there is already something of another kind at this
/// path, such as a link, it is renamed first.
std::string Own(const std::string& name, std::filesystem::file_type kind) {
  std::string path = Folders::Persistent() + "/" + name;
  std::error_code error;
  const std::filesystem::file_type found = std::filesystem::symlink_status(path, error).type();
  if (found == kind || found == std::filesystem::file_type::not_found) return path;
  // After an error of the disk, this may be the player's progress.
  if (found == std::filesystem::file_type::none) Folders::RefuseToStart(path, error.message());
  Folders::SetAside(path, "it is of another kind than the game needs");
  return path;
}

}  // namespace

const std::string& Folders::Persistent() {
  // With an empty path, files would be written to the root folder of the machine.
  if (Paths->persistent.empty()) throw UsageError("The run was started without a folder to keep files in.");
  return Paths->persistent;
}
std::string Folders::OwnFile(const std::string& name) {
  return Own(name, std::filesystem::file_type::regular);
}
std::string Folders::OwnFolder(const std::string& name) {
  std::string path = Own(name, std::filesystem::file_type::directory);
  if (Files::MakeFolder(path)) MakePrivate(path);
  return path;
}
void Folders::RefuseToStart(const std::string& path, const std::string& problem) {
  throw UsageError(
      "Your progress in " + path + " can't be opened: " + problem +
      ".\nCheck that the file is yours and that the disk isn't full, and start the game again. To begin "
      "anew or to restore a backup, quit the game and move the folder " +
      Persistent() + " away first.");
}
void Folders::SetAside(const std::string& path, const std::string& problem) {
  const std::optional<std::string> aside = Files::SetAside(path);
  if (!aside) RefuseToStart(path, problem);
  Log::Error("[Folders] " + path + " can't be used: " + problem + ". It was set aside as " + *aside + ".");
}
const std::string& Folders::Data() { return Paths->data; }
const std::string& Folders::Shipped() { return Paths->shipped; }

}  // namespace tansy
