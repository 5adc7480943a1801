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

/// Lets the actor say one of several lines, drawn at random. An actor outside the screen says nothing. The
/// first line decides for the whole scene: it stays silent if the actor is outside the screen, if another
/// scene is speaking, or if this scene was heard within the last five minutes.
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
  /// The index of the last line drawn by any event. It is not drawn twice in a row.
  struct Last {
    int32_t index = -1;
  };
  static inline RunState<Last> lastIndex;
  /// What is known about a scene's conversation. The scene may speak again at the game time `restsUntil`.
  struct Conversation {
    Ref<Timeline> scene;
    bool isHeard = false;
    double restsUntil = 0;
  };
  /// By the name of the scene.
  static inline RunState<std::map<std::string, Conversation>> conversations_;
  bool IsHeard(bool isSeen) const;
};

/// Shows one of several pictures over the actor, drawn at random. Unused by this game.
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
  /// Also runs when the scene is skipped, so that no bubble stays open.
  bool IsLasting() const override { return true; }
};

/// Removes the emoji over the actor. Unused by this game.
class FloatingEmojiEventStop : public TimelineActorEvent {
 public:
  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(FloatingEmojiEventStop, TimelineItem)
};

/// Shows a dialogue, and pauses the scene until the player has read it. If the scene ends before, the
/// dialogue closes.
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
