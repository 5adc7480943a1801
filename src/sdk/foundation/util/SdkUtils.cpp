#include "sdk/foundation/util/SdkUtils.h"

#include <algorithm>

#include "base/Errors.h"
#include "engine/core/App.h"
#include "engine/core/SceneObject.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/graphics/Texture.h"
#include "engine/ui/Interface.h"

namespace tansy::Osprey {

COMPONENT(LowMemoryRelease)

void LowMemoryRelease::OnCreate() { Object().Persist(); }
void LowMemoryRelease::OnBegin() { App::LowMemory().Add(this, &LowMemoryRelease::Release); }
// Nothing has to be unloaded here: an asset is freed as soon as it isn't used any more.
void LowMemoryRelease::Release() { Log::Info("[LowMemoryRelease] The device runs short of memory."); }

void ScreenShotUtil::CaptureCamera(Ref<Camera> camera, const Area& rect,
                                   const std::function<void(const std::string& path)>& callback,
                                   const std::string& pictureName) {
  // Only the size of `rect` is used. The picture always shows the camera's whole view.
  const std::shared_ptr<Texture> picture = Interface::Capture(
      camera, std::max(1, static_cast<int>(rect.width)), std::max(1, static_cast<int>(rect.height)));
  const std::string folder = Folders::OwnFolder("ScreenShot");
  const std::string name = (pictureName.empty() ? "tempScreenShot" : pictureName) + ".png";
  const std::string path = Files::PathInside(folder, name).value_or(folder + "/tempScreenShot.png");
  if (!Files::Write(path, picture->EncodePng())) throw Error("The picture " + path + " can't be written.");
  if (callback) callback(path);
}

}  // namespace tansy::Osprey
