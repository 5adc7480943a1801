#pragma once

#include <atomic>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace tansy {

/// Divides one piece of painting into bands and works on them side by side. The threads
/// touch nothing but pixels; they begin with the first call and end with this object.
class BandWorkers {
 public:
  using Paint = std::function<void(int band, int worker)>;
  /// Workers are numbered from 0, who calls, to one less than this.
  static constexpr int Most = 8;

  ~BandWorkers();
  /// Calls `paint` for every band from 0 up to `count`, and returns when all are done.
  void Run(int count, const Paint& paint);

 private:
  void Work(int worker);
  void TakeBands(const Paint& paint, int worker);

  std::vector<std::thread> threads_;
  std::mutex mutex_;
  std::condition_variable started_, finished_;
  /// What is painted now, or null. Who wakes too late finds nothing left to do.
  const Paint* paint_ = nullptr;
  std::atomic<int> next_{0};
  int count_ = 0;
  int round_ = 0;
  int busy_ = 0;
  bool isEnding_ = false;
};

}  // namespace tansy
