#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "engine/sequencer/StageItems.h"
#include "game/story/bubbles/FloatingEmoji.h"
#include "game/story/staging/TimelineSpringEvent.h"

namespace tansy {

// Timeline items for what the characters of a scene say, think and feel.

/// Shows a speech bubble over the actor with one of several lines, chosen at random. An actor outside the
/// screen says nothing. The first line decides for the whole scene: the scene stays silent if the actor is
/// outside the screen, if another scene is speaking, or if a scene of this name has spoken within the last
/// five minutes.
class SpeechBubbleEvent : public TimelineActorEvent {
 public:
  float delay = 0;
  /// The lines, as terms.
  std::vector<std::string> contents;

  std::string GetRandomContent() const;
  void SetContent(std::vector<std::string> lines) { contents = std::move(lines); }
  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(SpeechBubbleEvent, TimelineItem, delay, contents)

 private:
  /// The index of the line that any event chose last. The next event chooses another index.
  struct Last {
    int32_t index = -1;
  };
  static inline RunState<Last> lastIndex;
  /// Whether the scene that plays now may speak, and the game time from which it may speak when it plays
  /// again.
  struct Conversation {
    Ref<Timeline> scene;
    bool isHeard = false;
    double restsUntil = 0;
  };
  /// The conversations, by the name of their scene.
  static inline RunState<std::map<std::string, Conversation>> conversations_;
  bool IsHeard(bool isSeen) const;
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
  /// True, so that the bubble also closes if the scene is skipped.
  bool IsLasting() const override { return true; }
};

/// Removes the emoji over the actor. Unused by this game.
class FloatingEmojiEventStop : public TimelineActorEvent {
 public:
  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(FloatingEmojiEventStop, TimelineItem)
};

/// Shows a dialogue, and pauses the scene until the player has read it. The dialogue also closes when the
/// scene is stopped.
class DialogueEvent : public TimelineGlobalSpringEvent {
 public:
  std::string dialogueID;

  void Stop() override;

  DERIVED_MEMBERS(DialogueEvent, TimelineGlobalSpringEvent, dialogueID)

 protected:
  void OnTrigger() override;
  void OnEnd() override;

 private:
  void OnHided() { End(); }
  bool hasBegun_ = false;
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
