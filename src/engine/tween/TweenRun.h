#pragma once

#include <limits>
#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "engine/tween/Tween.h"
#include "engine/tween/Tweens.h"

namespace tansy {

/// The data that only some tweens need.
struct TweenExtras {
  std::string id;
  Multicast<> completed;
  Multicast<> stopped;
  /// Called with the current number by a tween that changes no property; see `Tween::Value`.
  Delegate<float> step;
  /// Used instead of a formula if `TweenRun::ease` is null.
  Curve curve;
  /// Calculates the value for movements that don't lead straight from start to end, such as `Tween::Arc`.
  /// Null for all others.
  Vec4 (*way)(const TweenRun& run, float share) = nullptr;
  Vec4 via{0, 0, 0, 0};
  std::vector<Vec3> swings;
};

/// The steps of a sequence, sorted by start time. Steps with the same start time stay in the order in which
/// they were added.
struct TweenTimeline {
  struct Step {
    double start;
    TweenRun* run;
  };
  /// A position before the beginning, at which even steps that start at 0 have not begun.
  static constexpr double Outside = -1;

  std::vector<Step> steps;
  double place = Outside;
  int pass = 0;
  double lastAppended = 0;
};

/// The state of one running tween, which `Tween` objects refer to. The steps of a sequence are tweens, too;
/// the sequence moves them. Owned by `Tweens`.
struct TweenRun : Referable {
  enum class State : uint8_t { Playing, Paused, Ended };
  /// Whether the tween has read its start value. `Again` is for the steps of a sequence with
  /// `Loop::Incremental`: in each further repetition, they read a new start value and add the same
  /// change to it.
  enum class Start : uint8_t { Unknown, Known, Again };
  /// Whose OnComplete handlers are called while a tween moves.
  /// `All`: those of the tween and of its steps, because the tween plays normally.
  /// `Own`: those of the tween, but not those of its steps, because the tween jumps to its end.
  /// `None`: the tween runs backwards, or it is a step of a sequence that jumps.
  enum class Notify : uint8_t { All, Own, None };

  /// The value that the tween changes. Null for tweens without one: sequences, calls in a sequence, and
  /// tweens that only pass a number to `TweenExtras::step`.
  const TweenProperty* property = nullptr;
  /// The component that the tween changes. For a sequence, the component of one of its steps. If that is
  /// destroyed, the component of another step replaces it. If no component is left, the sequence ends.
  Ref<Component> target;
  Vec4 from{0, 0, 0, 0};
  Vec4 to{0, 0, 0, 0};
  /// The formula of the ease. Null if `TweenExtras::curve` is used instead.
  Easing::Function ease = Easing::Of(Ease::Default);
  /// Seconds since the beginning, including the delay.
  double time = 0;
  /// Duration in seconds, without delay and repetitions.
  double duration = 0;
  float delay = 0;
  int loops = 1;
  /// The frame in which the tween was created. The tween moves from the next frame on.
  uint32_t frame = 0;
  Loop loop = Loop::Restart;
  State state = State::Playing;
  Start start = Start::Unknown;
  /// Whether the tween has joined a sequence, which now moves it.
  bool isStep = false;
  bool relative = false;
  bool unscaled = false;
  bool kept = false;
  /// Whether the delay is over.
  bool begun = false;
  bool complete = false;
  /// Whether `Complete` is running.
  bool completing = false;
  std::unique_ptr<TweenExtras> extras;
  std::unique_ptr<TweenTimeline> timeline;

  TweenExtras& Extras() {
    if (!extras) extras = std::make_unique<TweenExtras>();
    return *extras;
  }
  double Length() const {
    return loops < 0 ? std::numeric_limits<double>::infinity() : delay + duration * loops;
  }
  bool IsOrphaned();

  /// Moves the tween to this many seconds after its beginning, forwards or backwards.
  void MoveTo(double moment, Notify notify);
  /// Frees the tween if it has reached its end. If `Tween::Keep` was called, only pauses it there, so that it
  /// can be rewound.
  void FinishIfComplete();
  /// Ends the tween for good. Calls the handlers of OnStopped only if `notify` is `Notify::All`.
  void End(Notify notify);
  /// Implements `Tween::From`: sets the given value immediately as the start, and makes the present value the
  /// end.
  void StartFromGiven();

 private:
  struct Place {
    int pass;
    float share;
  };
  Place PlaceAt(double running) const;
  float Eased(float share) const { return ease ? ease(share) : extras->curve.Evaluate(share); }
  Vec4 ValueAt(Place place) const;
  void ReadStart();
  void Show(double running);

  void MoveTimeline(double running, Notify notify);
  void MoveSteps(double place, Notify notify);
  void BeginStepsAgain();
  Ref<Component> LivingTarget() const;

  void Raise(Multicast<> TweenExtras::*handlers, const char* name) const;
  void ReportException(const char* callback) const;
};

/// Calls `call` for each running tween, except for the steps of sequences and for tweens that `call` creates.
template <class Call>
void ForEachTween(const Call& call) {
  const std::vector<TweenRun*>& running = Tweens::Running();
  for (size_t i = 0, count = running.size(); i < count; ++i)
    if (!running[i]->isStep && running[i]->state != TweenRun::State::Ended) call(*running[i]);
}

}  // namespace tansy
