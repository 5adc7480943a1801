#pragma once

#include <gtest/gtest.h>
#include <string>
#include <unistd.h>

namespace tansy {

/// Gives up the rights of root, for whom all files are writable, until it is destroyed.
class OrdinaryUser {
 public:
  explicit OrdinaryUser(const std::string& folder) {
    constexpr uid_t Nobody = 65534;
    if (isRoot_) isRoot_ = chown(folder.c_str(), Nobody, Nobody) == 0 && setresuid(Nobody, Nobody, 0) == 0;
  }
  ~OrdinaryUser() {
    if (isRoot_ && setresuid(0, 0, 0) != 0) ADD_FAILURE() << "The test can't become root again.";
  }
  OrdinaryUser(const OrdinaryUser&) = delete;

 private:
  bool isRoot_ = getuid() == 0;
};

}  // namespace tansy
