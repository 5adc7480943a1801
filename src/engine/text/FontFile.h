#pragma once

#include <cstddef>
#include <string>

namespace tansy {

/// A font file that is mapped into memory. The system loads only the parts that are read. This saves memory,
/// since a font may have twenty thousand letters, of which the game needs few.
class FontFile {
 public:
  /// Opens the file. If it can't be read, Bytes() returns nullptr and Size() returns 0.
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
