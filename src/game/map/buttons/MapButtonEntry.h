#pragma once

#include <cstdint>
#include <string>

#include "game/map/buttons/MapButtonEntryGroup.h"

namespace tansy {

class Button;

/// The place of one button in a row of the map's button bar. The feature that owns the button shows and hides
/// it. Only the developers' scene `GalleryInputs` shows the bar. Unused by this game.
class MapButtonEntry : public Component {
 public:
  enum class State : int32_t { Hide, Showing };

  void OnCreate() override;
  /// Moves the button to its new place in the row. The component is disabled while the button stands still.
  void OnFrame() override;

  void Show();
  /// Shows the button even while the map is busy, for example with a cut scene.
  void ForceShow();
  void Hide(bool notRemoveFromList = false);
  State state() const { return _state; }

  Ref<Node> GetContent() const { return _content; }
  /// Creates the button if there is none yet. Returns false if its template is missing.
  bool CreateContentIfContentNull();
  virtual void OnClick() { entryGroup->AnyEntryTouched(); }

  void SetTargetPosX(float posX);
  Ref<Rect> rectTrans() const { return GetRect(); }

  /// Returns a negative number if this entry comes before the other. Shown entries come first.
  virtual int32_t CompareTo(const Ref<MapButtonEntry>& comparePart) const;
  virtual void OnGroupStateChanged(MapButtonEntryGroup::State /*fromState*/,
                                   MapButtonEntryGroup::State /*toState*/) {}
  virtual void OnContentStateChanged(MapButtonEntryGroupContent::State /*fromState*/,
                                     MapButtonEntryGroupContent::State /*toState*/) {}

  /// Name of the template from which the button is created when it is first shown. Not needed if the entry
  /// already contains its button as a child.
  std::string buttonPrafebName;
  std::string objectName;
  Ref<MapButtonEntryGroup> entryGroup;

  HAS_MEMBERS(MapButtonEntry)

 private:
  void SetContent(Ref<Node> content);
  bool ShowContent();

  Ref<Button> _button;
  Ref<Node> _content;
  double _timePointBeforeMove = 0;
  float _posXBeforeMove = 0, _targetPosX = 0;
  State _state = State::Hide;
};
ENUM_NAMES(MapButtonEntry::State, Hide, Showing)

}  // namespace tansy
