#include "engine/text/Face.h"

#include <SDL_ttf.h>
#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Log.h"
#include "engine/graphics/Texture.h"
#include "engine/text/Scripts.h"

namespace tansy {

namespace {

constexpr float MeasuredPixels = 256;

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

/// Returns a copy of the text with a space before and after it; valid until the next call. SDL_ttf reports
/// too large a width if the first or last glyph of a text reaches beyond its advance width. Spaces never do,
/// so the width with both spaces, minus the width of two spaces, is exact.
const char* BetweenBlanks(std::string_view text) {
  static std::string padded;
  padded.assign(1, ' ').append(text).append(1, ' ');
  return padded.c_str();
}

int PixelWidth(TTF_Font* font, const char* text) {
  int width = 0;
  TTF_SizeUTF8(font, text, &width, nullptr);
  return width;
}

const uint32_t* RowOf(const SDL_Surface& surface, int y) {
  return reinterpret_cast<const uint32_t*>(static_cast<const char*>(surface.pixels) +
                                           static_cast<ptrdiff_t>(y) * surface.pitch);
}

/// Returns the smallest rectangle that contains all visible pixels of the surface.
SDL_Rect Inked(const SDL_Surface& surface) {
  int left = surface.w, right = -1, top = surface.h, bottom = -1;
  for (int y = 0; y < surface.h; ++y) {
    const uint32_t* const row = RowOf(surface, y);
    const auto shows = [](uint32_t pixel) { return (pixel >> 24) != 0; };
    const int first = static_cast<int>(std::find_if(row, row + surface.w, shows) - row);
    if (first == surface.w) continue;
    int last = surface.w - 1;
    while (!shows(row[last])) --last;
    left = std::min(left, first);
    right = std::max(right, last);
    top = std::min(top, y);
    bottom = y;
  }
  if (right < 0) return {0, 0, 0, 0};
  return {left, top, right - left + 1, bottom - top + 1};
}

}  // namespace

FontLibrary::FontLibrary() : began(TTF_Init() == 0) {
  if (!began) Log::Error(std::string("Text cannot be drawn: ") + TTF_GetError());
}

FontLibrary::~FontLibrary() {
  if (began) TTF_Quit();
}

/// A font that SDL_ttf has opened.
struct Face::Font {
  TTF_Font* const opened;
  ~Font() { TTF_CloseFont(opened); }
};

Face::Face(const std::string& file, Slant slant, int index) : file_(file) {
  if (file.empty() || !library_.began) return;
  TTF_Font* const opened =
      TTF_OpenFontIndexRW(SDL_RWFromConstMem(file_.Bytes(), static_cast<int>(file_.Size())), 1, 16, index);
  if (!opened) {
    Log::Warning("The font " + file + " cannot be opened: " + TTF_GetError());
    return;
  }
  font_.reset(new Font{opened});
  // Aligns letters to the pixel rows, so that they are sharp, but keeps their designed
  // widths and distances.
  TTF_SetFontHinting(font_->opened, TTF_HINTING_LIGHT_SUBPIXEL);
  if (slant == Slant::Slanted) TTF_SetFontStyle(font_->opened, TTF_STYLE_ITALIC);
  Prepare(MeasuredPixels, {});
  ascent_ = static_cast<float>(TTF_FontAscent(font_->opened)) / MeasuredPixels;
  descent_ = static_cast<float>(-TTF_FontDescent(font_->opened)) / MeasuredPixels;
}

Face::~Face() = default;

void Face::Prepare(float pixels, const Shaping& shaping) {
  // SDL_ttf takes the size only in whole points. So the size is always one point, and the resolution in dots
  // per inch is chosen such that one point has the wanted number of pixels.
  const auto resolution = static_cast<unsigned>(std::lround(pixels * 72));
  if (std::exchange(resolution_, resolution) != resolution)
    TTF_SetFontSizeDPI(font_->opened, 1, resolution, resolution);
  TTF_SetFontDirection(font_->opened, shaping.toLeft ? TTF_DIRECTION_RTL : TTF_DIRECTION_LTR);
  TTF_SetFontScriptName(font_->opened, TagOf(shaping.script));
}

bool Face::Has(char32_t character) const {
  return font_ && TTF_GlyphIsProvided32(font_->opened, character) != 0;
}

float Face::Width(std::string_view text, const Shaping& shaping) {
  if (!font_) return 0.6f * static_cast<float>(CountCharacters(text));
  // The cache needs only the text as its key, not `shaping`: the letters determine the script, and the
  // direction doesn't change the width.
  if (const float* const known = widths_.Find(text)) return *known;
  Prepare(MeasuredPixels, shaping);
  const int width = PixelWidth(font_->opened, BetweenBlanks(text)) - PixelWidth(font_->opened, "  ");
  return widths_.Add(text, static_cast<float>(width) / MeasuredPixels);
}

Coverage Face::Draw(std::string_view text, const Shaping& shaping, float pixels) {
  if (!font_) return {};
  const float blank = Width(" ", {}) * pixels;
  Prepare(pixels, shaping);
  const Surface surface(TTF_RenderUTF8_Blended(font_->opened, BetweenBlanks(text), {255, 255, 255, 255}),
                        SDL_FreeSurface);
  if (!surface) return {};

  const SDL_Rect inked = Inked(*surface);
  Coverage coverage{inked.w, inked.h, {0, 0}, std::vector<uint8_t>(static_cast<size_t>(inked.w) * inked.h)};
  const int baseline = TTF_FontAscent(font_->opened);
  coverage.corner = {static_cast<float>(inked.x) - blank, static_cast<float>(baseline - inked.y - inked.h)};
  for (int y = 0; y < inked.h; ++y) {
    const uint32_t* const row = RowOf(*surface, inked.y + y) + inked.x;
    std::transform(row, row + inked.w,
                   coverage.pixels.begin() + static_cast<ptrdiff_t>(inked.h - 1 - y) * inked.w,
                   [](uint32_t pixel) { return static_cast<uint8_t>(pixel >> 24); });
  }
  return coverage;
}

std::shared_ptr<Texture> Face::DrawColored(std::string_view text) {
  if (!font_) return nullptr;
  Prepare(MeasuredPixels, {});
  const Surface drawn(TTF_RenderUTF8_Blended(font_->opened, std::string(text).c_str(), {255, 255, 255, 255}),
                      SDL_FreeSurface);
  if (!drawn || Inked(*drawn).w == 0) return nullptr;
  // The picture becomes as large as those of the `PictureSet`, because content cuts parts out of them by
  // pixels.
  constexpr int Size = 256;
  const Surface surface(SDL_CreateRGBSurfaceWithFormat(0, Size, Size, 32, drawn->format->format),
                        SDL_FreeSurface);
  const int height = std::min(Size, Size * drawn->h / drawn->w);
  SDL_Rect middle{0, (Size - height) / 2, Size, height};
  if (!surface || SDL_SoftStretchLinear(drawn.get(), nullptr, surface.get(), &middle) != 0) return nullptr;
  auto texture = std::make_shared<Texture>(surface->w, surface->h);
  for (int y = 0; y < surface->h; ++y) {
    const uint32_t* const row = RowOf(*surface, surface->h - 1 - y);
    std::transform(row, row + surface->w, texture->Row(y), [](uint32_t p) {
      // SDL_ttf multiplies the colours by their alpha. Textures need the original colours.
      const uint32_t alpha = p >> 24;
      const auto part = [&](int shift) {
        return static_cast<uint8_t>(alpha ? std::min(255u, ((p >> shift & 255) * 255 + alpha / 2) / alpha)
                                          : 0);
      };
      return Pixel{part(16), part(8), part(0), static_cast<uint8_t>(alpha)};
    });
  }
  texture->MarkChanged();
  return texture;
}

}  // namespace tansy
