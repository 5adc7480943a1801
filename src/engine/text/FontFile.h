#pragma once

#include <cstddef>
#include <string>

namespace tansy {

/// A font file that is mapped into memory. The system loads only the pages that are read, which is
/// a small part of a font with twenty thousand letters. All sizes of the font share them.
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
