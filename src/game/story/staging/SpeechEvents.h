#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "engine/sequencer/StageItems.h"
#include "game/story/bubbles/FloatingEmoji.h"
#include "game/story/staging/TimelineSpringEvent.h"

namespace tansy {

// What the people of a scene say, think and feel.

/// One of several lines; never the one in the same place twice in a row. Whoever is out of the picture
/// says nothing. The first line decides for its whole scene whether it has words: not when nobody sees
/// its beginning, while another scene speaks, or within five minutes after it was heard.
class SpeechBubbleEvent : public TimelineActorEvent {
 public:
  float delay = 0;
  /// Terms.
  std::vector<std::string> contents;

  std::string GetRandomContent() const;
  void SetContent(std::vector<std::string> lines) { contents = std::move(lines); }
  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(SpeechBubbleEvent, TimelineItem, delay, contents)

 private:
  /// All events of the kind share it.
  struct Last {
    int32_t index = -1;
  };
  static inline RunState<Last> lastIndex;
  struct Conversation {
    Ref<Timeline> scene;
    bool isHeard = false;
    double restsUntil = 0;
  };
  static inline RunState<std::map<std::string, Conversation>> conversations_;
  bool IsHeard(bool isSeen) const;
};

class ImageBubbleEvent : public TimelineActorEvent {
 public:
  float delay = 0;
  /// Pictures below "ImaginationBubble/".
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
  /// No words are left hanging when the scene is cut short.
  bool IsLasting() const override { return true; }
};

class FloatingEmojiEventStop : public TimelineActorEvent {
 public:
  void Trigger(const Ref<SceneObject>& actor) override;

  DERIVED_MEMBERS(FloatingEmojiEventStop, TimelineItem)
};

/// The scene waits until a dialogue has been read. Skipped in the middle, it is over with the scene.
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

/// A sound that comes from whoever speaks, or from its anchor.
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
