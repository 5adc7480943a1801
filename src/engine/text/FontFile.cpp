/*
 * Maps a whole file read-only for the life of the object; an empty file, which mmap would refuse,
 * ends like a missing one.
 */
#include "engine/text/FontFile.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace tansy {

FontFile::FontFile(const std::string& path) {
  const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return;
  struct stat about {};
  if (fstat(file, &about) == 0 && about.st_size > 0) {
    const auto size = static_cast<size_t>(about.st_size);
    void* const bytes = mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0);
    if (bytes != MAP_FAILED) {
      bytes_ = bytes;
      size_ = size;
    }
  }
  // The mapping stays valid after its descriptor is closed.
  close(file);
}

FontFile::~FontFile() {
  if (bytes_) munmap(bytes_, size_);
}

}  // namespace tansy
