#pragma once

#include <cstddef>
#include <string>

namespace tansy {

/// A font file as a part of memory. The system reads only the pages that are looked at, which is
/// little of a font with twenty thousand letters, and each size of the font finds them there.
class FontFile {
 public:
  /// Empty when there is no such file.
  explicit FontFile(const std::string& path);
  ~FontFile();
  FontFile(const FontFile&) = delete;

  const void* Bytes() const { return bytes_; }
  size_t Size() const { return size_; }

 private:
  void* bytes_ = nullptr;
  size_t size_ = 0;
};

}  // namespace tansy
