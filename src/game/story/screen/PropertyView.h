#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "base/Delegate.h"
#include "base/OrderedMap.h"
#include "engine/core/Clock.h"
#include "engine/core/Component.h"

namespace tansy {

/// An amount that the player has already, and that a counter does not show yet: its icon may
/// still be flying there.
template <class T>
class PropertyViewDelayInfo {
 public:
  PropertyViewDelayInfo(double activeTime, float delayTime, T value, bool delayTimeNotSure)
      : _activeTime(activeTime),
        _delayTime(delayTime),
        _value(std::move(value)),
        _delayTimeNotSure(delayTimeNotSure) {}

  /// Never falls due: whoever added it takes it away.
  bool DelayTimeNotSure() const { return _delayTimeNotSure; }
  const T& Value() const { return _value; }
  /// Whether it is due.
  bool Check() const { return !_delayTimeNotSure && Clock::UnscaledTime() >= _activeTime + _delayTime; }

 private:
  double _activeTime;
  float _delayTime;
  T _value;
  bool _delayTimeNotSure;
};

/// Base of the counters of the older top bar, which can hold amounts back. The time until
/// they show goes on while the game stands still.
template <class T>
class PropertyView : public Component {
 public:
  using Entry = std::shared_ptr<PropertyViewDelayInfo<T>>;

  Multicast<> onDelayInfoChanged;
  /// Some amounts fell due.
  Multicast<> onDelayComplete;

  /// Whether an amount is on its way that will arrive by itself.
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
  /// Whether it still needs the frames; at rest it costs them nothing.
  virtual bool IsBusy() const { return HasDelayInfo(); }

 private:
  OrderedSet<Entry> _delayInfo;
};

}  // namespace tansy
