/*
 * Fits interface images to their sprites, finds the size of image files, and makes scaled or
 * trimmed textures. GetImageSize decodes no pixels: it tells PNG, JPEG and GIF apart by their
 * first bytes and reads the size from the header. The texture functions leave the source
 * unchanged, but return that same texture, not a copy, if there is nothing to do. A new texture is
 * marked as changed only if `apply` is true.
 */
#include "toolkit/utils/ImageUtil.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "base/Numbers.h"
#include "engine/files/Files.h"
#include "toolkit/utils/FileUtil.h"

namespace tansy {

void ImageUtil::SetSizeAsSpriteNativeSize(Ref<Image> image) {
  if (!image || !image->GetSprite()) return;
  const Ref<Rect> rect = image->GetRect();
  // Equal anchors come first, because the size delta is the full size only then. Between stretched
  // anchors it would be added to the distance between them.
  rect->SetAnchorMax(rect->AnchorMin());
  rect->SetSizeDelta(image->GetSprite()->Size() / image->PixelsPerUnit());
}

void ImageUtil::SetImageWithSpriteNativeSize(Ref<Image> image, std::shared_ptr<const Sprite> sprite) {
  if (!image) return;
  // The sprite must be in place before the next call, which reads its size. A null sprite is set
  // as well, but leaves the rectangle as it was.
  image->SetSprite(std::move(sprite));
  SetSizeAsSpriteNativeSize(image);
}

// --- Image sizes -----------------------------------------------------------------

namespace {

/// Reads numbers from the bytes of a file. Bytes beyond the end count as 0.
struct Header {
  // Only a view, so the file's contents must outlive the Header.
  std::string_view bytes;
  int Byte(size_t at) const { return at < bytes.size() ? static_cast<unsigned char>(bytes[at]) : 0; }
  int Big16(size_t at) const { return Byte(at) << 8 | Byte(at + 1); }
  int Little16(size_t at) const { return Byte(at + 1) << 8 | Byte(at); }
};

bool FindJpegSize(const Header& file, int& width, int& height) {
  // Starts behind the two-byte start marker and walks from segment to segment. Bytes other than FF
  // are skipped until the next marker.
  for (size_t at = 2; at + 1 < file.bytes.size();) {
    if (file.Byte(at++) != 0xFF) continue;
    const int marker = file.Byte(at++);
    // C0 to CF mark frame headers, which hold the size, except for C4, C8 and CC, which have other
    // uses.
    const bool isFrame =
        marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC;
    // `at` now points to the two length bytes. One byte for the precision follows, then the height
    // at 3 and the width at 5, which makes seven bytes in all.
    if (isFrame && at + 7 <= file.bytes.size()) {
      height = file.Big16(at + 3);
      width = file.Big16(at + 5);
      return true;
    }
    // `length` is the size of the segment, including the two bytes that store the length itself. So a value
    // below 2 is invalid.
    const int length = file.Big16(at);
    // The image ends at D9 and its compressed data begins at DA. The frame header has to come
    // before both, so searching on is pointless.
    if (isFrame || marker == 0xD9 || marker == 0xDA || length < 2) return false;
    at += static_cast<size_t>(length);
  }
  return false;
}

}  // namespace

bool ImageUtil::GetImageSize(const std::string& imgPath, int& width, int& height) {
  // Cleared first, so that both sizes are 0 whenever the result is false.
  width = height = 0;
  if (!Files::Exists(imgPath)) return false;
  const std::string content = FileUtil::NeedAllBytes(imgPath);
  const Header file{content};
  if (content.starts_with("\x89PNG\r\n\x1A\n")) {
    if (content.size() < 25) return false;
    // The 8-byte signature is followed by the length and type of the first chunk, 4 bytes each, so
    // the width starts at 16 and the height at 20. Both are big-endian: 00 00 02 80 gives 640.
    width = file.Big16(16) << 16 | file.Big16(18);
    height = file.Big16(20) << 16 | file.Big16(22);
    return true;
  }
  if (content.starts_with("\xFF\xD8\xFF")) return FindJpegSize(file, width, height);
  if (!content.starts_with("GIF") || content.size() <= 10) return false;
  // The sizes follow the six-byte signature in little-endian order: 40 01 gives 0x0140 = 320.
  width = file.Little16(6);
  height = file.Little16(8);
  return true;
}

// --- Textures ----------------------------------------------------------------------

std::shared_ptr<Texture> ImageUtil::ScaleTexture2D(std::shared_ptr<Texture> srcTex, float wScale,
                                                   float hScale, bool, bool apply, bool) {
  const int width = RoundToInt(static_cast<float>(srcTex->Width()) * wScale);
  const int height = RoundToInt(static_cast<float>(srcTex->Height()) * hScale);
  if (width == srcTex->Width() && height == srcTex->Height()) return srcTex;
  // The scale is computed again from the rounded size, so that the new pixels span the old texture
  // exactly: 10 columns at 0.33 become 3, which makes the scale 0.3.
  const float sx = static_cast<float>(width) / static_cast<float>(srcTex->Width());
  const float sy = static_cast<float>(height) / static_cast<float>(srcTex->Height());
  auto scaled = std::make_shared<Texture>(std::max(width, 1), std::max(height, 1));

  // The old rows or columns that a new pixel covers. The new pixel is the average of the old pixels in them.
  struct Span {
    float from, to;
    float Overlap(int pixel) const {
      return std::min(to, static_cast<float>(pixel + 1)) - std::max(from, static_cast<float>(pixel));
    }
  };
  const auto cover = [](int at, float scale) {
    // Ends just short of the next pixel, so that rounding errors don't reach past the last column.
    // At scale 0.5, pixel 1 covers 2 to 3.9998, which is old columns 2 and 3.
    return Span{static_cast<float>(at) / scale, (static_cast<float>(at) + 0.9999f) / scale};
  };
  for (int y = 0; y < height; ++y) {
    const Span rows = cover(y, sy);
    for (int x = 0; x < width; ++x) {
      const Span columns = cover(x, sx);
      std::array<float, 4> sum{};
      for (int row = static_cast<int>(rows.from); static_cast<float>(row) < rows.to; ++row) {
        for (int column = static_cast<int>(columns.from); static_cast<float>(column) < columns.to; ++column) {
          // The share of the new pixel that this old one fills. At scale 0.5, each of four old
          // pixels weighs about 0.5 * 0.5 = 0.25.
          const float weight = sx * columns.Overlap(column) * sy * rows.Overlap(row);
          const Pixel pixel = srcTex->Get(column, row);
          sum[0] += weight * pixel.r;
          sum[1] += weight * pixel.g;
          sum[2] += weight * pixel.b;
          sum[3] += weight * pixel.a;
        }
      }
      const auto byte = [](float value) {
        // The weights add up to slightly less than 1, so a plain 255 arrives as about 254.95.
        // Cutting off the fraction would darken it to 254.
        return static_cast<uint8_t>(std::clamp(std::nearbyint(value), 0.0f, 255.0f));
      };
      scaled->Set(x, y, {byte(sum[0]), byte(sum[1]), byte(sum[2]), byte(sum[3])});
    }
  }
  if (apply) scaled->MarkChanged();
  return scaled;
}

namespace {

struct Margins {
  int before = 0, after = 0;
};

/// Counts the transparent rows or columns at two opposite edges of a texture. If `symmetric` is true, the
/// smaller count is returned for both edges. Otherwise, a half that is completely transparent counts as 0.
/// Returns nullopt if both halves are transparent. Skips up to `reserve` rows or columns in the middle.
template <class IsEmpty>
std::optional<Margins> FindMargins(int count, int reserve, bool symmetric, const IsEmpty& isEmpty) {
  std::optional<int> before, after;
  // Walks inwards from both edges at once, and the condition keeps the two sides from crossing.
  // With 8 columns and a reserve of 2, `i` runs from 0 to 2, and columns 3 and 4 are not tested.
  for (int i = 0; 2 * i + reserve < count && !(before && after); ++i) {
    if (!before && !isEmpty(i)) before = i;
    if (!after && !isEmpty(count - 1 - i)) after = i;
    // The side that meets content first decides for both, so nothing visible is cut and the centre
    // stays where it was.
    if (symmetric && (before || after)) return Margins{i, i};
  }
  if (!before && !after) return std::nullopt;
  return Margins{before.value_or(0), after.value_or(0)};
}

}  // namespace

std::shared_ptr<Texture> ImageUtil::TrimTexture2D(std::shared_ptr<Texture> srcTex, bool symmetric, bool,
                                                  bool apply, bool) {
  const int width = srcTex->Width(), height = srcTex->Height();
  const auto columns = FindMargins(width, 2, symmetric, [&](int x) {
    for (int y = 0; y < height; ++y)
      if (srcTex->Get(x, y).a) return false;
    return true;
  });
  const auto rows = FindMargins(height, 0, symmetric, [&](int y) {
    for (int x = 0; x < width; ++x)
      if (srcTex->Get(x, y).a) return false;
    return true;
  });
  // Applies to a fully transparent texture, but also to one whose content lies only in the middle
  // columns that FindMargins skips.
  if (!columns || !rows) return srcTex;
  // With a width of 10 and margins of 2 and 3, columns 2 to 6 remain, so the new width is 5.
  auto trimmed = std::make_shared<Texture>(width - columns->before - columns->after,
                                           height - rows->before - rows->after);
  for (int y = 0; y < trimmed->Height(); ++y)
    std::copy_n(srcTex->Row(y + rows->before) + columns->before, trimmed->Width(), trimmed->Row(y));
  if (apply) trimmed->MarkChanged();
  return trimmed;
}

}  // namespace tansy
