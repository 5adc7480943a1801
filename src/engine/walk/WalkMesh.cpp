/*
 * Turns the lanes of the walk meshes into one grid of cells and answers questions about it: the
 * nearest ground, a path, a clear straight line, stairs. The static functions of `WalkMesh` go
 * through `CurrentGround`, which rebuilds the grid if it was marked old by new lanes or by a mesh
 * being switched on or off. Searches use only world x and y; `PutOn` supplies the depth afterwards
 * from the mesh that owns the cell. Paths keep to cells in the middle of the lanes, while the
 * other questions accept the whole width.
 */
#include "engine/walk/WalkMesh.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <queue>
#include <utility>

#include "base/RunState.h"
#include "engine/core/Node.h"
#include "engine/core/Scene.h"

namespace tansy {

COMPONENT(WalkMesh)
MEMBERS_OF(WalkMesh, lanes_, rise_)

namespace {

/// Size of a grid cell in world units. Very large ground has larger cells.
constexpr float FinestCell = 0.12f;
/// Highest number of cells along one side of the grid.
constexpr float MostCells = 512;
/// If a path starts or ends farther than this from the strip of ground that paths use (`Part::Middle`), in
/// world units, it ignores the ground and leads straight to its destination.
constexpr float Beside = 0.5f;

/// The part of the ground's width to use. Paths lead along the middle of the ground. Agents that step aside
/// for others use the whole width.
enum class Part { Whole, Middle };

/// The ground of all `WalkMesh` components together, seen from the front and divided into the cells of a
/// grid. Finds paths for the agents that walk on it.
class Ground {
 public:
  void Refresh();
  // Only sets a mark, so many changes in a row cost a single rebuild at the next question.
  void Forget() { isOld_ = true; }

  std::optional<Vec3> Nearest(Vec2 point, float distance) const;
  std::vector<Vec3> FindWay(Vec2 from, Vec3 to) const;
  bool IsClear(Vec2 from, Vec2 to, Part part = Part::Whole) const;
  bool IsStairs(Vec2 point) const {
    const Cell cell = At(point);
    return IsFree(cell) && isStairs_[IndexOf(cell)];
  }

 private:
  // May lie outside the grid, as `At` returns such cells for distant points. Check it with
  // `IsFree` before using `IndexOf`.
  struct Cell {
    int column, row;
    friend bool operator==(const Cell&, const Cell&) = default;
  };
  // A lane in world coordinates. `reach` is half its width, and `mesh` counts from 1 like
  // `owners_`.
  struct Lane {
    Vec2 from, to;
    float reach;
    uint16_t mesh;
    bool isStairs;
  };

  std::vector<Lane> Collect();
  void Measure(const std::vector<Lane>& lanes);
  size_t IndexOf(Cell cell) const { return static_cast<size_t>(cell.row * columns_ + cell.column); }
  Vec2 MiddleOf(Cell cell) const {
    return low_ + Vec2(static_cast<float>(cell.column) + 0.5f, static_cast<float>(cell.row) + 0.5f) * cell_;
  }
  Cell At(Vec2 point) const;
  // The range is tested first, so that the lookups after it never leave the vectors.
  bool IsFree(Cell cell, Part part = Part::Whole) const {
    return cell.column >= 0 && cell.row >= 0 && cell.column < columns_ && cell.row < rows_ &&
           owners_[IndexOf(cell)] > 0 && (part == Part::Whole || isMiddle_[IndexOf(cell)]);
  }
  // The cell must be free: an owner of 0 would give an index before the first mesh.
  Vec3 PutOn(Cell cell, Vec2 point) const {
    return meshes_[owners_[IndexOf(cell)] - 1u]->PutOn(Vec3(point, 0));
  }
  std::optional<Cell> FreeNear(Vec2 point, Part part = Part::Whole) const;
  std::vector<Cell> Search(Cell from, Cell to) const;

  bool isOld_ = true;
  float cell_ = FinestCell;
  // The lower left corner of the grid in the world.
  Vec2 low_{0, 0};
  int columns_ = 0, rows_ = 0;
  std::vector<Ref<WalkMesh>> meshes_;
  /// For each cell, the number of its mesh in `meshes_`, counted from 1; 0 if the cell is not on the ground.
  std::vector<uint16_t> owners_;
  std::vector<bool> isMiddle_, isStairs_;
};

RunState<Ground> TheGround;

Ground& CurrentGround() {
  TheGround->Refresh();
  return *TheGround;
}

// Projects the point onto the line and clamps it to the ends. From (0, 0) to (4, 0), the point (6,
// 1) gives 24 / 16, clamped to 1, so (4, 0). `length` is squared; a lane without length yields its
// start, which makes it a disc.
Vec2 NearestOn(Vec2 from, Vec2 to, Vec2 point) {
  const Vec2 way = to - from;
  const float length = glm::dot(way, way);
  return from + way * (length > 0 ? std::clamp(glm::dot(point - from, way) / length, 0.0f, 1.0f) : 0);
}

std::vector<Ground::Lane> Ground::Collect() {
  std::vector<Lane> lanes;
  meshes_ = Scene::FindAll<WalkMesh>();
  for (size_t i = 0; i < meshes_.size(); ++i) {
    const Node& node = meshes_[i]->GetNode();
    const auto toWorld = [&node](Vec2 point) { return Vec2(node.ToWorld(Vec3(point, 0))); };
    // The half width is converted as a distance along the mesh's local x axis, so that the node's
    // scale applies to it too.
    for (const WalkMesh::Lane& lane : meshes_[i]->Lanes())
      lanes.push_back({toWorld(lane.from), toWorld(lane.to),
                       glm::distance(toWorld({0, 0}), toWorld({lane.width / 2, 0})),
                       static_cast<uint16_t>(i + 1), lane.isStairs});
  }
  return lanes;
}

void Ground::Refresh() {
  if (!std::exchange(isOld_, false)) return;
  const std::vector<Lane> lanes = Collect();
  // Has to come before the loops, since it sets the size of the grid and empties the cells that
  // they fill.
  Measure(lanes);
  for (int row = 0; row < rows_; ++row)
    for (int column = 0; column < columns_; ++column) {
      const size_t cell = IndexOf({column, row});
      for (const Lane& lane : lanes) {
        const Vec2 middle = MiddleOf({column, row});
        const float away = glm::distance(NearestOn(lane.from, lane.to, middle), middle);
        // Where lanes overlap, the first one in the list owns the cell and decides its depth.
        if (away <= lane.reach && owners_[cell] == 0) owners_[cell] = lane.mesh;
        // The middle is half the reach, but at least one cell so that narrow lanes keep a path,
        // and never beyond the lane. With cells of 0.12, a reach of 1 gives 0.5, 0.2 gives 0.12
        // and 0.1 gives 0.1.
        if (away <= std::min(lane.reach, std::max(lane.reach / 2, cell_))) isMiddle_[cell] = true;
        // Independent of the owner: one lane with stairs is enough to mark the cell.
        if (away <= lane.reach && lane.isStairs) isStairs_[cell] = true;
      }
    }
}

void Ground::Measure(const std::vector<Lane>& lanes) {
  // `resize` sets only new elements to 0 or false, so the old cells must be gone first.
  owners_.clear();
  isMiddle_.clear();
  isStairs_.clear();
  columns_ = rows_ = 0;
  // A grid of 0 by 0 has no free cell, so every question is then answered as if there were no
  // ground.
  if (lanes.empty()) return;
  Vec2 high = lanes[0].from;
  low_ = high;
  for (const Lane& lane : lanes) {
    low_ = glm::min(low_, glm::min(lane.from, lane.to) - lane.reach);
    high = glm::max(high, glm::max(lane.from, lane.to) + lane.reach);
  }
  const Vec2 size = high - low_;
  // Ground 100 units wide needs cells of 100 / 512, about 0.195, to stay within the limit.
  cell_ = std::max({FinestCell, size.x / MostCells, size.y / MostCells});
  // The extra cell takes in points exactly on the upper edge.
  columns_ = static_cast<int>(size.x / cell_) + 1;
  rows_ = static_cast<int>(size.y / cell_) + 1;
  owners_.resize(static_cast<size_t>(columns_) * static_cast<size_t>(rows_));
  isMiddle_.resize(owners_.size());
  isStairs_.resize(owners_.size());
}

Ground::Cell Ground::At(Vec2 point) const {
  // Rounds down, not towards 0: otherwise a point just outside the lower edge would count as being
  // in the first cell. The clamp leaves one cell outside on each side and keeps huge values
  // convertible to an integer.
  const Vec2 place = glm::floor((point - low_) / cell_);
  return {static_cast<int>(std::clamp(place.x, -1.0f, static_cast<float>(columns_))),
          static_cast<int>(std::clamp(place.y, -1.0f, static_cast<float>(rows_)))};
}

std::optional<Ground::Cell> Ground::FreeNear(Vec2 point, Part part) const {
  // The usual case of a point on the ground ends here; otherwise every cell of the grid is
  // compared.
  if (const Cell here = At(point); IsFree(here, part)) return here;
  std::optional<Cell> nearest;
  float least = std::numeric_limits<float>::max();
  for (int row = 0; row < rows_; ++row)
    for (int column = 0; column < columns_; ++column) {
      const Cell cell{column, row};
      const float distance = IsFree(cell, part) ? glm::distance(MiddleOf(cell), point) : least;
      if (distance >= least) continue;
      least = distance;
      nearest = cell;
    }
  return nearest;
}

std::optional<Vec3> Ground::Nearest(Vec2 point, float distance) const {
  const std::optional<Cell> cell = FreeNear(point);
  if (!cell) return {};
  // A point on the ground stays as it is. Any other moves to the middle of the nearest cell, and
  // `distance` limits that move.
  const Vec2 place = At(point) == *cell ? point : MiddleOf(*cell);
  if (glm::distance(place, point) > distance) return {};
  return PutOn(*cell, place);
}

bool Ground::IsClear(Vec2 from, Vec2 to, Part part) const {
  // Gives samples less than half a cell apart: for a distance of 0.33 and cells of 0.12, 5.5
  // becomes 5 + 1 = 6 steps of 0.055. If both points are the same, there is still one step, so no
  // division by 0.
  const int steps = static_cast<int>(glm::distance(from, to) / (cell_ * 0.5f)) + 1;
  for (int i = 0; i <= steps; ++i)
    if (!IsFree(At(glm::mix(from, to, static_cast<float>(i) / static_cast<float>(steps))), part))
      return false;
  return true;
}

// An A* search over the eight neighbours, with lengths counted in cells. Returns the cells after
// `from` up to and including `to`, or nothing if `to` can't be reached or is `from` itself.
std::vector<Ground::Cell> Ground::Search(Cell from, Cell to) const {
  // The straight distance is never longer than the real way, so the way is the shortest when `to`
  // comes out of the queue.
  const auto left = [to](Cell cell) {
    return std::hypot(static_cast<float>(to.column - cell.column), static_cast<float>(to.row - cell.row));
  };
  struct Step {
    float length;
    Cell cell;
    // Turned round, because the queue hands out its greatest element and the search needs the
    // shortest.
    bool operator<(const Step& other) const { return length > other.length; }
  };
  std::vector<float> way(owners_.size(), std::numeric_limits<float>::max());
  std::vector<Cell> before(owners_.size(), from);
  std::priority_queue<Step> next;
  way[IndexOf(from)] = 0;
  next.push({left(from), from});
  while (!next.empty()) {
    const Cell cell = next.top().cell;
    next.pop();
    if (cell == to) break;
    for (int row = -1; row <= 1; ++row)
      for (int column = -1; column <= 1; ++column) {
        const Cell other{cell.column + column, cell.row + row};
        // Diagonal steps must not cut across a corner.
        if (!IsFree(other, Part::Middle) || !IsFree({other.column, cell.row}, Part::Middle) ||
            !IsFree({cell.column, other.row}, Part::Middle))
          continue;
        const float length =
            way[IndexOf(cell)] + std::hypot(static_cast<float>(column), static_cast<float>(row));
        if (length >= way[IndexOf(other)]) continue;
        way[IndexOf(other)] = length;
        before[IndexOf(other)] = cell;
        // An older, longer entry for the same cell may stay in the queue. It does no harm, since
        // it can't improve any length.
        next.push({length + left(other), other});
      }
  }
  std::vector<Cell> cells;
  if (way[IndexOf(to)] == std::numeric_limits<float>::max()) return cells;
  for (Cell cell = to; !(cell == from); cell = before[IndexOf(cell)]) cells.push_back(cell);
  std::ranges::reverse(cells);
  return cells;
}

std::vector<Vec3> Ground::FindWay(Vec2 from, Vec3 to) const {
  const Vec2 end(to);
  const std::optional<Cell> first = FreeNear(from, Part::Middle), last = FreeNear(end, Part::Middle);
  // A direct way is also the answer if either end is too far from the strip.
  if (!first || !last || glm::distance(MiddleOf(*first), from) > Beside ||
      glm::distance(MiddleOf(*last), end) > Beside || IsClear(from, end, Part::Middle))
    return {to};
  // Reduces the cells of the path to its corners.
  const std::vector<Cell> cells = Search(*first, *last);
  std::vector<Vec3> corners;
  Vec2 here = from;
  for (size_t i = 0; i + 1 < cells.size(); ++i) {
    // Goes on while the next cell is in straight reach of the last corner, and otherwise makes the
    // current cell a corner. If `from` lies beside the strip, the first check fails, so the first
    // corner leads onto it.
    if (IsClear(here, MiddleOf(cells[i + 1]), Part::Middle)) continue;
    here = MiddleOf(cells[i]);
    corners.push_back(PutOn(cells[i], here));
  }
  // The exact destination replaces the last cell. If the search found nothing, it is the only
  // corner.
  corners.push_back(to);
  return corners;
}

}  // namespace

void WalkMesh::SetLanes(std::vector<Lane> lanes) {
  lanes_ = std::move(lanes);
  TheGround->Forget();
}
void WalkMesh::OnActivate() { TheGround->Forget(); }
void WalkMesh::OnDeactivate() { TheGround->Forget(); }

Vec3 WalkMesh::PutOn(Vec3 world) const {
  const Vec3 place = GetNode().ToLocal(world);
  // Replaces the local depth by height times `rise_`: with a rise of 0.5, a point at local height
  // 2 gets depth 1.
  return GetNode().ToWorld({place.x, place.y, place.y * rise_});
}

std::optional<Vec3> WalkMesh::Nearest(Vec3 point, float distance) {
  return CurrentGround().Nearest(Vec2(point), distance);
}
std::vector<Vec3> WalkMesh::FindWay(Vec3 from, Vec3 to) { return CurrentGround().FindWay(Vec2(from), to); }
// Tests the whole width, so a line may be clear here although `FindWay` would lead around it.
bool WalkMesh::IsClear(Vec3 from, Vec3 to) { return CurrentGround().IsClear(Vec2(from), Vec2(to)); }
bool WalkMesh::IsStairs(Vec3 point) { return CurrentGround().IsStairs(Vec2(point)); }

}  // namespace tansy
