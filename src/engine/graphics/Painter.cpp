#include "engine/graphics/Painter.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "engine/graphics/FrameMaker.h"
#include "engine/graphics/PaintWorkers.h"
#include "engine/graphics/SmallPicture.h"
#include "engine/graphics/Tile.h"
#include "engine/graphics/TiledPicture.h"

namespace tansy {

namespace {

// Size of a tile in pixels. Tiles are small, so that little has to be painted again around a moving object,
// but wide, because long rows are painted faster.
constexpr int TileWidth = 128, TileHeight = 32;
/// Up to this number of neighbouring tiles are painted as one piece.
constexpr int MostJoined = 2;
/// `Painter::Blurred` shrinks the frame to at least this number of rows, but less than twice as many. It
/// needs no more, because the picture has no sharp edges.
constexpr int BlurredRows = 320;

/// A copy of the pixels that the first commands of a tile have painted. As long as these commands stay the
/// same, each frame starts with the copy and paints only the later commands.
struct Backdrop {
  uint64_t sum = 0;
  std::vector<uint32_t> pixels;
  /// Number of frames in a row that could have used a backdrop with more commands.
  int shortFrames = 0;

  void Take(const uint32_t* from, int stride, const PixelArea& area) {
    pixels.resize(static_cast<size_t>(area.Width()) * static_cast<size_t>(area.Height()));
    for (int y = 0; y < area.Height(); ++y)
      std::copy_n(from + y * static_cast<std::ptrdiff_t>(stride), area.Width(),
                  pixels.data() + y * static_cast<std::ptrdiff_t>(area.Width()));
  }
  /// Copies a part of the backdrop back to the frame. `area` is the area of the whole tile, and `to` points
  /// at the upper-left pixel of `part`.
  void Put(uint32_t* to, int stride, const PixelArea& area, const PixelArea& part) const {
    for (int y = part.top; y < part.bottom; ++y, to += stride)
      std::copy_n(
          pixels.data() + (y - area.top) * static_cast<std::ptrdiff_t>(area.Width()) + part.left - area.left,
          part.Width(), to);
  }
};

/// A tile gets a backdrop if at least this number of its commands are unchanged. Painting fewer takes no
/// longer than copying a backdrop.
constexpr size_t FewestBackdropSteps = 2;
/// A valid backdrop is replaced by one with more commands only after this number of frames. Otherwise, two
/// objects that don't move in the same frames would cause a new backdrop in almost every frame.
constexpr int FramesToLongerBackdrop = 8;

struct Piece {
  PixelArea area;
  /// The part of `area` that may look different than in the last frame. Only this part is painted, unless the
  /// backdrop has to be made.
  PixelArea changed;
  std::span<const TileContent::Step> steps;
  /// The backdrop with which painting the tile starts. It is made anew if it is outdated. nullptr if the tile
  /// has none, and for pieces of several tiles.
  Backdrop* backdrop = nullptr;
  /// The number of steps whose pixels `backdrop` contains.
  size_t keptSteps = 0;
  /// If the piece consists of several tiles, the steps of all of them.
  std::vector<TileContent::Step> joinedSteps{};

  /// Whether the backdrop is outdated. It is then made anew, for which the whole tile is painted.
  bool RenewsBackdrop() const { return backdrop && backdrop->sum != steps[keptSteps - 1].sum; }
  /// Whether a tile can be added to the right end of the piece. `tileChange` is the part of the tile to
  /// paint.
  bool CanJoin(const PixelArea& tile, const PixelArea& tileChange) const {
    return !backdrop && changed == area && tileChange == tile && area.top == tile.top &&
           area.right == tile.left && area.Width() < MostJoined * TileWidth;
  }
  void Join(const PixelArea& tile, std::span<const TileContent::Step> tileSteps) {
    std::vector<TileContent::Step> all;
    std::ranges::set_union(steps, tileSteps, std::back_inserter(all), {}, &TileContent::Step::command,
                           &TileContent::Step::command);
    joinedSteps = std::move(all);
    steps = joinedSteps;
    area.right = changed.right = tile.right;
  }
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

/// Returns the part of a tile that may look different in two frames: the area of all commands that differ.
/// `index` is the index of the tile.
PixelArea FindChanged(const PixelArea& tile, const FrameSums& before, const FrameSums& now, size_t index) {
  using Step = TileContent::Step;
  const std::vector<Step>&old = before.tiles[index].steps, &next = now.tiles[index].steps;
  const auto isSame = [&](const Step& a, const Step& b) {
    return before.commands[a.command].sum == now.commands[b.command].sum;
  };
  const auto [oldBegin, nextBegin] = std::mismatch(old.begin(), old.end(), next.begin(), next.end(), isSame);
  const auto [oldRest, nextRest] =
      std::mismatch(old.rbegin(), std::make_reverse_iterator(oldBegin), next.rbegin(),
                    std::make_reverse_iterator(nextBegin), isSame);
  const std::span<const Step> gone(oldBegin, oldRest.base()), come(nextBegin, nextRest.base());
  // If both frames have equally many commands here, most of them are usually equal in pairs.
  const bool isPaired = gone.size() == come.size();
  PixelArea changed;
  for (size_t i = 0; i < std::max(gone.size(), come.size()); ++i) {
    if (isPaired && isSame(gone[i], come[i])) continue;
    if (i < gone.size()) changed = changed.Unite(before.commands[gone[i].command].area);
    if (i < come.size()) changed = changed.Unite(now.commands[come[i].command].area);
  }
  return changed.Intersect(tile);
}

/// Returns how many steps of a tile the backdrop should contain. The first `shared` steps of the tile have
/// not changed. Prefers the steps that the backdrop contains already.
size_t ChooseKept(Backdrop& backdrop, const TileContent& content, size_t shared) {
  size_t present = 1;
  while (present < shared && content.steps[present - 1].sum != backdrop.sum) ++present;
  if (present < shared && ++backdrop.shortFrames <= FramesToLongerBackdrop) return present;
  backdrop.shortFrames = 0;
  return shared;
}

}  // namespace

Color Tone::operator()(Color color) const {
  // Most colours are painted without a change of saturation and brightness.
  if (saturation == 1 && value == 1)
    return {std::clamp(color.r, 0.0f, 1.0f), std::clamp(color.g, 0.0f, 1.0f), std::clamp(color.b, 0.0f, 1.0f),
            color.a};
  const float grey = (0.3f * color.r + 0.59f * color.g + 0.11f * color.b) * (1 - saturation);
  const auto toned = [&](float part) { return std::clamp((grey + part * saturation) * value, 0.0f, 1.0f); };
  return {toned(color.r), toned(color.g), toned(color.b), color.a};
}

struct Painter::Work {
  FrameMaker maker;
  std::vector<uint32_t> pixels;
  PixelArea area;
  bool isBegun = false;
  /// The checksums of the frame that was painted last, and of the next one.
  FrameSums painted, wanted;
  /// The background colour of the frame that was painted last.
  uint32_t background = 0;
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
  if (area != frame.area || background != frame.background) {
    area = frame.area;
    background = frame.background;
    pixels.resize(static_cast<size_t>(area.Width()) * static_cast<size_t>(area.Height()));
    painted.tiles.clear();
    backdrops.clear();
    changes.clear();
  }
  frame.SumUp({area, TileWidth, TileHeight}, wanted);
  backdrops.resize(wanted.tiles.size());
  FindPieces(frame);
  std::swap(painted, wanted);
  size_t count = 0;
  for (const Piece& piece : pieces) {
    // Counts only an eighth of the pixels of a piece with a backdrop: it needs little painting, so it is
    // rarely worth waking other threads.
    count += static_cast<size_t>(piece.changed.Width() * piece.changed.Height() / (piece.backdrop ? 8 : 1));
    NoteChange(piece.RenewsBackdrop() ? piece.area : piece.changed);
  }
  hasChanged |= !pieces.empty();
  PaintWorkers::Run(static_cast<int>(pieces.size()), count,
                    [&](int i) { PaintPiece(frame, pieces[static_cast<size_t>(i)]); });
}

void Painter::Work::PaintPiece(const PaintFrame& frame, const Piece& piece) {
  const auto corner = [this](const PixelArea& part) {
    return pixels.data() + part.top * static_cast<std::ptrdiff_t>(area.Width()) + part.left;
  };
  const auto kept = piece.steps.first(piece.keptSteps), rest = piece.steps.subspan(piece.keptSteps);
  if (piece.RenewsBackdrop()) {
    Tile whole(frame, piece.area, corner(piece.area), area.Width());
    whole.Paint(kept);
    piece.backdrop->Take(corner(piece.area), area.Width(), piece.area);
    piece.backdrop->sum = kept.back().sum;
    return whole.Draw(rest);
  }
  Tile part(frame, piece.changed, corner(piece.changed), area.Width());
  if (!piece.backdrop) return part.Paint(piece.steps);
  piece.backdrop->Put(corner(piece.changed), area.Width(), piece.area, piece.changed);
  part.Draw(rest);
}

void Painter::Work::FindPieces(const PaintFrame& frame) {
  pieces.clear();
  const TileGrid grid{area, TileWidth, TileHeight};
  for (size_t i = 0; i < wanted.tiles.size(); ++i) {
    const TileContent& content = wanted.tiles[i];
    const bool isNew = painted.tiles.empty();
    if (!isNew && painted.tiles[i].sum == content.sum) continue;
    const int place = static_cast<int>(i);
    const PixelArea tile = grid.At(place % grid.Columns(), place / grid.Columns()).Intersect(area);
    const PixelArea changed = isNew ? tile : FindChanged(tile, painted, wanted, i);
    const size_t shared = isNew ? 0 : CountShared(frame, painted.tiles[i], content);
    if (shared >= FewestBackdropSteps)
      pieces.push_back(
          {tile, changed, content.steps, &backdrops[i], ChooseKept(backdrops[i], content, shared)});
    else if (!pieces.empty() && pieces.back().CanJoin(tile, changed))
      pieces.back().Join(tile, content.steps);
    else
      pieces.push_back({tile, changed, content.steps});
  }
}

void Painter::Work::NoteChange(const PixelArea& part) {
  // Joins the part with another one if this adds few pixels. Copying them takes no longer than copying two
  // parts one by one.
  constexpr int Few = 2048;
  const auto count = [](const PixelArea& one) { return one.Width() * one.Height(); };
  for (PixelArea& change : changes) {
    const PixelArea both = change.Unite(part);
    if (count(both) > count(change) + count(part) + Few) continue;
    change = both;
    return;
  }
  constexpr size_t Most = 64;
  if (changes.size() < Most)
    changes.push_back(part);
  else
    changes.back() = changes.back().Unite(part);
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

void Painter::PreferSpeed() { work_->maker.levelFit = LevelFit::Near; }

void Painter::BeginPicture(const Area& seen) { work_->maker.BeginPicture(TiledPicture::TilesFor(seen)); }

void Painter::FinishPicture(TiledPicture& picture) {
  work_->maker.End();
  picture.Update(work_->maker.frame);
  work_->maker.frame.Clear();
}

void Painter::Picture(const TiledPicture& picture) { picture.Show(work_->maker); }

void Painter::SetPlacement(const Affine& toPixels) { work_->maker.placement = toPixels; }
const Affine& Painter::Placement() const { return work_->maker.placement; }
void Painter::SetTint(Color tint) { work_->maker.tint = tint; }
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
  work_->blurred.CopyShrunk(Pixels(), Width(), step);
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
