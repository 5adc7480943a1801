/*
 * Forwards the game's analytics calls to the service SDK and keeps no state of its own. Most
 * methods wrap one SDK call in a lambda and hand it to `Send`, which fetches the SDK instance,
 * runs the lambda at once and drops standard exceptions. Both `TrackEvent` overloads and
 * `TrackRetentionStep` call the SDK directly, so an exception thrown there reaches their caller.
 */
#include "game/shell/services/AnalyticsUtil.h"

#include "sdk/foundation/bridge/KestrelSdk.h"

namespace tansy {

using Osprey::Analytics::AnalyticsUtils;

namespace {

/// Sends a report. Exceptions are ignored, since a failed report must not affect the game.
template <class Report>
void Send(const Report& report) {
  // `Instance()` is called inside the `try` too, so an exception thrown while getting the SDK is
  // dropped like one from the report itself.
  try {
    report(Osprey::KestrelSdk::Instance());
  } catch (const std::exception&) {
  }
}

}  // namespace

void AnalyticsUtil::TrackEvent(Text type, const Pairs& dictionary) {
  if (!type.empty()) AnalyticsUtils::TrackEvent(type, dictionary);
}
void AnalyticsUtil::TrackEvent(Text category, Text action, Text label, int value) {
  Osprey::KestrelSdk::Instance().TrackEvent(category, action, label, value);
}
void AnalyticsUtil::trackMainLine(Text label, int value) {
  // The lambdas in these methods capture their arguments by reference. That works because `Send`
  // runs them before it returns; a report that is queued for later would need copies.
  Send([&](auto& sdk) { sdk.TrackMainLine(label, value); });
}
void AnalyticsUtil::recordCoreAction(Text label, int inc) {
  Send([&](auto& sdk) { sdk.RecordCoreAction(label, inc); });
}
void AnalyticsUtil::commitCoreAction(Text label) {
  Send([&](auto& sdk) { sdk.CommitCoreAction(label); });
}
void AnalyticsUtil::trackActivityStart(Text label, Text catalog) {
  Send([&](auto& sdk) { sdk.TrackActivityStart(label, catalog); });
}
void AnalyticsUtil::trackActivityStep(Text label, int step) {
  Send([&](auto& sdk) { sdk.TrackActivityStep(label, step); });
}
void AnalyticsUtil::trackActivityEnd(Text label) {
  Send([&](auto& sdk) { sdk.TrackActivityEnd(label); });
}
void AnalyticsUtil::trackActivityEvent(Text label, Text catalog, float value, bool iap) {
  // With `value` 0, an ordinary event is still sent, but a purchase is dropped.
  if (!iap || value > 0) Send([&](auto& sdk) { sdk.TrackActivityEvent(label, catalog, value, iap); });
}
void AnalyticsUtil::spendVirtualCurrency(Text virtualCurrencyName, Text itemid, int value, int currentValue) {
  Send([&](auto& sdk) { sdk.SpendVirtualCurrency(virtualCurrencyName, itemid, value, currentValue, ""); });
}
void AnalyticsUtil::earnVirtualCurrency(Text virtualCurrencyName, Text itemid, int value, int currentValue) {
  Send([&](auto& sdk) { sdk.EarnVirtualCurrency(virtualCurrencyName, itemid, value, currentValue); });
}
void AnalyticsUtil::trackScreenStart(Text levelName) {
  Send([&](auto& sdk) { sdk.TrackScreenStart(levelName); });
}
void AnalyticsUtil::trackScreenEnd(Text levelName) {
  Send([&](auto& sdk) { sdk.TrackScreenEnd(levelName); });
}
void AnalyticsUtil::TrackRetentionStep(int stepId, Text stepName) {
  Osprey::KestrelSdk::Instance().TrackRetentionStep(stepId, stepName);
}

}  // namespace tansy
