/*
 * Decodes Ogg Vorbis data from a C++ stream, which vorbisfile reads through the callbacks below.
 * Only `Open` hands out readers, and only if the library accepts the data. Each reader has a
 * single position, which `Read` moves forward and `Restart` sets back to the first sample.
 */
#include "engine/audio/VorbisReader.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <bit>
#include <vorbis/vorbisfile.h>

namespace tansy {

namespace {

size_t ReadBytes(void* to, size_t size, size_t count, void* source) {
  auto& data = *static_cast<std::istream*>(source);
  // A read that came up short leaves the stream in a failed state, in which it would refuse
  // further reads.
  data.clear();
  data.read(static_cast<char*>(to), static_cast<std::streamsize>(size * count));
  return static_cast<size_t>(data.gcount()) / size;
}
int Seek(void* source, ogg_int64_t offset, int from) {
  auto& data = *static_cast<std::istream*>(source);
  data.clear();
  data.seekg(offset, from == SEEK_SET ? std::ios::beg : from == SEEK_CUR ? std::ios::cur : std::ios::end);
  return data ? 0 : -1;
}
long Tell(void* source) { return static_cast<long>(static_cast<std::istream*>(source)->tellg()); }

}  // namespace

VorbisReader::VorbisReader(std::unique_ptr<std::istream> data)
    : data_(std::move(data)), file_(std::make_unique<OggVorbis_File>()) {}
// The library got no close callback, so this frees the decoder's state only; `data_` still owns
// the stream.
VorbisReader::~VorbisReader() { ov_clear(file_.get()); }

std::unique_ptr<VorbisReader> VorbisReader::Open(std::unique_ptr<std::istream> data) {
  std::unique_ptr<VorbisReader> reader(new VorbisReader(std::move(data)));
  const bool isVorbis = ov_open_callbacks(reader->data_.get(), reader->file_.get(), nullptr, 0,
                                          {ReadBytes, Seek, nullptr, Tell}) == 0;
  return isVorbis ? std::move(reader) : nullptr;
}

int VorbisReader::SampleRate() const { return static_cast<int>(ov_info(file_.get(), -1)->rate); }
int VorbisReader::Channels() const { return ov_info(file_.get(), -1)->channels; }
float VorbisReader::Length() const { return static_cast<float>(ov_time_total(file_.get(), -1)); }

size_t VorbisReader::Read(std::span<int16_t> samples) {
  constexpr int IsBigEndian = std::endian::native == std::endian::big, IsSigned = 1;
  long bytes = OV_HOLE;
  // A hole is a gap in the data, after which decoding can go on, so it must not pass for the end.
  while (bytes == OV_HOLE)
    bytes = ov_read(file_.get(), reinterpret_cast<char*>(samples.data()),
                    static_cast<int>(samples.size_bytes()), IsBigEndian, sizeof(int16_t), IsSigned, nullptr);
  // The samples of all channels count: 4096 bytes are 2048 samples, or 1024 per channel in stereo.
  // Other errors give 0, just as the end does.
  return bytes > 0 ? static_cast<size_t>(bytes) / sizeof(int16_t) : 0;
}

void VorbisReader::Restart() { ov_pcm_seek(file_.get(), 0); }

}  // namespace tansy
