#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "base/Delegate.h"
#include "base/OrderedMap.h"
#include "engine/core/Clock.h"
#include "engine/core/Component.h"

namespace tansy {

/// An amount that the player already owns but that a counter doesn't show yet, for example because its icon
/// is still flying there.
template <class T>
class PropertyViewDelayInfo {
 public:
  PropertyViewDelayInfo(double activeTime, float delayTime, T value, bool delayTimeNotSure)
      : _activeTime(activeTime),
        _delayTime(delayTime),
        _value(std::move(value)),
        _delayTimeNotSure(delayTimeNotSure) {}

  /// Whether it is unknown when the amount arrives. If true, the counter shows the amount only after the
  /// caller has called `RemoveDelayInfo`.
  bool DelayTimeNotSure() const { return _delayTimeNotSure; }
  const T& Value() const { return _value; }
  /// Whether the delay is over, so that the counter must show the amount now.
  bool Check() const { return !_delayTimeNotSure && Clock::UnscaledTime() >= _activeTime + _delayTime; }

 private:
  double _activeTime;
  float _delayTime;
  T _value;
  bool _delayTimeNotSure;
};

/// The base of the counters in the older top bar. A counter can delay amounts: it shows them only after some
/// time, which also passes while the game is paused. Unused by this game.
template <class T>
class PropertyView : public Component {
 public:
  using Entry = std::shared_ptr<PropertyViewDelayInfo<T>>;

  Multicast<> onDelayInfoChanged;
  /// Raised when the delay of at least one amount is over, so that the counter must show it.
  Multicast<> onDelayComplete;

  /// Whether there is a delayed amount that the counter will show automatically.
  bool HasDelayInfo() const {
    return std::any_of(_delayInfo.begin(), _delayInfo.end(),
                       [](const Entry& entry) { return !entry->DelayTimeNotSure(); });
  }
  const OrderedSet<Entry>& DelayInfo() const { return _delayInfo; }
  Entry AddDelayInfo(float delay, T value, bool notSure = false) {
    return AddDelayInfo(
        std::make_shared<PropertyViewDelayInfo<T>>(Clock::UnscaledTime(), delay, std::move(value), notSure));
  }
  Entry AddDelayInfo(Entry entry) {
    if (_delayInfo.Add(entry)) {
      SetEnabled(true);
      InvokeOnDelayInfosChanged();
    }
    return entry;
  }
  virtual bool RemoveDelayInfo(const Entry& entry) {
    const bool removed = _delayInfo.Remove(entry);
    if (removed) InvokeOnDelayInfosChanged();
    return removed;
  }
  void ClearDelayValues() {
    if (_delayInfo.Empty()) return;
    _delayInfo.Clear();
    InvokeOnDelayInfosChanged();
  }
  void InvokeOnDelayInfosChanged() { onDelayInfoChanged.Raise(); }

  void OnFrame() override {
    SetEnabled(IsBusy());
    std::vector<Entry> due;
    std::copy_if(_delayInfo.begin(), _delayInfo.end(), std::back_inserter(due),
                 [](const Entry& entry) { return entry->Check(); });
    if (due.empty()) return;
    for (const Entry& entry : due) _delayInfo.Remove(entry);
    onDelayComplete.Raise();
    InvokeOnDelayInfosChanged();
  }

 protected:
  /// Whether `OnFrame` is still needed. If not, the component disables itself.
  virtual bool IsBusy() const { return HasDelayInfo(); }

 private:
  OrderedSet<Entry> _delayInfo;
};

}  // namespace tansy
