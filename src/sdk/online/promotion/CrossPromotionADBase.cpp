/*
 * Loads the list of promoted games and prepares their pictures before the SDK asks for them.
 * `InitSystem` starts the request, whose response goes to `ParseConfig`. This stores the games and
 * counts down `pending_` through `OnPictureReady`, which reports to the SDK when the count reaches
 * zero. Later the SDK's event calls `ShowAD`, and `ShowFinish` ends the display.
 */
#include "sdk/online/promotion/CrossPromotionADBase.h"

#include "base/Guard.h"
#include "engine/web/WebRequest.h"
#include "sdk/foundation/assets/RemoteTextureSystem.h"
#include "sdk/foundation/assets/SystemHostEvent.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/bridge/KestrelSdkListener.h"
#include "sdk/online/promotion/PromotedApp.h"

namespace tansy {

using Osprey::KestrelSdk;
using Osprey::KestrelSdkListener;
using Osprey::Common::RemoteTextureSystem;

std::string CrossPromotionADCore::PackageName() const { return OwnPackageName(); }

void CrossPromotionADCore::InitSystem() {
  if (!ServiceAddress.empty())
    RequestConfigAsync(PackageName(), [this](const std::string& text) { ParseConfig(text); });
  // A repeated call requests the list again, but must not add a second listener, which would call
  // `ShowAD` twice per event.
  if (!std::exchange(hasAddListener_, true))
    KestrelSdkListener::OnCrossPromotionDisplayed->Add(this, [this] { ShowAD(); });
}

void CrossPromotionADCore::RequestConfigAsync(const std::string& packageName, Callback done) {
  Osprey::SystemHostEvent::Instance()->Start(RequestFromURL(packageName, std::move(done)));
}

// Takes its parameters by value, because the routine continues after the caller has returned, when
// references could be dangling.
Routine CrossPromotionADCore::RequestFromURL(std::string packageName, Callback done) {
  const std::shared_ptr<WebRequest> request =
      WebRequest::Post(ServiceAddress + "?package_name=" + packageName, std::string(),
                       {.headers = {{"Content-Type", "application/json"}}});
  co_await request;
  if (request->Succeeded()) done(request->Text());
}

void CrossPromotionADCore::ParseConfig(const std::string& text) {
  std::vector<CrossPromotionADInfo> infos;
  bool isListed = false;
  // Reads into local variables, so that an error halfway doesn't leave a partial list in
  // `CrossPromotionADInfos`.
  if (!RunGuarded("The list of promoted games", [&] {
        const Json json = Json::Parse(text);
        isListed = json["apps"].IsList();
        if (isListed) infos = ReadRecord<std::vector<CrossPromotionADInfo>>(json["apps"]);
      })) {
    initSuccess = false;
    return;
  }
  // A readable response without a list changes nothing, whereas an unreadable one also resets
  // `initSuccess`.
  if (!isListed) return;
  std::erase_if(infos, [](const CrossPromotionADInfo& info) { return !IsPackageName(info.package_name); });
  CrossPromotionADInfos = infos;
  // One more than there are pictures, because the last line also calls `OnPictureReady`. Without that call,
  // an empty list would never count as ready.
  pending_ = infos.size() + 1;
  for (const CrossPromotionADInfo& info : infos)
    if (RemoteTextureSystem::HasTextureCache(info.image))
      OnPictureReady();
    else
      RemoteTextureSystem::DownloadTextureAsync(info.image, [this] { OnPictureReady(); });
  OnPictureReady();
}

void CrossPromotionADCore::OnPictureReady() {
  // With two games, `pending_` starts at 3. The two pictures and the final call in `ParseConfig`
  // bring it to 0, in whatever order they finish.
  if (--pending_ > 0) return;
  initSuccess = true;
  KestrelSdk::Instance().CrossPromotionResPrepared();
}

void CrossPromotionADCore::ShowFinish() { KestrelSdk::Instance().CrossPromotionFinished(); }

}  // namespace tansy
