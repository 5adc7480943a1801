#pragma once

#include <string>

#include "base/OrderedMap.h"

namespace tansy::Osprey::Analytics {

/// Sends analytics through the service SDK. Nothing here ever fails to its caller.
class AnalyticsUtils {
 public:
  /// Pairs in the order in which they were added; empty values are left out.
  using Pairs = OrderedMap<std::string, std::string>;

  static void TrackEvent(const std::string& eventName, const Pairs& pairs = {});
  static void TrackActivityStart(const std::string& label, const std::string& catalog);
  static void TrackActivityStep(const std::string& label, int step);
  static void TrackActivityEnd(const std::string& label);
  /// A purchase without a price is not sent.
  static void TrackActivityEvent(const std::string& label, const std::string& catalog, float value, bool iap);

  // Called when an in-app message is shown, touched and closed. Nothing is sent.
  static void InAppMessage_Displayed(const std::string& /*id*/, const std::string& /*catalog*/) {}
  static void InAppMessage_Clicked(const std::string& /*id*/, const std::string& /*catalog*/) {}
  static void InAppMessage_Clicked(const std::string& /*id*/, const std::string& /*catalog*/,
                                   const std::string& /*payId*/, const std::string& /*cost*/) {}
  static void InAppMessage_Dismissed(const std::string& /*id*/) {}

 private:
  /// "a,1,c,x-y,": commas inside values become dashes.
  static std::string ConvertKeyValueData(const Pairs& pairs);
};

}  // namespace tansy::Osprey::Analytics
