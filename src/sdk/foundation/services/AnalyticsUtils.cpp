/*
 * Passes analytics calls on to `KestrelSdk`, each through `Send`, which guards it against errors.
 * Event data is first flattened to a single text, and reports without an event name or without a
 * price for a purchase are dropped before they reach the SDK.
 */
#include "sdk/foundation/services/AnalyticsUtils.h"

#include "base/Guard.h"
#include "base/Utf.h"
#include "sdk/foundation/bridge/KestrelSdk.h"

namespace tansy::Osprey::Analytics {

namespace {

template <class Call>
void Send(const Call& call) {
  // The SDK instance is fetched inside the guarded call, so an error while getting it is handled
  // like an error in the report itself.
  RunGuarded("[AnalyticsUtils] A report", [&call] { call(KestrelSdk::Instance()); });
}

}  // namespace

std::string AnalyticsUtils::ConvertKeyValueData(const Pairs& pairs) {
  std::string text;
  for (const auto& [key, value] : pairs)
    if (!value.empty()) text += key + "," + ReplaceAll(value, ",", "-") + ",";
  return text;
}

void AnalyticsUtils::TrackEvent(const std::string& eventName, const Pairs& pairs) {
  if (!eventName.empty())
    Send([&](KestrelSdkBase& sdk) {
      sdk.TrackEvent(std::string(Trim(eventName)), ConvertKeyValueData(pairs));
    });
}
void AnalyticsUtils::TrackActivityStart(const std::string& label, const std::string& catalog) {
  Send([&](KestrelSdkBase& sdk) { sdk.TrackActivityStart(label, catalog); });
}
void AnalyticsUtils::TrackActivityStep(const std::string& label, int step) {
  Send([&](KestrelSdkBase& sdk) { sdk.TrackActivityStep(label, step); });
}
void AnalyticsUtils::TrackActivityEnd(const std::string& label) {
  Send([&](KestrelSdkBase& sdk) { sdk.TrackActivityEnd(label); });
}
void AnalyticsUtils::TrackActivityEvent(const std::string& label, const std::string& catalog, float value,
                                        bool iap) {
  // A purchase with value 0 is dropped, but an event with value 0 that isn't a purchase is sent.
  if (!iap || !(value <= 0))
    Send([&](KestrelSdkBase& sdk) { sdk.TrackActivityEvent(label, catalog, value, iap); });
}

}  // namespace tansy::Osprey::Analytics
