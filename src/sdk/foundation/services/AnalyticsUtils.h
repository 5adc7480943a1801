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
  /// Does nothing for a purchase without a price.
  static void TrackActivityEvent(const std::string& label, const std::string& catalog, float value, bool iap);

  // Called when an in-app message is shown, tapped or closed. Nothing is sent.
  static void InAppMessage_Displayed(const std::string& /*id*/, const std::string& /*catalog*/) {}
  static void InAppMessage_Clicked(const std::string& /*id*/, const std::string& /*catalog*/) {}
  static void InAppMessage_Clicked(const std::string& /*id*/, const std::string& /*catalog*/,
                                   const std::string& /*payId*/, const std::string& /*cost*/) {}
  static void InAppMessage_Dismissed(const std::string& /*id*/) {}

 private:
  /// Joins keys and values to a text such as "a,1,c,x-y,". Commas inside values become dashes.
  static std::string ConvertKeyValueData(const Pairs& pairs);
};

}  // namespace tansy::Osprey::Analytics
