#include "engine/graphics/Painter.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/FrameMaker.h"
#include "engine/graphics/PaintWorkers.h"
#include "engine/graphics/SmallPicture.h"
#include "engine/graphics/Tile.h"
#include "engine/graphics/TiledPicture.h"

namespace tansy {

namespace {

// Size of a tile in pixels. Tiles are small, so that little has to be painted again around a moving object,
// but wide, because long rows are painted faster.
constexpr int TileWidth = 64, TileHeight = 32;
/// Up to this number of neighbouring tiles are painted as one piece.
constexpr int MostJoined = 4;
/// `Painter::Blurred` shrinks the frame to at least this number of rows, but less than twice as many. It
/// needs no more, because the picture has no sharp edges.
constexpr int BlurredRows = 320;

/// A copy of the pixels that the first commands of a tile have painted. As long as these commands stay the
/// same, each frame starts with the copy and paints only the later commands.
struct Backdrop {
  uint64_t sum = 0;
  std::vector<uint32_t> pixels;

  void Take(const uint32_t* from, int stride, const PixelArea& area) {
    pixels.resize(static_cast<size_t>(area.Width()) * static_cast<size_t>(area.Height()));
    for (int y = 0; y < area.Height(); ++y)
      std::copy_n(from + y * static_cast<std::ptrdiff_t>(stride), area.Width(),
                  pixels.data() + y * static_cast<std::ptrdiff_t>(area.Width()));
  }
  void Put(uint32_t* to, int stride, const PixelArea& area) const {
    for (int y = 0; y < area.Height(); ++y)
      std::copy_n(pixels.data() + y * static_cast<std::ptrdiff_t>(area.Width()), area.Width(),
                  to + y * static_cast<std::ptrdiff_t>(stride));
  }
};

/// A tile gets a backdrop if at least this number of its commands are unchanged. Painting fewer takes no
/// longer than copying a backdrop.
constexpr size_t FewestBackdropSteps = 2;

struct Piece {
  PixelArea area;
  uint32_t firstCommand;
  /// The backdrop with which painting the tile starts. It is made anew if it is outdated. nullptr if the tile
  /// has none, and for pieces of several tiles.
  Backdrop* backdrop = nullptr;
  /// The last command whose pixels `backdrop` contains.
  TileContent::Step last{};
};

/// Compares the commands of a tile in two frames, and returns how many are equal before the first difference.
/// Stops at the first mask, because a backdrop does not keep masks, and later commands may need them.
size_t CountShared(const PaintFrame& frame, const TileContent& before, const TileContent& now) {
  size_t count = 0;
  while (count < before.steps.size() && count < now.steps.size() &&
         before.steps[count].sum == now.steps[count].sum &&
         frame.commands[now.steps[count].command].kind != PaintCommand::OpenMask)
    ++count;
  return count;
}

}  // namespace

Color Tone::operator()(Color color) const {
  const float grey = (0.3f * color.r + 0.59f * color.g + 0.11f * color.b) * (1 - saturation);
  const auto toned = [&](float part) { return std::clamp((grey + part * saturation) * value, 0.0f, 1.0f); };
  return {toned(color.r), toned(color.g), toned(color.b), color.a};
}

struct Painter::Work {
  FrameMaker maker;
  std::vector<uint32_t> pixels;
  PixelArea area;
  bool isBegun = false;
  /// The content of each tile: in the frame that was painted last, and in the next one.
  std::vector<TileContent> painted, wanted;
  /// A backdrop for each tile.
  std::vector<Backdrop> backdrops;
  std::vector<Piece> pieces;
  /// The parts of the frame that were painted since the last call of TakeChanges.
  std::vector<PixelArea> changes;

  /// Whether anything was painted since the last call of Finish.
  bool hasChanged = false;
  SmallPicture blurred;

  /// Compares the frame with the one that was painted last, and paints the tiles that differ.
  void Paint(const PaintFrame& frame);
  void FindPieces(const PaintFrame& frame);
  void PaintPiece(const PaintFrame& frame, const Piece& piece);
  void NoteChange(const PixelArea& area);
};

void Painter::Work::Paint(const PaintFrame& frame) {
  if (area != frame.area) {
    area = frame.area;
    pixels.resize(static_cast<size_t>(area.Width()) * static_cast<size_t>(area.Height()));
    painted.clear();
    backdrops.clear();
    changes.clear();
  }
  frame.SumUp({area, TileWidth, TileHeight}, wanted);
  backdrops.resize(wanted.size());
  FindPieces(frame);
  std::swap(painted, wanted);
  size_t count = 0;
  for (const Piece& piece : pieces) {
    // Counts only an eighth of the pixels of a piece with a backdrop: it needs little painting, so it is
    // rarely worth waking other threads.
    count += static_cast<size_t>(piece.area.Width() * piece.area.Height() / (piece.backdrop ? 8 : 1));
    NoteChange(piece.area);
  }
  hasChanged |= !pieces.empty();
  PaintWorkers::Run(static_cast<int>(pieces.size()), count,
                    [&](int i) { PaintPiece(frame, pieces[static_cast<size_t>(i)]); });
}

void Painter::Work::PaintPiece(const PaintFrame& frame, const Piece& piece) {
  uint32_t* const corner =
      pixels.data() + piece.area.top * static_cast<std::ptrdiff_t>(area.Width()) + piece.area.left;
  Tile tile(frame, piece.area, corner, area.Width());
  if (!piece.backdrop) return tile.Paint(piece.firstCommand);
  const uint32_t above = piece.last.command + 1;
  if (piece.backdrop->sum == piece.last.sum) {
    piece.backdrop->Put(corner, area.Width(), piece.area);
  } else {
    tile.Paint(piece.firstCommand, above);
    piece.backdrop->Take(corner, area.Width(), piece.area);
    piece.backdrop->sum = piece.last.sum;
  }
  tile.Draw(above, static_cast<uint32_t>(frame.commands.size()));
}

void Painter::Work::FindPieces(const PaintFrame& frame) {
  pieces.clear();
  const TileGrid grid{area, TileWidth, TileHeight};
  for (size_t i = 0; i < wanted.size(); ++i) {
    if (i < painted.size() && painted[i].sum == wanted[i].sum) continue;
    const int place = static_cast<int>(i);
    const PixelArea tile = grid.At(place % grid.Columns(), place / grid.Columns()).Cut(area);
    const size_t shared = i < painted.size() ? CountShared(frame, painted[i], wanted[i]) : 0;
    if (shared >= FewestBackdropSteps) {
      pieces.push_back({tile, wanted[i].firstCommand, &backdrops[i], wanted[i].steps[shared - 1]});
      continue;
    }
    Piece* const last = pieces.empty() ? nullptr : &pieces.back();
    if (last && !last->backdrop && last->area.top == tile.top && last->area.right == tile.left &&
        last->area.Width() < MostJoined * TileWidth) {
      last->area.right = tile.right;
      last->firstCommand = std::min(last->firstCommand, wanted[i].firstCommand);
    } else {
      pieces.push_back({tile, wanted[i].firstCommand});
    }
  }
}

void Painter::Work::NoteChange(const PixelArea& piece) {
  // If the piece lies directly below a changed part of the same width, extends this part instead of adding
  // another one.
  for (PixelArea& change : changes)
    if (change.left == piece.left && change.right == piece.right && change.bottom >= piece.top &&
        change.top <= piece.top) {
      change.bottom = std::max(change.bottom, piece.bottom);
      return;
    }
  constexpr size_t Most = 64;
  if (changes.size() < Most)
    changes.push_back(piece);
  else
    changes.back() = changes.back().Join(piece);
}

Painter::Painter() : work_(std::make_unique<Work>()) {
  Begin(1, 1, Color::Black);
  work_->isBegun = false;
}
Painter::~Painter() = default;

void Painter::Begin(int width, int height, Color background) {
  work_->maker.Begin(width, height, background);
  work_->isBegun = true;
}

void Painter::Hurry() { work_->maker.levelFit = LevelFit::Near; }

void Painter::BeginPicture(const Area& seen) { work_->maker.BeginPicture(TiledPicture::TilesFor(seen)); }

void Painter::FinishPicture(TiledPicture& picture) {
  work_->maker.End();
  picture.Update(work_->maker.frame);
  work_->maker.frame.Clear();
}

void Painter::Picture(const TiledPicture& picture) { picture.Show(work_->maker); }

void Painter::Place(const Affine& toPixels) { work_->maker.placement = toPixels; }
const Affine& Painter::Placement() const { return work_->maker.placement; }
void Painter::Tint(Color tint) { work_->maker.tint = tint; }
Color Painter::CurrentTint() const { return work_->maker.tint; }
void Painter::SetTone(const Tone& tone) { work_->maker.tone = tone; }
void Painter::SetLight(const Light& light) { work_->maker.light = light; }
void Painter::SetBlend(Blend blend) { work_->maker.blend = blend; }

void Painter::Box(const Area& area, const BoxStyle& style) { work_->maker.AddBox(area, style); }

void Painter::Picture(const std::shared_ptr<const Texture>& texture, const Area& source, const Area& target) {
  work_->maker.AddPicture(texture, source, target);
}

void Painter::Shape(const std::shared_ptr<const Texture>& texture, std::span<const Corner> corners) {
  work_->maker.AddShape(texture, corners);
}

void Painter::PushClip(const Area& area) { work_->maker.PushClip(area); }
void Painter::PopClip() { work_->maker.PopClip(); }
void Painter::BeginMask(MaskSide side) { work_->maker.BeginMask(side); }
void Painter::EndMask() { work_->maker.EndMask(); }
void Painter::PopMask() { work_->maker.PopMask(); }

std::shared_ptr<Texture> Painter::Blurred(float pixels) {
  if (work_->maker.frame.seen != work_->maker.frame.area) return nullptr;
  // Paints what was drawn so far in this frame. Most tiles look like in the previous frame and are not
  // painted again.
  FrameMaker soFar = work_->maker;
  soFar.End();
  work_->Paint(soFar.frame);
  const int step = std::max(Height() / BlurredRows, 1);
  work_->blurred.Shrink(Pixels(), Width(), step);
  work_->blurred.Blur(std::clamp(pixels / 2 / static_cast<float>(step), 0.3f, 40.0f));
  return work_->blurred.ToTexture();
}

Vec2 Painter::FrameSize() const {
  return {work_->maker.frame.seen.Width(), work_->maker.frame.seen.Height()};
}

bool Painter::Finish() {
  Work& w = *work_;
  if (!std::exchange(w.isBegun, false)) return false;
  w.maker.End();
  w.Paint(w.maker.frame);
  // Releases the textures that the frame used.
  w.maker.frame.Clear();
  return std::exchange(w.hasChanged, false);
}

int Painter::Width() const { return work_->area.Width(); }
int Painter::Height() const { return work_->area.Height(); }
std::vector<PixelArea> Painter::TakeChanges() { return std::exchange(work_->changes, {}); }
std::span<const uint32_t> Painter::Pixels() const { return work_->pixels; }

std::shared_ptr<Texture> Painter::Capture() const {
  if (work_->pixels.empty()) return nullptr;
  const int width = Width(), height = Height();
  auto texture = std::make_shared<Texture>(width, height);
  const uint32_t* pixel = work_->pixels.data();
  for (int y = height - 1; y >= 0; --y)
    for (int x = 0; x < width; ++x, ++pixel)
      texture->Row(y)[x] = {static_cast<uint8_t>(*pixel >> 16), static_cast<uint8_t>(*pixel >> 8),
                            static_cast<uint8_t>(*pixel), 255};
  return texture;
}

}  // namespace tansy
