/*
 * Hangs bubbles over the characters of a cut scene, and hands its dialogues to the scene's
 * `Closeup`. Bubble and emoji events do nothing for an actor without a character that has a head.
 * A dialogue event listens to `Hided` from `OnTrigger` until `OnEnd`, so closing the dialogue ends
 * the event and lets the cut scene go on.
 */
#include "game/story/staging/SpeechEvents.h"

#include "base/Log.h"
#include "base/Random.h"
#include "engine/core/Camera.h"
#include "game/map/characters/MapCharactorObject.h"
#include "game/story/bubbles/BubbleExtension.h"
#include "game/story/bubbles/ImaginationBubble.h"
#include "game/story/bubbles/SpeechBubble.h"
#include "game/story/talk/Closeup.h"
#include "game/story/talk/CloseupConfig.h"

namespace tansy {

COMPONENT(SpeechBubbleEvent)
COMPONENT(ImageBubbleEvent)
COMPONENT(CloseBubbleEvent)
COMPONENT(FloatingEmojiEventPlay)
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
  // Tests a point one unit above the character's position, in viewport coordinates, where the
  // picture spans 0 to 1 on both axes.
  const Vec3 place = Camera::Main()->WorldToViewport(speaker.GetNode().Position() + Vec3(0, 1, 0));
  return place.x >= 0 && place.x <= 1 && place.y >= 0 && place.y <= 1;
}

}  // namespace

// --- Bubbles ------------------------------------------------------------------------------

std::string SpeechBubbleEvent::GetRandomContent() const {
  if (contents.empty()) return "null";
  if (contents.size() == 1) return contents.front();
  // Starting from the last index makes the loop draw at least once, and having two or more lines
  // lets it end. If the last index is 2 and there are three lines, only 0 or 1 is accepted; after
  // the initial -1, any draw is.
  int32_t index = lastIndex->index;
  while (index == lastIndex->index) index = Random::Index(contents.size());
  lastIndex->index = index;
  return contents[static_cast<size_t>(index)];
}

void SpeechBubbleEvent::Trigger(const Ref<SceneObject>& actor) {
  const Ref<MapCharactorObject> speaker = SpeakerOf(actor);
  if (contents.empty() || !speaker || !IsInPicture(*speaker)) return;
  if (const Ref<SpeechBubble> bubble = BubbleExtension::GetBubble<SpeechBubble>(speaker->HeadRoot(), true))
    bubble->Speak(delay, GetRandomContent(), true, speaker->IsBubbleUsePadding());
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
    // `Trigger` may have paused the cut scene already; `End` resumes it.
    return End();
  }
  if (!dialogueID.empty() && !CloseupConfig::Current().GetItem(dialogueID))
    Log::Warning(Object().Path() + ", DialogueEvent: Closeup has no row \"" + dialogueID +
                 "\"; nobody speaks");
  // Must come before `ShowById`, which raises `Hided` immediately for an unknown id. Added later,
  // the handler would miss that call and the cut scene would stay paused.
  dialogue->Hided.Add(this, &DialogueEvent::OnHided);
  dialogue->ShowById(dialogueID);
}

void DialogueEvent::OnEnd() {
  const Ref<Closeup> dialogue = Closeup::Current();
  if (!dialogue) return;
  // The call below can close the dialogue and raise `Hided`, which would run `End` a second time
  // from in here.
  dialogue->Hided.Remove(this, &DialogueEvent::OnHided);
  // Does nothing if the dialogue has already closed, because `Closeup` then has no current line.
  dialogue->TryShowNextDialog("");
}

void DialogueTrack::Place(const Ref<SceneObject>& actor) {
  if (anchor)
    GetNode().SetPosition(anchor->Position());
  else if (actor)
    GetNode().SetPosition(actor->GetNode().Position());
}

}  // namespace tansy
