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

/// Leads the player to one thing of the map or the interface: lifts it above everything else, hides
/// what disturbs, and is over when it was tapped. With a UI_RayIgnore in its veil the thing of the map
/// that its arrow stands on can be held meanwhile, and opening its looks ends it, too. A template below
/// "Tutorials/", named by its number, a dot and a word.
class Tutorial : public Component {
 public:
  static constexpr const char* ArrowImage = "ArrowImage";

  /// The tutorial that follows.
  std::string readyTutorialName;

  /// The number before the dot; 0 without one.
  static int32_t ExtractId(const std::string& name);
  int32_t Id() const { return ExtractId(Name()); }
  const Ref<SceneObject>& ClickTarget() const { return _clickTarget; }
  void Play();
  void Stop();
  /// Returns the thing of the map that the player is taught to hold, if the pixel lies in the hole of the
  /// veil.
  Ref<SceneObject> HeldAt(Vec2 pixel) const;

  void OnFrame() override;

  HAS_MEMBERS(Tutorial)

 private:
  Routine MoveTargetAboveTutorialNextFrame();
  void MoveTargetAboveTutorial();
  /// Hides a tutorial that points at a thing of the town while a panel or a scene covers the town. Whenever
  /// the tutorial shows, the camera moves to the thing.
  void GiveWay();
  void PlaceArrow() const;
  void OpenVeil() const;
  void OnEditorChanged(const std::string& skinId, SkinCustomizePanelEntry entry);
  void OnTargetClick(Ref<SceneObject>);

  /// Seconds until it is over by itself; never for -1.
  float autoFinishTimeLength = -1;
  /// Taps count only after so many seconds.
  float clickDelayTime = 0;
  // Paths in the scene. Without a click target the tutorial itself is tapped.
  std::string _targetPath, _clickTargetPath, _arrowPostionObjPath;
  std::vector<std::string> _unvisibleTargetPaths;

  Ref<SceneObject> _target, _clickTarget, _arrowPostionObj;
  Ref<Node> _arrow;
  /// What can be held, and what would keep the finger from it.
  Ref<BoxCollider> held_;
  Ref<UI_RayIgnore> veil_;
  Ref<TutorialedObj> _tutorialedObj;
  /// Null until the target was taken from there.
  Ref<Node> _targetParentBak;
  size_t targetIndex_ = 0;
  std::vector<Ref<SceneObject>> _hidden;
  bool isPlaying_ = false;
  bool isCovered_ = true;
};

/// Lets its object be lifted above everything else, and put back as it was.
class TutorialedObj : public Component {
 public:
  /// How far from the map's camera it then is.
  static constexpr float TutorZ = 5;

  Delegate<> onBegin, onEnd;

  /// One that is hidden is lifted when it appears.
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

/// Taps go through it while it is lifted.
class TutorialedObjTaskAds : public TutorialedObj {
 public:
  void Begin() override;
  void End() override;

 private:
  void SetTouchable(bool on) const;
};

}  // namespace tansy
