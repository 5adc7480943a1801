/*
 * Controls what surrounds a cut scene, such as bars, counters and music, and waits for the
 * player's gestures or the end of a tutorial. The items look up the shared screen objects when
 * they need them and do nothing if these are missing. Items that change something lasting keep
 * what they need to undo it: the counters keep their request, the music its former volume. The
 * waiting item starts in `OnTrigger`, is advanced by `OnFrame` and finishes through `End`.
 */
#include "game/story/staging/ScreenEvents.h"

#include <cmath>
#include <utility>

#include "base/Log.h"
#include "engine/core/Clock.h"
#include "engine/input/Pointer.h"
#include "game/map/buttons/MapButtonEntry.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/screen/BlackBar.h"
#include "game/story/sound/SoundManager.h"
#include "game/story/tutorials/TutorialManager.h"
#include "game/story/user/UserModel.h"
#include "game/widgets/overlays/BlackScreen.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

COMPONENT(BlackBarEvent)
COMPONENT(BlackScreenEvent)
COMPONENT(UserInfoEvent)
DERIVED_MEMBERS_OF(BlackBarEvent, TimelineItem, behaviour_)
DERIVED_MEMBERS_OF(BlackScreenEvent, TimelineItem, _behaviour)
DERIVED_MEMBERS_OF(UserInfoEvent, TimelineItem, _behaviour)
COMPONENT(SideButtonHide)
COMPONENT(SoundManagerControler)
COMPONENT(SoundManagerPlaySound)
COMPONENT(ClickableImageEvent)
COMPONENT(WaitingForOperationEvent)
COMPONENT(TutorialEvent)

// --- Overlays and bars --------------------------------------------------------------------

void BlackBarEvent::ShowBars(bool on) {
  const Ref<BlackBar> bars = BlackBar::Current();
  // Bars that are already in the wanted state are left alone, so `Stop` can ask for hiding even if
  // they are hidden.
  if (!bars || bars->IsShow() == on) return;
  if (on)
    bars->Show();
  else
    bars->Hide();
}

void BlackScreenEvent::Trigger() {
  const Ref<BlackScreen> screen = BlackScreen::Current();
  if (!screen) return;
  if (_behaviour == Behaviour::ZoomOut) return screen->ZoomOut();
  if (_behaviour == Behaviour::ZoomIn)
    screen->ZoomIn();
  else
    screen->ZoomInOut();
}

void UserInfoEvent::Trigger() {
  // If the cut scene was played before, its earlier request for counters is still active. Withdraw it.
  Reverse();
  const bool shows = _behaviour == Behaviour::Show;
  // The pointer is kept because `Hide` needs the same request that was passed to `Show`.
  _params = std::make_shared<const UserInfoParams>(shows, false);
  if (const Ref<UserInfo> bar = UserInfo::Current()) bar->Show(_params);
}

void UserInfoEvent::Reverse() {
  // Taking the request out of the field makes a second call harmless, such as `OnDispose` after
  // `Reverse`.
  const UserInfo::Params shown = std::exchange(_params, nullptr);
  const Ref<UserInfo> bar = UserInfo::Current();
  if (shown && bar) bar->Hide(shown);
}

void SideButtonHide::Trigger(const Ref<SceneObject>& actor) {
  if (const Ref<MapButtonEntry> button = actor ? actor->Get<MapButtonEntry>() : Ref<MapButtonEntry>())
    button->Hide(false);
}

// --- Sound --------------------------------------------------------------------------------

void SoundManagerControler::Remember() {
  // Runs at creation and again at the trigger, because the volume may have changed in between.
  // Without a sound manager the last known value stays.
  if (const Ref<SoundManager> sounds = SoundManager::Instance()) OriginBGVol = sounds->GetBGVol();
}

void SoundManagerControler::SetVolume(float volume) {
  if (const Ref<SoundManager> sounds = SoundManager::Instance()) sounds->SetBGVol(volume);
}

void SoundManagerControler::SetTime(float time, float /*frameTime*/) {
  // Both ends of the span belong to the old volume. With a duration of 3, time 1.5 gives `BGVol`,
  // while 0 and 3 give `OriginBGVol`.
  SetVolume(time > 0 && time < duration ? BGVol : OriginBGVol);
}

void SoundManagerPlaySound::Trigger() {
  if (!clip || !GameManager::Instance()->AreEffectsOn()) return;
  // The source is created on first use and reused afterwards. It stays null if no sound was ever
  // played, which `Stop` has to allow for.
  aSource = GetOrAdd<AudioSource>();
  aSource->SetClip(clip);
  aSource->Play();
}

void SoundManagerPlaySound::Stop() {
  if (aSource) aSource->Stop();
}

// --- The player's gestures ----------------------------------------------------------------

void WaitingForOperationEvent::OnTrigger() {
  // A replay must wait for a new gesture, so the results of the last run are cleared. A
  // `_timeCount` of -1 means that the wait after the gesture hasn't begun.
  _clickFinished = _scaleFinished = _dragFinished = false;
  _timeCount = -1;
  // With no gesture allowed, nothing could ever end the pause, so the event warns and ends itself.
  if (waitClick || waitScale || waitDrag) return;
  Log::Warning(Object().Path() + " waits for no gesture");
  End();
}

void WaitingForOperationEvent::OnFrame() {
  if (!IsRunning()) return;
  const bool isDone =
      (waitClick && _clickFinished) || (waitScale && _scaleFinished) || (waitDrag && _dragFinished);
  if (!isDone) return CheckTouches();
  // The first frame after the gesture sets the count to 0, and later frames add their time. With a
  // wait of 0.5 and frames of 0.25, the count goes 0, 0.25, 0.5 and the event ends on the third.
  // With a wait of -1 it ends on the first.
  _timeCount = _timeCount < 0 ? 0 : _timeCount + Clock::Dt();
  if (_timeCount >= actionFinishWaitTimeLength) End();
}

void WaitingForOperationEvent::CheckTouches() {
  const std::vector<Touch>& touches = Touches::All();
  if (touches.size() == 1) {
    const Touch& touch = touches[0];
    // The movement of a single frame must exceed the limit; slow movement doesn't add up. Ten
    // frames of 2 pixels don't count as a drag, one of 4 does.
    if (touch.phase == TouchPhase::Moved && CheckDrag())
      _dragFinished = glm::length(touch.delta) > operationAgility;
    if (touch.phase == TouchPhase::Ended && CheckClick()) _clickFinished = true;
  } else if (touches.size() == 2 && CheckScale()) {
    const Vec2 apart = touches[0].position - touches[1].position;
    const float change = glm::length(apart) - glm::length(apart + touches[0].delta - touches[1].delta);
    _scaleFinished = std::abs(change) > operationAgility;
  }
}

// --- Tutorials ----------------------------------------------------------------------------

void TutorialEvent::OnCreate() {
  // Registered at creation, not at the trigger, so the end of the tutorial is noticed whenever it
  // comes.
  Osprey::EventManager::EventManager::RegisterEvent(TutorialManager::TutorialFinishEvent, this,
                                                    &TutorialEvent::OnTutorialFinished);
}

void TutorialEvent::OnTutorialFinished(const std::string& name) {
  // `OnTrigger` has already ended the event, so the timeline is resumed directly. An event with
  // `WillPause` off ignores the tutorial.
  if (!finishTutorialID.empty() && name == finishTutorialID && WillPause) GetTimeline().Resume();
}

}  // namespace tansy
