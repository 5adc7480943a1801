#pragma once

#include <cstdint>

#include "base/EnumNames.h"
#include "engine/core/SceneObject.h"
#include "engine/tween/Curve.h"

namespace tansy {

class MapButtonEntryGroup;

/// The visible part of a row's buttons. As wide as one button while the row is folded, and as wide as all of
/// them when it is unfolded. Only the developers' scene `GalleryInputs` shows the map's button bar.
/// Unused by this game.
class MapButtonEntryGroupContent : public Component {
 public:
  enum class State : int32_t { None, Collapsed, Collapsing, Expanding, Expanded };
  /// Seconds that the row takes to fold or unfold.
  static constexpr float CHANGE_TIME = 0.6f;

  void Init(Ref<MapButtonEntryGroup> group, float itemWidth, Curve collapseSpeedCurve,
            Curve expandSpeedCurve);
  void Expand(int32_t childCount);
  void Collapse();
  /// Adjusts the width of an unfolded row to its number of buttons.
  void RefreshAfterActiveEntriesChanged(int32_t childCount);

  State state() const { return _state; }
  bool TestState(State s) const { return _state == s; }
  void SetState(State s);

  /// Changes the width over time. The component is disabled while the width doesn't change.
  void OnFrame() override;

 private:
  bool IsFolded() const { return TestState(State::Collapsed) || TestState(State::Collapsing); }
  void ChangeTo(float width, State moving);

  float _itemWidth = 0, _targetWidth = 0, _widthBeforeChange = 0;
  /// How the width changes over time while the row folds or unfolds. `_collapseSpeedCurve` falls from 1 to 0,
  /// `_expandSpeedCurve` rises from 0 to 1.
  Curve _collapseSpeedCurve, _expandSpeedCurve;
  Ref<MapButtonEntryGroup> _group;
  float _stateTime = 0;
  State _state = State::None;
};
ENUM_NAMES(MapButtonEntryGroupContent::State, None, Collapsed, Collapsing, Expanding, Expanded)

}  // namespace tansy
