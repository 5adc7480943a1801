#pragma once

#include <memory>
#include <string>

#include "engine/audio/AudioSource.h"
#include "game/story/screen/UserInfo.h"
#include "game/story/staging/TimelineSpringEvent.h"
#include "game/widgets/overlays/Casino.h"

namespace tansy {

// Timeline items that change the screen around the cut scene, or wait for the player.

/// Shows or hides the dark bars above and below the cut scene. When the cut scene ends, the bars are always
/// hidden.
class BlackBarEvent : public TimelineGlobalEvent {
 public:
  enum class Behaviour : int32_t { Show, Hide };

  void Trigger() override { ShowBars(behaviour_ == Behaviour::Show); }
  void Reverse() override { ShowBars(behaviour_ == Behaviour::Hide); }
  void Stop() override { ShowBars(false); }

  HAS_MEMBERS(BlackBarEvent)

 private:
  static void ShowBars(bool on);
  Behaviour behaviour_ = Behaviour::Show;
};
ENUM_NAMES(BlackBarEvent::Behaviour, Show, Hide)

/// Covers the screen with black except for a round opening, which grows or shrinks. Unused by this game.
class BlackScreenEvent : public TimelineGlobalEvent {
 public:
  enum class Behaviour : int32_t { ZoomOut, ZoomIn, ZoomInOUt };

  void Trigger() override;

  HAS_MEMBERS(BlackScreenEvent)

 private:
  Behaviour _behaviour = Behaviour::ZoomOut;
};
ENUM_NAMES(BlackScreenEvent::Behaviour, ZoomOut, ZoomIn, ZoomInOUt)

/// Shows or hides the counters of the older top bar until the cut scene is destroyed. Unused by this game.
class UserInfoEvent : public TimelineGlobalEvent {
 public:
  enum class Behaviour : int32_t { Show, Hide };

  void Trigger() override;
  void Reverse() override;
  void OnDispose() override { Reverse(); }

  HAS_MEMBERS(UserInfoEvent)

 private:
  Behaviour _behaviour = Behaviour::Show;
  UserInfo::Params _params;
};
ENUM_NAMES(UserInfoEvent::Behaviour, Show, Hide)

/// Hides a button at the side of the town's screen. The actor is the button. Unused by this game.
class SideButtonHide : public TimelineActorEvent {
 public:
  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(SideButtonHide, TimelineItem)
};

/// Sets the volume of the background music for `duration` seconds. Unused by this game.
class SoundManagerControler : public TimelineGlobalAction {
 public:
  float BGVol = 1;

  void OnCreate() override { Remember(); }
  void Trigger() override { Remember(); }
  void SetTime(float time, float frameTime) override;
  void End() override { SetVolume(OriginBGVol); }
  void ReverseTrigger() override { End(); }
  void ReverseEnd() override { SetVolume(BGVol); }

  DERIVED_MEMBERS(SoundManagerControler, TimelineGlobalAction, BGVol)

 private:
  void Remember();
  static void SetVolume(float volume);
  float OriginBGVol = 1;
};

/// Plays a sound, unless the player has switched sounds off.
class SoundManagerPlaySound : public TimelineGlobalEvent {
 public:
  std::shared_ptr<const AudioClip> clip;

  void Trigger() override;
  void Stop() override;

  DERIVED_MEMBERS(SoundManagerPlaySound, TimelineItem, clip)

 private:
  Ref<AudioSource> aSource;
};

/// Shows an overlay, and pauses the cut scene until the overlay is hidden.
template <class T>
class UIEvent : public TimelineGlobalSpringEvent {
 public:
  DERIVED_MEMBERS(UIEvent, TimelineGlobalSpringEvent)

 protected:
  /// Returns false while the cut scene is being skipped or replayed, so that the overlay isn't shown then.
  bool CanTrigger() override { return GetTimeline().PlayState() == Timeline::State::Playing; }
  void OnTrigger() override {
    const Ref<T> overlay = T::Current();
    if (!overlay) return End();
    overlay->Hided.Add(this, &UIEvent::OnHided);
    overlay->Show();
  }
  void OnEnd() override {
    const Ref<T> overlay = T::Current();
    if (!overlay) return;
    overlay->Hided.Remove(this, &UIEvent::OnHided);
    if (overlay->IsShow()) overlay->Hide();
  }

 private:
  void OnHided(Ref<Component>) { End(); }
};

/// Shows a picture over the whole screen until the player taps it. Unused by this game.
class ClickableImageEvent : public UIEvent<Casino> {};

/// Pauses the cut scene until the player has made one of the gestures that `waitClick`, `waitScale` and
/// `waitDrag` allow. Unused by this game.
class WaitingForOperationEvent : public TimelineGlobalSpringEvent {
 public:
  /// Minimum movement of a finger, in pixels per frame, that counts as a drag or a zoom.
  static constexpr float operationAgility = 3;
  bool waitClick = false, waitScale = false, waitDrag = false;
  /// Seconds for which the cut scene stays paused after the gesture. If 0 or less, the cut scene continues
  /// immediately.
  float actionFinishWaitTimeLength = -1;

  bool CheckClick() const { return waitClick && !_clickFinished; }
  bool CheckScale() const { return waitScale && !_scaleFinished; }
  bool CheckDrag() const { return waitDrag && !_dragFinished; }

  void OnFrame() override;

  DERIVED_MEMBERS(WaitingForOperationEvent, TimelineGlobalSpringEvent, waitClick, waitScale, waitDrag,
                  actionFinishWaitTimeLength)

 protected:
  void OnTrigger() override;

 private:
  void CheckTouches();

  bool _clickFinished = false, _scaleFinished = false, _dragFinished = false;
  float _timeCount = -1;
};

/// Resumes the cut scene when a tutorial ends. Another item must have paused the cut scene.
/// Unused by this game.
class TutorialEvent : public TimelineGlobalSpringEvent {
 public:
  /// Name of the tutorial whose end resumes the cut scene. If it is empty, the event does nothing.
  std::string finishTutorialID;

  TutorialEvent() { skippable = false; }
  void OnCreate() override;

  DERIVED_MEMBERS(TutorialEvent, TimelineGlobalSpringEvent, finishTutorialID)

 protected:
  void OnTrigger() override { End(); }

 private:
  void OnTutorialFinished(const std::string& name);
};

}  // namespace tansy
