#pragma once

#include <cstdint>

#include "base/EnumNames.h"
#include "engine/core/SceneObject.h"
#include "engine/tween/Curve.h"

namespace tansy {

class MapButtonEntryGroup;

/// What a row's buttons are seen through: as wide as one of them while the row is folded,
/// and as all of them together when it is unfolded.
class MapButtonEntryGroupContent : public Component {
 public:
  enum class State : int32_t { None, Collapsed, Collapsing, Expanding, Expanded };
  /// Seconds from one width to another.
  static constexpr float CHANGE_TIME = 0.6f;

  void Init(Ref<MapButtonEntryGroup> group, float itemWidth, Curve collapseSpeedCurve,
            Curve expandSpeedCurve);
  void Expand(int32_t childCount);
  void Collapse();
  /// An unfolded row grows or narrows to what it now holds.
  void RefreshAfterActiveEntriesChanged(int32_t childCount);

  State state() const { return _state; }
  bool TestState(State s) const { return _state == s; }
  void SetState(State s);

  /// At rest the component is disabled.
  void OnFrame() override;

 private:
  bool IsFolded() const { return TestState(State::Collapsed) || TestState(State::Collapsing); }
  void ChangeTo(float width, State moving);

  float _itemWidth = 0, _targetWidth = 0, _widthBeforeChange = 0;
  /// The first one falls from 1 to 0, the second one rises.
  Curve _collapseSpeedCurve, _expandSpeedCurve;
  Ref<MapButtonEntryGroup> _group;
  float _stateTime = 0;
  State _state = State::None;
};
ENUM_NAMES(MapButtonEntryGroupContent::State, None, Collapsed, Collapsing, Expanding, Expanded)

}  // namespace tansy
