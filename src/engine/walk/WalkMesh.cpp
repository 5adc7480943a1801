#include "engine/walk/WalkMesh.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <queue>

#include "engine/core/Node.h"
#include "engine/core/Scene.h"

namespace tansy {

COMPONENT(WalkMesh)
MEMBERS_OF(WalkMesh, lanes_, rise_, cell_)

namespace {

/// A ground that is larger than this is looked at less finely.
constexpr float MostCells = 512;

Vec2 NearestOn(const WalkMesh::Lane& lane, Vec2 point) {
  const Vec2 way = lane.to - lane.from;
  const float length = glm::dot(way, way);
  return lane.from + way * (length > 0 ? std::clamp(glm::dot(point - lane.from, way) / length, 0.0f, 1.0f) : 0);
}

}  // namespace

void WalkMesh::SetLanes(std::vector<Lane> lanes) {
  lanes_ = std::move(lanes);
  Build();
}

void WalkMesh::Build() {
  free_.clear();
  columns_ = rows_ = 0;
  if (lanes_.empty()) return;
  Vec2 high = lanes_[0].from;
  low_ = high;
  for (const Lane& lane : lanes_) {
    const Vec2 around(lane.width / 2);
    low_ = glm::min(low_, glm::min(lane.from, lane.to) - around);
    high = glm::max(high, glm::max(lane.from, lane.to) + around);
  }
  const Vec2 size = high - low_;
  cell_ = std::max({cell_, size.x / MostCells, size.y / MostCells, 1e-3f});
  columns_ = static_cast<int>(size.x / cell_) + 1;
  rows_ = static_cast<int>(size.y / cell_) + 1;
  free_.resize(static_cast<size_t>(columns_) * static_cast<size_t>(rows_));
  for (int row = 0; row < rows_; ++row)
    for (int column = 0; column < columns_; ++column) {
      const Vec2 middle = MiddleOf({column, row});
      free_[static_cast<size_t>(row * columns_ + column)] = std::ranges::any_of(lanes_, [&](const Lane& lane) {
        return glm::distance(NearestOn(lane, middle), middle) <= lane.width / 2;
      });
    }
}

Vec2 WalkMesh::ToFlat(Vec3 world) const { return Vec2(GetNode().ToLocal(world)); }
Vec3 WalkMesh::ToWorld(Vec2 flat) const { return GetNode().ToWorld({flat.x, flat.y, flat.y * rise_}); }
Vec2 WalkMesh::MiddleOf(Cell cell) const {
  return low_ + Vec2(static_cast<float>(cell.column) + 0.5f, static_cast<float>(cell.row) + 0.5f) * cell_;
}
WalkMesh::Cell WalkMesh::At(Vec2 flat) const {
  const Vec2 place = glm::floor((flat - low_) / cell_);
  return {static_cast<int>(std::clamp(place.x, -1.0f, static_cast<float>(columns_))),
          static_cast<int>(std::clamp(place.y, -1.0f, static_cast<float>(rows_)))};
}
bool WalkMesh::IsFree(Cell cell) const {
  return cell.column >= 0 && cell.row >= 0 && cell.column < columns_ && cell.row < rows_ &&
         free_[static_cast<size_t>(cell.row * columns_ + cell.column)];
}

std::optional<WalkMesh::Cell> WalkMesh::FreeNear(Vec2 flat) const {
  if (const Cell here = At(flat); IsFree(here)) return here;
  std::optional<Cell> nearest;
  float least = std::numeric_limits<float>::max();
  for (int row = 0; row < rows_; ++row)
    for (int column = 0; column < columns_; ++column) {
      const Cell cell{column, row};
      const float distance = IsFree(cell) ? glm::distance(MiddleOf(cell), flat) : least;
      if (distance >= least) continue;
      least = distance;
      nearest = cell;
    }
  return nearest;
}

std::optional<Vec3> WalkMesh::Nearest(Vec3 point, float distance) {
  std::optional<Vec3> nearest;
  for (const Ref<WalkMesh>& mesh : Scene::FindAll<WalkMesh>()) {
    const Vec2 flat = mesh->ToFlat(point);
    const std::optional<Cell> cell = mesh->FreeNear(flat);
    if (!cell) continue;
    const Vec3 place = mesh->ToWorld(mesh->At(flat) == *cell ? flat : mesh->MiddleOf(*cell));
    const float away = glm::distance(Vec2(place), Vec2(point));
    if (away > distance) continue;
    distance = away;
    nearest = place;
  }
  return nearest;
}

bool WalkMesh::IsStraight(Vec2 from, Vec2 to) const {
  const int steps = static_cast<int>(glm::distance(from, to) / (cell_ * 0.5f)) + 1;
  for (int i = 0; i <= steps; ++i)
    if (!IsFree(At(glm::mix(from, to, static_cast<float>(i) / static_cast<float>(steps))))) return false;
  return true;
}

std::vector<WalkMesh::Cell> WalkMesh::Search(Cell from, Cell to) const {
  const auto indexOf = [this](Cell cell) { return static_cast<size_t>(cell.row * columns_ + cell.column); };
  const auto left = [to](Cell cell) {
    return std::hypot(static_cast<float>(to.column - cell.column), static_cast<float>(to.row - cell.row));
  };
  struct Step {
    float length;
    Cell cell;
    bool operator<(const Step& other) const { return length > other.length; }
  };
  std::vector<float> way(free_.size(), std::numeric_limits<float>::max());
  std::vector<Cell> before(free_.size(), from);
  std::priority_queue<Step> next;
  way[indexOf(from)] = 0;
  next.push({left(from), from});
  while (!next.empty()) {
    const Cell cell = next.top().cell;
    next.pop();
    if (cell == to) break;
    for (int row = -1; row <= 1; ++row)
      for (int column = -1; column <= 1; ++column) {
        const Cell other{cell.column + column, cell.row + row};
        // Not across a corner.
        if (!IsFree(other) || !IsFree({other.column, cell.row}) || !IsFree({cell.column, other.row})) continue;
        const float length = way[indexOf(cell)] + std::hypot(static_cast<float>(column), static_cast<float>(row));
        if (length >= way[indexOf(other)]) continue;
        way[indexOf(other)] = length;
        before[indexOf(other)] = cell;
        next.push({length + left(other), other});
      }
  }
  std::vector<Cell> cells;
  if (way[indexOf(to)] == std::numeric_limits<float>::max()) return cells;
  for (Cell cell = to; !(cell == from); cell = before[indexOf(cell)]) cells.push_back(cell);
  std::ranges::reverse(cells);
  return cells;
}

std::vector<Vec3> WalkMesh::FindWay(Vec3 from, Vec3 to) {
  for (const Ref<WalkMesh>& mesh : Scene::FindAll<WalkMesh>()) {
    const Vec2 start = mesh->ToFlat(from), end = mesh->ToFlat(to);
    const std::optional<Cell> first = mesh->FreeNear(start), last = mesh->FreeNear(end);
    if (!first || !last || glm::distance(mesh->MiddleOf(*last), end) > 2 * mesh->cell_) continue;
    if (mesh->IsStraight(start, end)) return {to};
    const std::vector<Cell> cells = mesh->Search(*first, *last);
    if (cells.empty()) continue;
    // Of all cells only the corners are left.
    std::vector<Vec3> corners;
    Vec2 here = start;
    for (size_t i = 0; i + 1 < cells.size(); ++i) {
      if (mesh->IsStraight(here, mesh->MiddleOf(cells[i + 1]))) continue;
      here = mesh->MiddleOf(cells[i]);
      corners.push_back(mesh->ToWorld(here));
    }
    corners.push_back(to);
    return corners;
  }
  return {to};
}

}  // namespace tansy
