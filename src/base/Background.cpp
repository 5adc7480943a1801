#include "base/Background.h"

#include <condition_variable>
#include <deque>
#include <future>
#include <mutex>
#include <thread>

namespace tansy {

namespace {

/// The background thread and its queue of jobs. The whole process shares one instance.
class Worker {
 public:
  static Worker& Only() {
    static Worker worker;
    return worker;
  }
  ~Worker() {
    {
      const std::lock_guard lock(mutex_);
      isEnding_ = true;
    }
    wake_.notify_one();
    thread_.join();
  }

  void Add(std::function<void()> work) {
    {
      const std::lock_guard lock(mutex_);
      waiting_.push_back(std::move(work));
    }
    wake_.notify_one();
  }

 private:
  void Work() {
    for (std::unique_lock lock(mutex_);;) {
      wake_.wait(lock, [this] { return isEnding_ || !waiting_.empty(); });
      if (isEnding_) return;
      const std::function<void()> next = std::move(waiting_.front());
      waiting_.pop_front();
      lock.unlock();
      next();
      lock.lock();
    }
  }

  std::mutex mutex_;
  std::condition_variable wake_;
  std::deque<std::function<void()>> waiting_;
  bool isEnding_ = false;
  // Must stay the last member of the class: the thread uses the other members as soon as it starts.
  std::thread thread_{[this] { Work(); }};
};

}  // namespace

void Background::Run(std::function<void()> work) { Worker::Only().Add(std::move(work)); }

void Background::WaitForAll() {
  std::promise<void> last;
  Run([&last] { last.set_value(); });
  last.get_future().wait();
}

}  // namespace tansy
