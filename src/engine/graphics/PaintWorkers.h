#pragma once

#include <atomic>
#include <condition_variable>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

namespace tansy {

/// Threads that paint the pieces of a picture in parallel. They start at the first call that needs them, and
/// all painters share them. The functions that they run must not access objects of the scene.
class PaintWorkers {
 public:
  using Paint = std::function<void(int piece)>;

  /// Calls `paint` for each piece from 0 to `count` - 1, and returns when all calls have returned.
  static void Run(int count, const Paint& paint);
  /// Like Run above, but wakes only as many threads as are worth it for `pixels`, the number of pixels in all
  /// pieces together. If there are few, the calling thread does all the work.
  static void Run(int count, size_t pixels, const Paint& paint);

  ~PaintWorkers();

 private:
  static constexpr int Most = 8;

  PaintWorkers();
  /// Calls `paint` for all pieces, on the calling thread and on up to `helpers` others.
  void RunOnThreads(int count, int helpers, const Paint& paint);
  void RunWorker();
  void TakePieces(const Paint& paint);

  std::vector<std::thread> threads_;
  std::mutex mutex_;
  std::condition_variable started_, finished_;
  /// The function that the threads call for each piece; nullptr if there is no work. Threads that wake up
  /// after the work is done find nullptr.
  const Paint* paint_ = nullptr;
  std::atomic<int> next_{0};
  int count_ = 0;
  int round_ = 0;
  int busyCount_ = 0;
  bool isEnding_ = false;
};

}  // namespace tansy
