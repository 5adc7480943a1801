#pragma once

#include "device/NativeSdk.h"
#include "engine/assets/ContentTest.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/util/SceneAttachment.h"

namespace tansy::Osprey {

/// Runs with the phone's service SDK started. The test defines the values of the remote configuration.
class SdkTest : public ContentTest {
 protected:
  explicit SdkTest(const std::string& remoteConfig = "{}")
      : ContentTest({{"device/remote_config.json", remoteConfig}}) {
    StartPhone();
  }
  void Restart(double secondsAway = 0) {
    device = nullptr;
    ContentTest::Restart(secondsAway);
    StartPhone();
  }
  void StartPhone() {
    SceneAttachment::AttachRoutine(KestrelSdk::Instance().InitAsync());
    Run(0.1f);
    device = NativeSdk::Get();
    noted_ = device->LoggedCalls().size();
  }
  /// Returns the calls that the simulated phone has logged since this function was last called.
  std::vector<std::string> Noted() {
    const std::vector<std::string>& all = device->LoggedCalls();
    const std::vector<std::string> fresh(all.begin() + static_cast<std::ptrdiff_t>(noted_), all.end());
    noted_ = all.size();
    return fresh;
  }

  std::shared_ptr<NativeSdk> device;

 private:
  size_t noted_ = 0;
};

}  // namespace tansy::Osprey
