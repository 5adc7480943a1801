/*
 * Drives what a map character shows and what they are busy with: animation, speed, spoken lines,
 * the current point or cut scene, and pauses. `PlayAnim` with a name starts a state, raises
 * `_justChangeAnim` until the next `Step` outside a pause, and says the matching line. `SetSpeed`
 * ties the animation to the speed of the walking agent and leaves a factor in `_moveAnimatorSpeed`
 * for the walk to apply. A new point or cut scene first ends the old one. `OnCreate` has to run
 * before the rest, since `agent_` and `animator_` are used without a null check.
 */
#include "game/map/characters/MapCharactorObject.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "base/Random.h"
#include "engine/core/SceneObject.h"
#include "engine/effects/Animator.h"
#include "engine/walk/WalkAgent.h"
#include "game/map/characters/AnimatorExtension.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/map/points/MapPoint.h"
#include "game/map/scene/MapManager.h"
#include "game/story/bubbles/BubbleExtension.h"
#include "game/story/bubbles/ImaginationBubble.h"
#include "game/story/bubbles/SpeechBubble.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/talk/TalkConfig.h"
#include "game/story/user/UserModel.h"

namespace tansy {

COMPONENT(MapCharactorObject)
MEMBERS_OF(MapCharactorObject, headRoot, shadow, swimWaterEffectPos, _waterEffect)

void MapCharactorObject::OnCreate() {
  // Animals flee from objects with this tag.
  Object().SetTag("Player");
  agent_ = GetOrAdd<WalkAgent>();
  animator_ = GetOrAdd<Animator>();
  MapObject::OnCreate();
  // Raises the agent to at least the walking speed. `ResetAnim` then forgets the style of movement
  // but leaves this speed.
  SetSpeed(agent_->Speed());
  ResetAnim();
  if (!shadow) shadow = GetNode().FindChild("Brae_shadow");
  SetWaterEffectVisiable(false);
}

void MapCharactorObject::SetWaterEffectVisiable(bool visible) {
  if (_waterEffect && _waterEffect->Object().ActiveSelf() != visible)
    _waterEffect->Object().SetActive(visible);
}

void MapCharactorObject::SetWaterEffectHeight(float height) {
  if (!_waterEffect) return;
  // A local position, so the water moves with the body. Below, only the height in the world
  // changes.
  if (IsAnim({SwimAction})) return _waterEffect->SetLocalPosition(swimWaterEffectPos);
  const Vec3 place = _waterEffect->Position();
  _waterEffect->SetPosition({place.x, height, place.z});
}

void MapCharactorObject::FixShadowDir() {
  // The shadow stays flat on the ground when the character turns.
  if (shadow) shadow->SetRotation({1, 0, 0, 0});
}

// --- Animations -------------------------------------------------------------------------

void MapCharactorObject::PlayState(const std::string& name) { animator_->Play(name); }

void MapCharactorObject::PlayAnim(const std::string& name, bool /*loop*/, float /*startTime*/) {
  _justChangeAnim = true;
  PlayState(name);
  SayLineFor(name);
}

// For resuming with a stored hash. Without a name, there is no line to look up, so the character
// says nothing.
void MapCharactorObject::PlayAnim(int32_t hash) {
  _justChangeAnim = true;
  animator_->Play(hash);
}

bool MapCharactorObject::IsAnim(const std::vector<std::string>& names) const {
  return std::ranges::find(names, AnimatorExtension::GetEffectiveAnimatorStateInfo(*animator_, 0).name) !=
         names.end();
}

void MapCharactorObject::ResetAnim() {
  CloseBubbleAction();
  SetCurrMapPoint(nullptr, false);
  SetCurrCutscene(nullptr);
  // The point and the cut scene are let go before this, so the move's callback, which is told of
  // the interruption, no longer finds them.
  MoveTo(nullptr, nullptr);
  // `PlayAnim` would also say the line that belongs to Stand.
  PlayState(StandAction);
  if (IsActive()) Object().SetActive(true);
  // Only the base version: the character's own would replay the animation stored at the pause
  // instead of Stand.
  MapObject::PauseOrResume(false);
}

CharactorMoveAnimConfig::ItemRef MapCharactorObject::CurrCharactorMoveAnimConfigItem() {
  const auto character = CharactorConfigItem();
  const Ref<MapManager> map = MapManager::Current();
  // Chosen on first use after `MoveFinish` has forgotten it. Stays null without a character row, a
  // map or a matching style.
  if (!_currCharactorMoveAnimConfigItem && character && map)
    SetCurrCharactorMoveAnimConfigItem(character->GetWalkAnim(*map->User()));
  return _currCharactorMoveAnimConfigItem;
}

void MapCharactorObject::SetCurrCharactorMoveAnimConfigItem(const std::string& animation) {
  const auto item = CharactorMoveAnimConfig::Current().GetAnimItem(ID(), animation);
  if (!item || item == _currCharactorMoveAnimConfigItem) return;
  // Must be stored before `SetSpeed`, which asks for the current item: if that were still null,
  // the two would call each other endlessly.
  _currCharactorMoveAnimConfigItem = item;
  // `CharactorMoveAnimConfig::Init` reads no default speed, so this passes 0, which `SetSpeed`
  // raises to the walking speed.
  SetSpeed(item->defaultSpeed);
}

// With a walking speed of 1.5 and a running speed of 3, a value of 1 is raised to 1.5 and walks at
// factor 1, 2 walks at about 1.33, and 4.5 runs at 1.5.
void MapCharactorObject::SetSpeed(float value, bool checkAnim) {
  const auto item = CurrCharactorMoveAnimConfigItem();
  if (!item) return;
  value = std::max(value, item->walkSpeed);
  // A running speed below the walking speed, such as 0 for a row without one, means that the
  // character walks at any speed.
  const bool walks = item->runSpeed < item->walkSpeed || value < item->runSpeed;
  const float natural = walks ? item->walkSpeed : item->runSpeed;
  _moveAnimatorSpeed = natural > 0 ? value / natural : 1;
  const auto state = AnimatorExtension::GetEffectiveAnimatorStateInfo(*animator_, 0);
  // Even if the animation is kept, the factor and the agent's speed change.
  if (!checkAnim || CharactorMoveAnimConfig::Current().IsMove(ID(), state))
    PlayAnim(walks ? item->walkAnim : item->runAnim, /*loop=*/true, /*startTime=*/0);
  agent_->SetSpeed(value);
}

// --- Words --------------------------------------------------------------------------------

void MapCharactorObject::SayLineFor(const std::string& animation) {
  const Ref<CutsceneManager> scenes = CutsceneManager::Current();
  // In cut scenes, characters only say what the cut scene tells them to.
  if (IsPuase() || _currCutscene || (scenes && scenes->Has(CutsceneStartType::Block))) return;
  // Comes after the checks, so that bubbles which a cut scene has opened stay.
  CloseBubbleAction();
  const auto line = TalkConfig::Current().GetTalkId(ID(), animation, _currMapPoint ? _currMapPoint->id : "");
  if (!headRoot || !line || line->talkKey.empty()) return;
  const bool isOpen = !_currMapPoint || _currMapPoint->IsUnlock();
  if (const Ref<SpeechBubble> bubble = BubbleExtension::GetBubble<SpeechBubble>(headRoot, true))
    bubble->Speak(line->delay, isOpen ? line->talkKey : line->talkKey_inactive, false, IsBubbleUsePadding());
}

void MapCharactorObject::CloseBubbleAction() {
  if (!headRoot) return;
  if (const Ref<SpeechBubble> words = BubbleExtension::GetBubble<SpeechBubble>(headRoot, false))
    words->Stop();
  if (const Ref<ImaginationBubble> thought = BubbleExtension::GetBubble<ImaginationBubble>(headRoot, false))
    thought->Stop();
}

bool MapCharactorObject::IsBubbleUsePadding() { return ID() == "C1"; }

void MapCharactorObject::ShowFoatingEmoji(FloatEmojiType type, float showTime, float offsetX, float offsetY,
                                          float delay, bool loop) {
  if (!headRoot) return;
  if (!_floatingEmoji || _floatingEmoji->IsHided()) _floatingEmoji = FloatingEmoji::AddToActor(*this);
  if (_floatingEmoji) _floatingEmoji->Show(type, showTime, offsetX, offsetY, 0, delay, loop);
}

void MapCharactorObject::CloseFloatingEmoji() {
  if (_floatingEmoji && !_floatingEmoji->IsHided()) _floatingEmoji->Hide();
}

// --- Points and cut scenes --------------------------------------------------------------

void MapCharactorObject::SetCurrMapPoint(Ref<MapPoint> point, bool check) {
  // `StopAction` ends a running action and moves its point from `_currMapPoint` to `_lastMapPoint`. After
  // that, `_lastMapPoint` is cleared again if `check` is false.
  if (_currMapPoint) _currMapPoint->StopAction();
  // If there was no current point and `check` is true, `_lastMapPoint` keeps its earlier value.
  if (!check || _currMapPoint) _lastMapPoint = _currMapPoint;
  _currMapPoint = point;
}

void MapCharactorObject::SetCurrCutscene(Ref<Cutscene> cutscene) {
  // Emptied before `Skip`, so that code which runs during it finds no current cut scene and can't
  // skip this one twice.
  if (const Ref<Cutscene> old = std::exchange(_currCutscene, nullptr)) old->Skip();
  _currCutscene = cutscene;
}

bool MapCharactorObject::IsFreeStatus(bool checkMapPoint, bool checkWalk) {
  return IsActive() && !_currCutscene && !(checkMapPoint && _currMapPoint) && IsFreeAnim(checkWalk);
}

bool MapCharactorObject::IsFreeAnim(bool checkWalk) {
  // Right after a change, the animator may still report Stand or Sit, which would make a busy
  // character look free.
  if (_rotateTimeLength > 0 || _justChangeAnim) return false;
  const auto state = AnimatorExtension::GetEffectiveAnimatorStateInfo(*animator_, 0);
  return (checkWalk && CharactorMoveAnimConfig::Current().IsMove(ID(), state)) || state.IsName(SitAction) ||
         state.IsName(StandAction);
}

void MapCharactorObject::ChangeMapPoint() {
  constexpr float near = 20;
  const std::vector<std::string> taken = DressupSystem::Instance().CurNeedEliminatePoint();
  std::vector<Ref<MapPoint>> candidates;
  // The last point is only used if the loop finds no other. With points at 5, 12 and 30 units, one
  // of the first two is drawn; with points at 30 and 45, the character goes to the one at 30.
  Ref<MapPoint> fallback = _lastMapPoint;
  float best = std::numeric_limits<float>::max();
  for (const Ref<MapPoint>& point : MapManager::Current()->GetIdelPoints(ID())) {
    if (!point || std::ranges::find(taken, point->id) != taken.end()) continue;
    if (point == _lastMapPoint || !point->CanAction(true)) continue;
    const float distance = glm::distance(point->GetNode().Position(), GetNode().Position());
    if (distance < near) {
      candidates.push_back(point);
    } else if (distance < best) {
      best = distance;
      fallback = point;
    }
  }
  if (candidates.empty() && fallback) candidates.push_back(fallback);
  if (!candidates.empty())
    candidates[static_cast<size_t>(Random::Index(candidates.size()))]->TriggerAction(false);
}

// --- Pauses -----------------------------------------------------------------------------

bool MapCharactorObject::PauseOrResume(bool pause, bool changeActive) {
  // If the base class returns false, the bubbles, the agent and the cut scene stay as they are.
  if (!MapObject::PauseOrResume(pause)) return false;
  if (headRoot) {
    if (const Ref<SpeechBubble> words = BubbleExtension::GetBubble<SpeechBubble>(headRoot, false))
      words->PauseOrResume(pause);
    if (const Ref<ImaginationBubble> thought = BubbleExtension::GetBubble<ImaginationBubble>(headRoot, false))
      thought->PauseOrResume(pause);
  }
  if (_floatingEmoji) _floatingEmoji->PauseOrResume(pause);
  if (pause) {
    // Pause only a cut scene that is playing. If it is already paused, because it waits for a line of text or
    // an action, it must not be resumed together with the character.
    if (_currCutscene && _currCutscene->PlayState() == Timeline::State::Playing) {
      _currCutscene->Pause();
      pausedScene_ = _currCutscene;
    }
    // After the pause, `UpdateWalk` finds the agent disabled, puts it back on the walk mesh and
    // sets its destination again.
    agent_->SetEnabled(false);
    if (!changeActive) return true;
    // Read before the object is hidden, to be replayed on resuming. A resume needs the same
    // `changeActive` as its pause, because the hash is only stored when the character is hidden.
    _currAnimationHashCode = AnimatorExtension::GetEffectiveAnimatorStateInfo(*animator_, 0).hash;
    Object().SetActive(false);
  } else {
    if (changeActive) {
      Object().SetActive(true);
      PlayAnim(_currAnimationHashCode);
    }
    // Null unless the pause stopped the cut scene, so one that was already waiting stays paused.
    if (const Ref<Cutscene> paused = std::exchange(pausedScene_, nullptr)) paused->Resume();
  }
  return true;
}

}  // namespace tansy
