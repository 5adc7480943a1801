#pragma once

#include <string>
#include <vector>

#include "base/RunState.h"
#include "engine/sequencer/StageItems.h"
#include "game/story/bubbles/FloatingEmoji.h"
#include "game/story/staging/TimelineSpringEvent.h"

namespace tansy {

// Timeline items for what the characters of a cut scene say, think and feel.

/// Shows a speech bubble over the actor with one of several lines, chosen at random. Shows nothing if the
/// actor is outside the screen.
class SpeechBubbleEvent : public TimelineActorEvent {
 public:
  float delay = 0;
  /// The lines, as keys for `Texts::Get`.
  std::vector<std::string> contents;

  std::string GetRandomContent() const;
  void SetContent(std::vector<std::string> lines) { contents = std::move(lines); }
  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(SpeechBubbleEvent, TimelineItem, delay, contents)

 private:
  /// The index of the line that was chosen last, by any `SpeechBubbleEvent`. The next event chooses a
  /// different index.
  struct Last {
    int32_t index = -1;
  };
  static inline RunState<Last> lastIndex;
};

/// Shows a bubble over the actor with one of several pictures, chosen at random. Unused by this game.
class ImageBubbleEvent : public TimelineActorEvent {
 public:
  float delay = 0;
  /// Names of pictures in "ImaginationBubble/".
  std::vector<std::string> contents;
  bool autoStop = true;

  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(ImageBubbleEvent, TimelineItem, delay, contents, autoStop)
};

class CloseBubbleEvent : public TimelineActorEvent {
 public:
  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(CloseBubbleEvent, TimelineItem)

 protected:
  /// Returns true, so that the event also runs, and closes the bubble, if the cut scene is skipped.
  bool IsLasting() const override { return true; }
};

/// Changes nothing: an emoji over the actor is shown with `MapCharactorObject::ShowFoatingEmoji`. Unused by
/// this game.
class FloatingEmojiEventPlay : public TimelineActorEvent {
 public:
  bool neverStop = false;
  float delay = 0;
  float showTime = 0;
  FloatEmojiType emojiType{};
  Vec2 offset{0, 0};

  void Trigger(const Ref<SceneObject>&) override {}

  DERIVED_MEMBERS(FloatingEmojiEventPlay, TimelineItem, neverStop, delay, showTime, emojiType, offset)
};

/// Removes the emoji over the actor. Unused by this game.
class FloatingEmojiEventStop : public TimelineActorEvent {
 public:
  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(FloatingEmojiEventStop, TimelineItem)
};

/// Shows a dialogue, and pauses the cut scene until the player has read it. If the player skips the cut
/// scene, the dialogue goes on with its next line.
class DialogueEvent : public TimelineGlobalSpringEvent {
 public:
  std::string dialogueID;

  DERIVED_MEMBERS(DialogueEvent, TimelineGlobalSpringEvent, dialogueID)

 protected:
  void OnTrigger() override;
  void OnEnd() override;

 private:
  void OnHided() { End(); }
};

/// Plays a sound at the position of `anchor`, or of the actor if `anchor` is null. Unused by this game.
class DialogueTrack : public AudioTrack {
 public:
  Ref<Node> anchor;

  void Initialize(const Ref<SceneObject>& actor) override { Place(actor); }
  void UpdateTime(const Ref<SceneObject>& actor, float, float) override { Place(actor); }

  DERIVED_MEMBERS(DialogueTrack, AudioTrack, anchor)

 private:
  void Place(const Ref<SceneObject>& actor);
};

}  // namespace tansy
