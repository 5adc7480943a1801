#pragma once

#include <string>
#include <vector>

#include "base/Delegate.h"
#include "engine/core/SceneObject.h"

namespace tansy {

class BoxCollider;
enum class SkinCustomizePanelEntry : int32_t;
class TutorialedObj;
class UI_RayIgnore;

/// A hint that leads the player to an object of the map or the interface. It lifts its target above
/// everything else, hides what would distract, and ends when the target is tapped.
/// If the hint has a `UI_RayIgnore`, the player can also press and hold the object that the arrow points at.
/// The hint then also ends when that opens the choice of looks.
/// Templates are in "Tutorials/" and have names such as "1.NewWell".
class Tutorial : public Component {
 public:
  static constexpr const char* ArrowImage = "ArrowImage";

  /// Name of the tutorial that follows; empty if there is none.
  std::string readyTutorialName;

  /// Returns the number before the dot; 0 if there is none.
  static int32_t ExtractId(const std::string& name);
  int32_t Id() const { return ExtractId(Name()); }
  const Ref<SceneObject>& ClickTarget() const { return _clickTarget; }
  void Play();
  void Stop();
  /// Returns the object of the map that the player has to press and hold, if the pixel is inside the opening
  /// of the veil.
  Ref<SceneObject> HeldAt(Vec2 pixel) const;

  void OnFrame() override;

  HAS_MEMBERS(Tutorial)

 private:
  Routine MoveTargetAboveTutorialNextFrame();
  void MoveTargetAboveTutorial();
  /// Hides a tutorial that points at an object in the town while a panel or a scene covers the town. Whenever
  /// the tutorial appears, the camera moves to the object.
  void GiveWay();
  void PlaceArrow() const;
  void OpenVeil() const;
  void OnEditorChanged(const std::string& skinId, SkinCustomizePanelEntry entry);
  void OnTargetClick(Ref<SceneObject>);

  /// Seconds until the tutorial ends automatically. 0 or less means never.
  float autoFinishTimeLength = -1;
  /// Seconds during which taps are ignored.
  float clickDelayTime = 0;
  // Paths in the scene. If `_clickTargetPath` is empty, the player has to tap the tutorial itself.
  std::string _targetPath, _clickTargetPath, _arrowPostionObjPath;
  std::vector<std::string> _unvisibleTargetPaths;

  Ref<SceneObject> _target, _clickTarget, _arrowPostionObj;
  Ref<Node> _arrow;
  /// The object that the player can press and hold; null if there is none.
  Ref<BoxCollider> held_;
  /// The veil that blocks touches everywhere except on `held_`; null if there is none.
  Ref<UI_RayIgnore> veil_;
  Ref<TutorialedObj> _tutorialedObj;
  /// The former parent of the target; null if the target wasn't moved.
  Ref<Node> _targetParentBak;
  size_t targetIndex_ = 0;
  std::vector<Ref<SceneObject>> _hidden;
  bool isPlaying_ = false;
  bool isCovered_ = true;
};

/// Lifts its object above everything else during a tutorial, and restores it afterwards. Unused by this game.
class TutorialedObj : public Component {
 public:
  /// Distance between the lifted object and the map's camera.
  static constexpr float TutorZ = 5;

  Delegate<> onBegin, onEnd;

  /// Lifts the object. A hidden object is lifted when it appears.
  virtual void Begin();
  virtual void End();

  void OnActivate() override;

 private:
  struct Sorting {
    bool isAdded = false;
    bool isEnabled = true;
    bool overrides = false;
    std::string layer;
    int order = 0;
  };
  void ChangeTargetSortingLayer();
  void BackTargetSortingLayer();

  bool couldChangeSortingLayer = false;
  bool isLifted_ = false;
  bool isUI_ = false;
  Sorting before_;
  Vec3 posChanged{0};
};

/// Like `TutorialedObj`, but taps pass through the lifted object. Unused by this game.
class TutorialedObjTaskAds : public TutorialedObj {
 public:
  void Begin() override;
  void End() override;

 private:
  void SetTouchable(bool on) const;
};

}  // namespace tansy
