#pragma once

#include <string>

#include "sdk/foundation/services/AnalyticsUtils.h"

namespace tansy {

/// Sends events of the game to the analytics service. For currencies, `value` is the amount that was spent or
/// earned, and `currentValue` the balance afterwards. An activity, such as a limited-time event, is reported
/// with a start, steps and an end.
class AnalyticsUtil {
 public:
  using Text = const std::string&;
  using Pairs = Osprey::Analytics::AnalyticsUtils::Pairs;

  /// Reports an event. Does nothing if the type is empty.
  static void TrackEvent(Text type, const Pairs& dictionary);
  static void TrackEvent(Text category, Text action, Text label, int value);
  static void trackMainLine(Text label, int value);
  /// Adds `inc` to the reported number of times that the player has done a core action, such as a merge. Call
  /// `commitCoreAction` afterwards to complete the report.
  static void recordCoreAction(Text label, int inc);
  static void commitCoreAction(Text label);
  static void trackActivityStart(Text label, Text catalog = "");
  static void trackActivityStep(Text label, int step);
  static void trackActivityEnd(Text label);
  /// Reports an event of an activity. If `iap` is true, the event is a purchase, and only reported if its
  /// price `value` is above 0.
  static void trackActivityEvent(Text label, Text catalog, float value, bool iap);
  static void spendVirtualCurrency(Text virtualCurrencyName, Text itemid, int value, int currentValue);
  static void earnVirtualCurrency(Text virtualCurrencyName, Text itemid, int value, int currentValue);
  static void trackScreenStart(Text levelName);
  static void trackScreenEnd(Text levelName);
  static void TrackRetentionStep(int stepId, Text stepName);
};

}  // namespace tansy
