#pragma once

#include <signal.h>
#include <sys/resource.h>

namespace tansy {

/// While it lives, no file of this process can grow beyond a size in bytes, as on a full disk.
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
