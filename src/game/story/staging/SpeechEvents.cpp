#include "game/story/staging/SpeechEvents.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Random.h"
#include "engine/core/Camera.h"
#include "engine/core/Clock.h"
#include "game/map/characters/MapCharactorObject.h"
#include "game/map/scene/MapManager.h"
#include "game/story/bubbles/BubbleExtension.h"
#include "game/story/bubbles/ImaginationBubble.h"
#include "game/story/bubbles/SpeechBubble.h"
#include "game/story/talk/Closeup.h"
#include "game/story/talk/CloseupConfig.h"
#include "game/story/talk/TalkConfig.h"

namespace tansy {

COMPONENT(SpeechBubbleEvent)
COMPONENT(ImageBubbleEvent)
COMPONENT(CloseBubbleEvent)
COMPONENT(FloatingEmojiEventStop)
COMPONENT(DialogueEvent)
COMPONENT(DialogueTrack)

namespace {

/// Returns the actor's character, or null if it has no head over which a bubble can hang.
Ref<MapCharactorObject> SpeakerOf(const Ref<SceneObject>& actor) {
  const Ref<MapCharactorObject> speaker =
      actor ? actor->Get<MapCharactorObject>() : Ref<MapCharactorObject>();
  return speaker && speaker->HeadRoot() ? speaker : Ref<MapCharactorObject>();
}

bool IsInPicture(const MapCharactorObject& speaker) {
  const Vec3 place = Camera::Main()->WorldToViewport(speaker.GetNode().Position() + Vec3(0, 1, 0));
  return place.x >= 0 && place.x <= 1 && place.y >= 0 && place.y <= 1;
}

}  // namespace

// --- Bubbles ------------------------------------------------------------------------------

std::string SpeechBubbleEvent::GetRandomContent() const {
  if (contents.empty()) return "null";
  if (contents.size() == 1) return contents.front();
  int32_t index = lastIndex->index;
  while (index == lastIndex->index) index = Random::Index(contents.size());
  lastIndex->index = index;
  return contents[static_cast<size_t>(index)];
}

bool SpeechBubbleEvent::IsHeard(bool isSeen) const {
  constexpr double UntilForgotten = 300;
  Conversation& own = (*conversations_)[Scene().Name()];
  if (own.scene == &Scene()) return own.isHeard && isSeen;
  const bool isQuiet = std::ranges::none_of(
      *conversations_, [](const auto& other) { return other.second.scene && other.second.isHeard; });
  own.scene = &Scene();
  own.isHeard = isSeen && isQuiet && Clock::Time() >= own.restsUntil;
  if (own.isHeard) own.restsUntil = Clock::Time() + UntilForgotten;
  return own.isHeard;
}

void SpeechBubbleEvent::Trigger(const Ref<SceneObject>& actor) {
  const Ref<MapCharactorObject> speaker = SpeakerOf(actor);
  if (contents.empty() || !speaker || !IsHeard(IsInPicture(*speaker))) return;
  // Seconds that a closing bubble takes to disappear. The new bubble appears after this time at the earliest.
  constexpr float Breath = 0.35f;
  TalkConfig::Current().TakeTurn();
  if (const Ref<MapManager> map = MapManager::Current())
    for (const auto& [id, one] : map->Charactors)
      if (one && !one->CurrCutscene()) one->CloseBubbleAction();
  if (const Ref<SpeechBubble> bubble = BubbleExtension::GetBubble<SpeechBubble>(speaker->HeadRoot(), true))
    bubble->Speak(std::max(delay, Breath), GetRandomContent(), true, speaker->IsBubbleUsePadding());
}

void ImageBubbleEvent::Trigger(const Ref<SceneObject>& actor) {
  const Ref<MapCharactorObject> thinker = SpeakerOf(actor);
  if (contents.empty() || !thinker) return;
  const std::string& picture = contents[static_cast<size_t>(Random::Index(contents.size()))];
  if (const Ref<ImaginationBubble> bubble =
          BubbleExtension::GetBubble<ImaginationBubble>(thinker->HeadRoot(), true))
    bubble->Image(delay, picture, autoStop, thinker->IsBubbleUsePadding(), thinker->ID());
}

void CloseBubbleEvent::Trigger(const Ref<SceneObject>& actor) {
  if (const Ref<MapCharactorObject> speaker = SpeakerOf(actor)) speaker->CloseBubbleAction();
}

void FloatingEmojiEventStop::Trigger(const Ref<SceneObject>& actor) {
  if (const Ref<MapCharactorObject> one = SpeakerOf(actor)) one->CloseFloatingEmoji();
}

// --- Dialogues ----------------------------------------------------------------------------

void DialogueEvent::OnTrigger() {
  const Ref<Closeup> dialogue = Closeup::Current();
  if (!dialogue) {
    Log::Warning(Object().Path() + " has nobody to show its dialogue");
    return End();
  }
  if (!dialogueID.empty() && !CloseupConfig::Current().GetItem(dialogueID))
    Log::Warning(Object().Path() + ", DialogueEvent: Closeup has no row \"" + dialogueID +
                 "\"; nobody speaks");
  hasBegun_ = true;
  dialogue->Hided.Add(this, &DialogueEvent::OnHided);
  dialogue->ShowById(dialogueID);
}

void DialogueEvent::OnEnd() {
  const Ref<Closeup> dialogue = Closeup::Current();
  if (!dialogue) return;
  dialogue->Hided.Remove(this, &DialogueEvent::OnHided);
  dialogue->TryShowNextDialog("");
}

void DialogueEvent::Stop() {
  const Ref<Closeup> dialogue = Closeup::Current();
  if (!hasBegun_ || !dialogue) return;
  dialogue->Hided.Remove(this, &DialogueEvent::OnHided);
  dialogue->Close();
}

void DialogueTrack::Place(const Ref<SceneObject>& actor) {
  if (anchor)
    GetNode().SetPosition(anchor->Position());
  else if (actor)
    GetNode().SetPosition(actor->GetNode().Position());
}

}  // namespace tansy
