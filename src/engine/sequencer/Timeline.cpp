/*
 * Plays a cut scene by moving a clock across items sorted by time. Begin collects the items and
 * resets the clock. OnFrame and Skip advance through RunUntil, which triggers and ends due items
 * one by one, and Rewind undoes them backwards. An item's callback may stop or restart the
 * timeline, so callers save `run_`, which Begin and Finish increase, and give up if it has
 * changed.
 */
#include "engine/sequencer/Timeline.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "engine/core/Clock.h"
#include "engine/core/Scene.h"

namespace tansy {

COMPONENT(ActorTrack)

namespace {

/// After a skip, playback resumes this many seconds before the next unskippable item.
constexpr float LeadIn = 0.1f;

}  // namespace

Timeline& TimelineItem::GetTimeline() const { return *timeline_; }

// --- Items --------------------------------------------------------------------------------

void Timeline::FindItems() {
  entries_.clear();
  for (const Ref<TimelineItem>& item : Object().AllInChildren<TimelineItem>()) {
    if (!item->Enabled()) continue;
    item->timeline_ = this;
    entries_.push_back({item, FindActor(item->Object().GetInParents<ActorTrack>())});
  }
  // Items with equal times keep the order in which they were found. NextDue needs the sorting,
  // since it takes the entry at `next_` as the earliest start.
  std::ranges::stable_sort(entries_, {}, [](const Entry& entry) { return entry.item->time; });
}

Ref<SceneObject> Timeline::FindActor(const Ref<ActorTrack>& track) const {
  if (!track || track->actor.empty()) return {};
  if (rootName.empty()) return Scene::Find(track->actor);
  const Ref<SceneObject> root = Scene::Find(rootName);
  const Ref<Node> found = root ? root->GetNode().FindChild(track->actor) : Ref<Node>();
  return found ? Ref<SceneObject>(found->Object()) : Ref<SceneObject>();
}

std::vector<Ref<SceneObject>> Timeline::Actors() const {
  std::vector<Ref<SceneObject>> actors;
  for (const Ref<ActorTrack>& track : Object().AllInChildren<ActorTrack>())
    if (const Ref<SceneObject> actor = FindActor(track);
        actor && std::ranges::find(actors, actor) == actors.end())
      actors.push_back(actor);
  return actors;
}

float Timeline::EndTime() const {
  float end = duration;
  for (const Entry& entry : entries_)
    if (entry.item) end = std::max(end, entry.End());
  return end;
}

// --- Playing ------------------------------------------------------------------------------

void Timeline::Play() {
  if (state_ == State::Paused) return Resume();
  if (state_ == State::Inactive) Begin(State::Playing);
}

void Timeline::Replay() { BeginAnew(State::Replaying); }

void Timeline::BeginAnew(State state) {
  // If an item begins another run during the rewind or the stopping, that run goes on and this
  // restart is dropped.
  const uint64_t run = run_;
  if (state_ != State::Inactive) {
    Rewind();
    if (run == run_) StopItems();
  }
  if (run == run_) Begin(state);
}

void Timeline::Begin(State state) {
  const uint64_t run = ++run_;
  FindItems();
  time_ = 0;
  next_ = 0;
  state_ = state;
  // A copy, because an item that restarts the timeline makes FindItems rebuild `entries_` during
  // the loop.
  const std::vector<Entry> items = entries_;
  for (const Entry& entry : items) {
    if (entry.item) entry.item->CallInitialize(entry.actor);
    if (run != run_) return;
  }
}

void Timeline::Pause() {
  if (state_ != State::Playing && state_ != State::Replaying) return;
  beforePause_ = state_;
  state_ = State::Paused;
}

void Timeline::Resume() {
  if (state_ == State::Paused) state_ = beforePause_;
}

void Timeline::OnFrame() {
  if (state_ != State::Playing && state_ != State::Replaying) return;
  const float seconds = Clock::Dt();
  const uint64_t run = run_;
  if (!RunUntil(time_ + seconds)) return;
  for (size_t i = 0; i < entries_.size(); ++i) {
    const Entry entry = entries_[i];
    if (!entry.IsRunning() || !entry.item) continue;
    entry.item->CallUpdateTime(time_ - entry.item->time, seconds, entry.actor);
    if (run != run_ || state_ == State::Paused) return;
  }
  if (time_ < EndTime()) return;
  if (!loops) return Finish();
  // Begin sets the clock to 0, so the time by which this frame overshot the end is lost.
  BeginAnew(State::Playing);
}

// Returns the earliest start or end up to `until`, or null. The `<=` lets an end win over a start:
// if one item ends at 2 and another starts at 2, the first ends before the second is triggered.
Timeline::Entry* Timeline::NextDue(float until) {
  while (next_ < entries_.size() && !entries_[next_].item) ++next_;
  Entry* due = next_ < entries_.size() && entries_[next_].item->time <= until ? &entries_[next_] : nullptr;
  for (Entry& entry : entries_) {
    if (!entry.IsRunning() || !entry.item || entry.End() > until) continue;
    const float best = !due ? until : due->IsRunning() ? due->End() : due->item->time;
    if (!due || entry.End() <= best) due = &entry;
  }
  return due;
}

bool Timeline::RunUntil(float end) {
  const uint64_t run = run_;
  const State state = state_;
  while (Entry* const due = NextDue(end)) {
    const Entry entry = *due;
    time_ = std::max(time_, entry.IsRunning() ? entry.End() : entry.item->time);
    // Set before the callback, which may rebuild `entries_` and leave `due` dangling. A rewind
    // from inside Trigger then also reverses this item. An item without length is over at once and
    // gets no CallEnd.
    due->phase = !entry.IsRunning() && entry.item->Length() > 0 ? Entry::Phase::Running : Entry::Phase::Over;
    if (entry.IsRunning()) {
      entry.item->CallEnd(entry.actor);
    } else {
      ++next_;
      // When the player skips to the time `end`, an item runs only if its effect lasts beyond the cut scene,
      // or if the item is still running at `end`.
      if (state == State::Skipping && !entry.item->IsLasting() && entry.End() <= end) {
        // Keeps Rewind from reversing an item that was never triggered.
        due->phase = Entry::Phase::PassedOver;
        continue;
      }
      entry.item->CallTrigger(entry.actor);
    }
    // If the item paused the timeline, `time_` stays at this moment and `next_` is already past
    // the item, so Resume continues with whatever is due next.
    if (run != run_ || state != state_) return false;
  }
  // If an item has skipped a part of the cut scene, `time_` may already be later than `end`. Don't go back.
  time_ = std::max(time_, end);
  return true;
}

// --- Ends ---------------------------------------------------------------------------------

void Timeline::Skip() {
  if (state_ == State::Inactive || state_ == State::Scrubbing) return;
  const uint64_t run = run_;
  state_ = State::Skipping;
  const std::vector<Entry> items = entries_;
  for (const Entry& entry : items) {
    if (entry.item) entry.item->CallSkip(entry.actor);
    if (run != run_) return;
  }
  const auto seen = std::find_if(entries_.begin() + static_cast<std::ptrdiff_t>(next_), entries_.end(),
                                 [](const Entry& entry) { return entry.item && !entry.item->skippable; });
  const bool toEnd = seen == entries_.end();
  // With an unskippable item at 10, the clock goes to 9.9. If it already shows 9.95, it stays
  // there.
  if (!RunUntil(toEnd ? EndTime() : std::max(time_, seen->item->time - LeadIn))) return;
  if (toEnd) return Finish();
  state_ = State::Playing;
}

void Timeline::Stop() {
  if (state_ == State::Inactive || state_ == State::Scrubbing) return;
  const uint64_t run = run_;
  Rewind();
  if (run == run_) Finish();
}

void Timeline::Rewind() {
  // While the state is Scrubbing, items can't resume, skip or stop the timeline.
  state_ = State::Scrubbing;
  struct Moment {
    float time;
    bool isBegin;
    Entry entry;
  };
  std::vector<Moment> moments;
  for (const Entry& entry : entries_) {
    if (!entry.item || (!entry.IsRunning() && entry.phase != Entry::Phase::Over)) continue;
    moments.push_back({entry.item->time, true, entry});
    // A running item has not ended yet, so only its beginning is undone.
    if (!entry.IsRunning() && entry.item->Length() > 0) moments.push_back({entry.End(), false, entry});
  }
  // At equal times, ends sort before beginnings, as in NextDue. Read backwards, an item that began
  // at 2 is reversed before the end of another at 2 is undone.
  std::ranges::stable_sort(moments, {}, [](const Moment& one) { return std::pair(one.time, one.isBegin); });
  const uint64_t run = run_;
  for (const auto& [time, isBegin, entry] : std::views::reverse(moments)) {
    if (!entry.item) continue;
    time_ = time;
    if (isBegin)
      entry.item->CallReverse(entry.actor);
    else
      entry.item->CallReverseEnd(entry.actor);
    if (run != run_) return;
  }
}

void Timeline::StopItems() {
  const std::vector<Entry> items = entries_;
  for (const Entry& entry : items)
    if (entry.item) entry.item->CallStop(entry.actor);
}

void Timeline::Finish() {
  // Both changes come before the callbacks: loops of the old run notice that it is over, and
  // OnFinished can call Play, which begins only from Inactive.
  ++run_;
  state_ = State::Inactive;
  StopItems();
  OnFinished();
}

}  // namespace tansy
