#pragma once

#include <signal.h>
#include <sys/resource.h>

namespace tansy {

/// Keeps the files of this process from growing beyond `size` bytes, like a full disk, until it is destroyed.
class FullDisk {
 public:
  explicit FullDisk(rlim_t size = 0) : signal_(signal(SIGXFSZ, SIG_IGN)) {
    getrlimit(RLIMIT_FSIZE, &before_);
    const rlimit limited{size, before_.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limited);
  }
  ~FullDisk() {
    setrlimit(RLIMIT_FSIZE, &before_);
    signal(SIGXFSZ, signal_);
  }
  FullDisk(const FullDisk&) = delete;

 private:
  sighandler_t signal_;
  rlimit before_{};
};

}  // namespace tansy
