/*
 * Spreads bands over threads that sleep between rounds. Run publishes the paint function under the
 * mutex, wakes the threads and paints along with them. All take the next band number from one
 * atomic counter, so no band is painted twice.
 */
#include "engine/graphics/BandWorkers.h"

#include <algorithm>

namespace tansy {

BandWorkers::~BandWorkers() {
  {
    const std::lock_guard lock(mutex_);
    isEnding_ = true;
  }
  started_.notify_all();
  for (std::thread& thread : threads_) thread.join();
}

void BandWorkers::Run(int count, const Paint& paint) {
  if (threads_.empty()) {
    // If the number of processors is unknown, this is 0. Then no thread starts and the caller
    // paints every band.
    const int workers = std::min(static_cast<int>(std::thread::hardware_concurrency()), Most);
    for (int i = 1; i < workers; ++i) threads_.emplace_back([this, i] { Work(i); });
  }
  {
    const std::lock_guard lock(mutex_);
    paint_ = &paint;
    count_ = count;
    next_ = 0;
    ++round_;
  }
  started_.notify_all();
  TakeBands(paint, 0);
  std::unique_lock lock(mutex_);
  // A thread that wakes from now on skips this round. Those counted in `busy_` still use `paint`,
  // so Run must wait for them.
  paint_ = nullptr;
  finished_.wait(lock, [this] { return busy_ == 0; });
}

void BandWorkers::Work(int worker) {
  std::unique_lock lock(mutex_);
  for (int seen = 0;;) {
    started_.wait(lock, [&] { return isEnding_ || round_ != seen; });
    if (isEnding_) return;
    seen = round_;
    const Paint* const paint = paint_;
    if (!paint) continue;
    ++busy_;
    lock.unlock();
    TakeBands(*paint, worker);
    lock.lock();
    if (--busy_ == 0) finished_.notify_one();
  }
}

void BandWorkers::TakeBands(const Paint& paint, int worker) {
  for (int band; (band = next_++) < count_;) paint(band, worker);
}

}  // namespace tansy
