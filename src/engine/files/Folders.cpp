#include "engine/files/Folders.h"

#include "base/Errors.h"
#include "base/RunState.h"
#include "engine/core/Engine.h"
#include "engine/files/Files.h"

namespace tansy {

namespace {

/// The paths of one run, in the form that the rest appends "/..." to.
struct RunFolders {
  RunFolders() : persistent(Engine::Options().persistentFolder), data(Engine::Options().contentFolder) {
    for (std::string* path : {&persistent, &data})
      while (path->size() > 1 && path->ends_with('/')) path->pop_back();
    shipped = data + "/shipped";
    if (!persistent.empty()) Files::MakeFolder(persistent);
  }
  std::string persistent, data, shipped;
};

RunState<RunFolders> Paths;

}  // namespace

const std::string& Folders::Persistent() {
  // Else what is kept would land in the root of the machine's files.
  if (Paths->persistent.empty()) throw UsageError("The run was started without a folder to keep files in.");
  return Paths->persistent;
}
const std::string& Folders::Data() { return Paths->data; }
const std::string& Folders::Shipped() { return Paths->shipped; }

}  // namespace tansy
