/*
 * Shares numbered pieces of work between the calling thread and helper threads. Each round
 * publishes the function under the mutex and wakes helpers, and all of them draw piece numbers
 * from one atomic counter. The caller returns only when no helper is busy, because `paint` is held
 * by pointer.
 */
#include "engine/graphics/PaintWorkers.h"

#include <algorithm>
#include <limits>

namespace tansy {

void PaintWorkers::Run(int count, const Paint& paint) {
  Run(count, std::numeric_limits<size_t>::max(), paint);
}

void PaintWorkers::Run(int count, size_t pixels, const Paint& paint) {
  // With fewer pixels for each thread, waking it takes longer than the time that it saves.
  constexpr size_t Few = 1 << 15;
  // 100000 pixels allow 3 helpers, but 2 pieces need only 1, as the caller paints too. Taking the
  // minimum before the cast keeps huge pixel counts within `int`.
  const int helpers = std::min(static_cast<int>(std::min(pixels / Few, size_t{Most})), count - 1);
  if (helpers > 0) {
    static PaintWorkers workers;
    workers.RunOnThreads(count, helpers, paint);
  } else {
    for (int i = 0; i < count; ++i) paint(i);
  }
}

PaintWorkers::PaintWorkers() {
  const int workers = std::min(static_cast<int>(std::thread::hardware_concurrency()), Most);
  for (int i = 1; i < workers; ++i) threads_.emplace_back([this] { RunWorker(); });
}

PaintWorkers::~PaintWorkers() {
  {
    const std::lock_guard lock(mutex_);
    isEnding_ = true;
  }
  started_.notify_all();
  for (std::thread& thread : threads_) thread.join();
}

void PaintWorkers::RunOnThreads(int count, int helpers, const Paint& paint) {
  {
    const std::lock_guard lock(mutex_);
    paint_ = &paint;
    count_ = count;
    next_ = 0;
    ++round_;
  }
  for (int i = 0; i < helpers; ++i) started_.notify_one();
  TakePieces(paint);
  std::unique_lock lock(mutex_);
  // From here on, a helper that wakes late finds no function and waits again, instead of calling
  // one that may be gone.
  paint_ = nullptr;
  finished_.wait(lock, [this] { return busyCount_ == 0; });
}

void PaintWorkers::RunWorker() {
  std::unique_lock lock(mutex_);
  for (int seen = 0;;) {
    started_.wait(lock, [&] { return isEnding_ || round_ != seen; });
    if (isEnding_) return;
    seen = round_;
    const Paint* const paint = paint_;
    if (!paint) continue;
    ++busyCount_;
    lock.unlock();
    TakePieces(*paint);
    lock.lock();
    if (--busyCount_ == 0) finished_.notify_one();
  }
}

void PaintWorkers::TakePieces(const Paint& paint) {
  for (int piece; (piece = next_++) < count_;) paint(piece);
}

}  // namespace tansy
