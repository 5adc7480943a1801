#include "engine/graphics/BandWorkers.h"

#include <algorithm>

namespace tansy {

namespace {

constexpr unsigned MostThreads = 7;

}  // namespace

BandWorkers::~BandWorkers() {
  {
    const std::lock_guard lock(mutex_);
    isEnding_ = true;
  }
  started_.notify_all();
  for (std::thread& thread : threads_) thread.join();
}

void BandWorkers::Begin() {
  const unsigned others = std::max(std::thread::hardware_concurrency(), 1u) - 1;
  for (unsigned i = 0; i < std::min(others, MostThreads); ++i) threads_.emplace_back([this] { Work(); });
}

void BandWorkers::Run(int count, const std::function<void(int band)>& paint) {
  if (threads_.empty()) Begin();
  {
    const std::lock_guard lock(mutex_);
    paint_ = &paint;
    count_ = count;
    next_ = 0;
    busy_ = static_cast<int>(threads_.size());
    ++round_;
  }
  started_.notify_all();
  TakeBands();
  std::unique_lock lock(mutex_);
  finished_.wait(lock, [this] { return busy_ == 0; });
}

void BandWorkers::Work() {
  for (int done = 0;;) {
    {
      std::unique_lock lock(mutex_);
      started_.wait(lock, [&] { return isEnding_ || round_ != done; });
      if (isEnding_) return;
      done = round_;
    }
    TakeBands();
    const std::lock_guard lock(mutex_);
    if (--busy_ == 0) finished_.notify_one();
  }
}

void BandWorkers::TakeBands() {
  for (int band; (band = next_++) < count_;) (*paint_)(band);
}

}  // namespace tansy
