#pragma once

#include <limits>
#include <memory>
#include <vector>

#include "engine/core/Component.h"
#include "engine/tween/Tween.h"
#include "engine/tween/Tweens.h"

namespace tansy {

/// What only some tweens have.
struct TweenExtras {
  std::string id;
  Multicast<> completed;
  Multicast<> stopped;
  /// Gets the number of a tween without a property.
  Delegate<float> step;
  /// Takes the place of the ease's formula.
  Curve curve;
  /// Takes the place of the straight way from start to end.
  Vec4 (*way)(const TweenRun& run, float share) = nullptr;
  Vec4 via{0, 0, 0, 0};
  std::vector<Vec3> swings;
};

/// The steps of a sequence, sorted by when they start, equal ones as they were added.
struct TweenTimeline {
  struct Step {
    double start;
    TweenRun* run;
  };
  /// Before the first moment, so that also steps at 0 have yet to begin.
  static constexpr double Outside = -1;

  std::vector<Step> steps;
  double place = Outside;
  int pass = 0;
  double lastAppended = 0;
};

/// One tween: what a Tween names, and what is read and written in every frame. The
/// steps of a sequence are tweens that the sequence moves. Lives in the store of Tweens.
struct TweenRun : Referable {
  enum class State : uint8_t { Playing, Paused, Ended };
  /// Again: known, but the next pass of an incremental sequence goes on from what it finds.
  enum class Start : uint8_t { Unknown, Known, Again };
  /// Who hears of completed tweens: on a normal way forward all handlers, on a jump
  /// to the end only those of the whole, on the way back none.
  enum class Way : uint8_t { Heard, Jump, Quiet };

  /// Null for a sequence, a call, and a number that is handed to a step.
  const TweenProperty* property = nullptr;
  /// For a sequence, one of its steps' targets that still exists.
  Ref<Component> target;
  Vec4 from{0, 0, 0, 0};
  Vec4 to{0, 0, 0, 0};
  /// Null where a curve takes its place.
  Easing::Function ease = Easing::Of(Ease::Default);
  /// Seconds since the beginning, the delay included.
  double time = 0;
  /// Of one pass.
  double duration = 0;
  float delay = 0;
  int loops = 1;
  /// The frame it was made in: it moves from the next one on.
  uint32_t frame = 0;
  Loop loop = Loop::Restart;
  State state = State::Playing;
  Start start = Start::Unknown;
  /// Moved by the sequence it joined.
  bool isStep = false;
  bool relative = false;
  bool unscaled = false;
  bool kept = false;
  /// The delay is over.
  bool begun = false;
  bool complete = false;
  /// On its jump to the end.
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

  /// Brings it to a moment since its beginning, forwards or back.
  void MoveTo(double moment, Way way);
  /// It has come to its end: it frees itself, or stays to be rewound.
  void Settle();
  /// Over for good. Quiet when its targets are gone.
  void End(Way way);
  /// The given value becomes the start, set at once, and what is found the end.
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

  void MoveTimeline(double running, Way way);
  void MoveSteps(double place, Way way);
  void BeginStepsAgain();
  Ref<Component> LivingTarget() const;

  void Raise(Multicast<> TweenExtras::*handlers, const char* name) const;
  void Report(const char* callback) const;
};

/// Calls for each tween that runs by itself, and not for those that the calls add.
template <class Call>
void ForEachTween(const Call& call) {
  const std::vector<TweenRun*>& running = Tweens::Running();
  for (size_t i = 0, count = running.size(); i < count; ++i)
    if (!running[i]->isStep && running[i]->state != TweenRun::State::Ended) call(*running[i]);
}

}  // namespace tansy
