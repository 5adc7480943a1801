#pragma once

#include <optional>
#include <vector>

#include "base/Members.h"
#include "engine/core/Component.h"

namespace tansy {

/// Ground that can be walked on: lanes that cross and meet, in the units of its object. It is
/// flat, but may rise away from the viewer, so that whoever walks up also walks behind what
/// stands farther down.
class WalkMesh final : public Component {
 public:
  struct Lane {
    Vec2 from{0, 0}, to{0, 0};
    float width = 1;
    MEMBERS(Lane, from, to, width)
  };

  const std::vector<Lane>& Lanes() const { return lanes_; }
  void SetLanes(std::vector<Lane> lanes);
  /// How much farther away one unit up is.
  float Rise() const { return rise_; }

  /// The point of any mesh that lies nearest, if one lies within the distance. What is in front of
  /// or behind the ground counts as if it stood on it.
  static std::optional<Vec3> Nearest(Vec3 point, float distance);
  /// The corners of the shortest way, without the start; straight there when the points are on no
  /// common mesh.
  static std::vector<Vec3> FindWay(Vec3 from, Vec3 to);

  void OnCreate() override { Build(); }

  HAS_MEMBERS(WalkMesh)

 private:
  struct Cell {
    int column, row;
    friend bool operator==(const Cell&, const Cell&) = default;
  };

  void Build();
  Vec2 ToFlat(Vec3 world) const;
  Vec3 ToWorld(Vec2 flat) const;
  Vec2 MiddleOf(Cell cell) const;
  Cell At(Vec2 flat) const;
  bool IsFree(Cell cell) const;
  /// The nearest free cell; none when no cell is free.
  std::optional<Cell> FreeNear(Vec2 flat) const;
  bool IsStraight(Vec2 from, Vec2 to) const;
  std::vector<Cell> Search(Cell from, Cell to) const;

  std::vector<Lane> lanes_;
  float rise_ = 0;
  /// How fine the ground is looked at.
  float cell_ = 0.25f;

  Vec2 low_{0, 0};
  int columns_ = 0, rows_ = 0;
  std::vector<bool> free_;
};

}  // namespace tansy
