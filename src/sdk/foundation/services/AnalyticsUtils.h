#pragma once

#include <string>

#include "base/OrderedMap.h"

namespace tansy::Osprey::Analytics {

/// Sends analytics through the service SDK. Errors are logged and never reach the caller.
class AnalyticsUtils {
 public:
  /// Keys and values in the order in which they were added. Empty values are not sent.
  using Pairs = OrderedMap<std::string, std::string>;

  static void TrackEvent(const std::string& eventName, const Pairs& pairs = {});
  static void TrackActivityStart(const std::string& label, const std::string& catalog);
  static void TrackActivityStep(const std::string& label, int step);
  static void TrackActivityEnd(const std::string& label);
  /// Reports that something happened in an activity, such as a special offer. If `iap` is true, it was a
  /// purchase, and `value` is its price. Purchases with a price of 0 are not reported.
  static void TrackActivityEvent(const std::string& label, const std::string& catalog, float value, bool iap);

  // Functions that are called when an in-app message is shown, tapped or closed. They send nothing.
  static void InAppMessage_Displayed(const std::string& /*id*/, const std::string& /*catalog*/) {}
  static void InAppMessage_Clicked(const std::string& /*id*/, const std::string& /*catalog*/) {}
  static void InAppMessage_Clicked(const std::string& /*id*/, const std::string& /*catalog*/,
                                   const std::string& /*payId*/, const std::string& /*cost*/) {}
  static void InAppMessage_Dismissed(const std::string& /*id*/) {}

 private:
  /// Joins keys and values to a text like "a,1,c,x-y,". Commas inside values are replaced with dashes.
  static std::string ConvertKeyValueData(const Pairs& pairs);
};

}  // namespace tansy::Osprey::Analytics
