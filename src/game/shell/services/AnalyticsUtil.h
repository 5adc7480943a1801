#pragma once

#include <string>

#include "sdk/foundation/services/AnalyticsUtils.h"

namespace tansy {

/// What the game reports of its play. Values of currencies are the amount that moved and the
/// balance after it; an activity is a span with a beginning, steps and an end.
class AnalyticsUtil {
 public:
  using Text = const std::string&;
  using Pairs = Osprey::Analytics::AnalyticsUtils::Pairs;

  /// Nothing for an empty type.
  static void TrackEvent(Text type, const Pairs& dictionary);
  static void TrackEvent(Text category, Text action, Text label, int value);
  static void trackMainLine(Text label, int value);
  /// So many more of a core action; the commit closes what was reported of it.
  static void recordCoreAction(Text label, int inc);
  static void commitCoreAction(Text label);
  static void trackActivityStart(Text label, Text catalog = "");
  static void trackActivityStep(Text label, int step);
  static void trackActivityEnd(Text label);
  /// A purchase without a price is not sent.
  static void trackActivityEvent(Text label, Text catalog, float value, bool iap);
  static void spendVirtualCurrency(Text virtualCurrencyName, Text itemid, int value, int currentValue);
  static void earnVirtualCurrency(Text virtualCurrencyName, Text itemid, int value, int currentValue);
  static void trackScreenStart(Text levelName);
  static void trackScreenEnd(Text levelName);
  static void TrackRetentionStep(int stepId, Text stepName);
};

}  // namespace tansy
