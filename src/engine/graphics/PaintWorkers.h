#pragma once

#include <atomic>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace tansy {

/// Paints pieces side by side. The threads touch nothing but pixels; they begin with the
/// first frame that is worth it, and serve all painters.
class PaintWorkers {
 public:
  using Paint = std::function<void(int piece)>;

  /// Calls `paint` for every piece from 0 up to `count`, and returns when all are done.
  static void Run(int count, const Paint& paint);
  /// The same for pieces that may have few pixels together, which are painted sooner than other
  /// threads wake up.
  static void Run(int count, size_t pixels, const Paint& paint);

  ~PaintWorkers();

 private:
  static constexpr int Most = 8;

  PaintWorkers();
  void Share(int count, const Paint& paint);
  void Work();
  void TakePieces(const Paint& paint);

  std::vector<std::thread> threads_;
  std::mutex mutex_;
  std::condition_variable started_, finished_;
  /// What is painted now, or null. Whoever wakes too late finds nothing left to do.
  const Paint* paint_ = nullptr;
  std::atomic<int> next_{0};
  int count_ = 0;
  int round_ = 0;
  int busy_ = 0;
  bool isEnding_ = false;
};

}  // namespace tansy
