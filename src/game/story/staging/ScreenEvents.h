#pragma once

#include <memory>
#include <string>

#include "engine/audio/AudioSource.h"
#include "game/story/screen/UserInfo.h"
#include "game/story/staging/TimelineSpringEvent.h"
#include "game/widgets/overlays/Casino.h"

namespace tansy {

// What a scene does with the screen around it, and how it waits for its player.

/// The letterbox. It is gone with the scene in any case.
class BlackBarEvent : public TimelineGlobalEvent {
 public:
  enum class Behaviour : int32_t { Show, Hide };

  void Trigger() override { Switch(behaviour_ == Behaviour::Show); }
  void Reverse() override { Switch(behaviour_ == Behaviour::Hide); }
  void Stop() override { Switch(false); }

  HAS_MEMBERS(BlackBarEvent)

 private:
  static void Switch(bool on);
  Behaviour behaviour_ = Behaviour::Show;
};
ENUM_NAMES(BlackBarEvent::Behaviour, Show, Hide)

/// The dark screen with its round opening.
class BlackScreenEvent : public TimelineGlobalEvent {
 public:
  enum class Behaviour : int32_t { ZoomOut, ZoomIn, ZoomInOUt };

  void Trigger() override;

  HAS_MEMBERS(BlackScreenEvent)

 private:
  Behaviour _behaviour = Behaviour::ZoomOut;
};
ENUM_NAMES(BlackScreenEvent::Behaviour, ZoomOut, ZoomIn, ZoomInOUt)

/// Which counters the top bar shows while the scene lives.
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

/// The actor is a button at the side of the map's screen.
class SideButtonHide : public TimelineActorEvent {
 public:
  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(SideButtonHide, TimelineItem)
};

/// The music has this volume for as long as it lasts.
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

/// While the player's sounds are on.
class SoundManagerPlaySound : public TimelineGlobalEvent {
 public:
  std::shared_ptr<const AudioClip> clip;

  void Trigger() override;
  void Stop() override;

  DERIVED_MEMBERS(SoundManagerPlaySound, TimelineItem, clip)

 private:
  Ref<AudioSource> aSource;
};

/// Shows an overlay, and waits until it has hidden.
template <class T>
class UIEvent : public TimelineGlobalSpringEvent {
 public:
  DERIVED_MEMBERS(UIEvent, TimelineGlobalSpringEvent)

 protected:
  /// Whoever skips or replays the scene doesn't see it.
  bool CanTrigger() override { return Scene().PlayState() == Timeline::State::Playing; }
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

/// A picture over the whole screen, until the player touches it.
class ClickableImageEvent : public UIEvent<Casino> {};

/// The scene waits for one of the gestures.
class WaitingForOperationEvent : public TimelineGlobalSpringEvent {
 public:
  /// Pixels in a frame.
  static constexpr float operationAgility = 3;
  bool waitClick = false, waitScale = false, waitDrag = false;
  /// How long it goes on waiting once the gesture was made.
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

/// Goes on at once. The end of its tutorial lets a scene go on that waits meanwhile.
class TutorialEvent : public TimelineGlobalSpringEvent {
 public:
  /// The name of the tutorial; none without one.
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
