#include "engine/ui/DrawList.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/Lifecycle.h"
#include "engine/core/Scene.h"
#include "engine/effects/Particles.h"
#include "engine/ui/DrawnArea.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "engine/ui/PaintedOnce.h"
#include "engine/ui/Renderer.h"
#include "engine/ui/controls/Selectable.h"
#include "engine/ui/layout/LayoutGroup.h"

namespace tansy {

namespace {

/// A PaintedOnce keeps a picture of its object and of everything below it. In each frame, at most this many
/// pictures of the interface are painted for the first time. Painting all pictures of a new panel at once
/// would delay the frame.
constexpr int MostNewPictures = 3;
/// The pictures of PaintedOnce components are painted in tiles. Once a frame has painted this many tiles, it
/// postpones pictures whose content is unchanged, but which look blurred at their new size.
constexpr size_t MostTiles = 10;

enum Kind : uint16_t {
  IsKnown = 1,
  IsGraphic = 2,
  IsRenderer = 4,
  IsCanvas = 8,
  IsCanvasGroup = 16,
  IsSortingGroup = 32,
  IsMask = 64,
  IsPressable = 128,
  IsPaintedOnce = 256,
  IsLayoutGroup = 512,
  IsParticles = 1024,
  IsDrawnArea = 2048,
};

/// Returns the flags of `Kind` that apply to the component's type.
uint16_t KindOf(const Component& component) {
  uint16_t& kind = component.Type().drawKinds;
  if (!kind)
    kind = static_cast<uint16_t>(
        IsKnown | (IsA<Graphic>(component) ? IsGraphic : 0) | (IsA<Renderer>(component) ? IsRenderer : 0) |
        (IsA<Canvas>(component) ? IsCanvas : 0) | (IsA<CanvasGroup>(component) ? IsCanvasGroup : 0) |
        (IsA<SortingGroup>(component) ? IsSortingGroup : 0) | (IsA<Mask>(component) ? IsMask : 0) |
        (IsA<Pressable>(component) ? IsPressable : 0) | (IsA<PaintedOnce>(component) ? IsPaintedOnce : 0) |
        (IsA<LayoutGroup>(component) ? IsLayoutGroup : 0) | (IsA<Particles>(component) ? IsParticles : 0) |
        (IsA<DrawnArea>(component) ? IsDrawnArea : 0));
  return kind;
}

/// Returns the combined flags of all components of the object.
uint16_t KindsOf(const SceneObject& object) {
  uint16_t kinds = object.DrawKinds();
  if (kinds) return kinds;
  for (const auto& component : object.ComponentList()) kinds |= KindOf(*component);
  object.KeepDrawKinds(kinds);
  return kinds;
}

// The world is drawn below the interface. Everything in the sorting
// layer "Tutor" is drawn above both, even objects of the world.
enum class Level : uint64_t { World, Interface, Tutor };

uint64_t Rank(Level level, const std::string& layer, int order) {
  const int index = SortingLayers::IndexOf(layer);
  if (index == SortingLayers::IndexOf("Tutor")) level = Level::Tutor;
  const auto steps = static_cast<uint32_t>(static_cast<int64_t>(order) - std::numeric_limits<int32_t>::min());
  return static_cast<uint64_t>(level) << 40 | static_cast<uint64_t>(index) << 32 | steps;
}

/// Whether the graphic has a shape of its own within its rectangle: that of a sprite, or round corners.
bool HasShape(const Graphic& graphic) {
  const auto* const image = dynamic_cast<const Image*>(&graphic);
  return image && (image->GetSprite() || image->Box().radius > 0);
}

/// The axis-aligned box around an area that was moved, scaled or turned.
struct Bounds {
  Bounds(const Affine& place, const Area& area)
      : middle(place(area.Center())),
        reach(glm::abs(place.right) * (area.width / 2) + glm::abs(place.up) * (area.height / 2)) {}
  explicit Bounds(const Rect& rect) : Bounds(rect.PlaneToWorld(), rect.LocalArea()) {}

  Vec2 middle, reach;
};

/// Whether a row of a list lies so far outside its mask that not even
/// parts that stick out of the row can be seen.
bool IsOutOfSight(const Node& row, const Bounds& shown) {
  const Ref<Rect> rect = row.Object().GetRect();
  if (!rect) return false;
  const Bounds bounds(*rect);
  const Vec2 distance = glm::abs(bounds.middle - shown.middle) - bounds.reach - 1.5f * shown.reach;
  return distance.x > 0 || distance.y > 0;
}

void PaintCutout(Painter& painter, const Material& material, const std::shared_ptr<const Texture>& texture,
                 const Area& frame) {
  const Vec2 scale = material.TextureScale("_MaskTex"), offset = material.TextureOffset("_MaskTex");
  // Paint nothing if the mask texture has shrunk to nothing, since its scale is infinite then.
  if (!(scale.x > 0 && scale.y > 0 && std::isfinite(scale.x) && std::isfinite(scale.y))) return;
  const Area whole{0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
  painter.Picture(texture, whole,
                  {frame.x - frame.width * offset.x / scale.x, frame.y - frame.height * offset.y / scale.y,
                   frame.width / scale.x, frame.height / scale.y});
}

}  // namespace

bool DrawList::Place::operator<(const Place& other) const {
  if (rank != other.rank) return rank < other.rank;
  if (depth != other.depth) return depth > other.depth;
  return sequence < other.sequence;
}

// --- Collecting --------------------------------------------------------------

void DrawList::Collect(const Shot& shot) {
  items_.clear();
  order_.clear();
  masks_.clear();
  looks_.clear();
  pictures_.clear();
  shot_ = shot;
  ++frame_;
  Node::CountFrame();
  const Ref<Camera> interfaceCamera = Camera::Interface();
  worldCamera_ = shot.only ? shot.only : Camera::Main();
  showsInterface_ = !shot.only || shot.only == interfaceCamera;
  showsWorld_ = !shot.only || shot.only != interfaceCamera;
  if (!interfaceCamera || !worldCamera_) return;
  const Vec2 screen(Screen::Width(), Screen::Height()), size(shot.width, shot.height);
  const float scale = size.y / screen.y;
  screenToShot_ = {{scale, 0}, {0, scale}, (size - screen * scale) * 0.5f};
  interfaceToPixels_ = screenToShot_ * interfaceCamera->PlaneToScreen();
  const Affine before = worldToPixels_;
  worldToPixels_ = screenToShot_ * worldCamera_->PlaneToScreen();
  // If the world has only moved on the screen since the last frame, move it by whole pixels, so that it stays
  // sharp. During a zoom, this would make it tremble.
  if (shot.isForGood || (before.right == worldToPixels_.right && before.up == worldToPixels_.up))
    worldToPixels_.origin = glm::round(worldToPixels_.origin);
  isStraight_ = worldCamera_->IsStraight();
  cameraPlace_ = worldCamera_->GetNode().Position();
  ahead_ = worldCamera_->GetNode().Forward();
  const Branch top{.rank = Rank(Level::World, "Default", 0)};
  for (const Node* root : Scene::RootNodes()) Visit(*root, top);
  if (!std::is_sorted(order_.begin(), order_.end())) std::sort(order_.begin(), order_.end());
}

void DrawList::Visit(const Node& node, Branch branch) {
  const SceneObject& object = node.Object();
  if (!object.ActiveInScene()) return;
  const uint16_t kinds = KindsOf(object);
  if (branch.picture >= 0) branch.place = node.PlaceBelow(branch.place);
  const SortingGroup* group = nullptr;
  const size_t begin = order_.size(), pictures = pictures_.size();
  if (kinds & (IsCanvas | IsCanvasGroup | IsSortingGroup | IsPressable | IsPaintedOnce | IsDrawnArea) &&
      !ApplyBranchSettings(object, branch, group))
    return;
  const bool isPicture = pictures_.size() > pictures;
  if (isPicture && pictures_[pictures].branch->IsQuiet(ViewOf(pictures)))
    AddItem({.mask = branch.mask,
             .look = branch.look,
             .picture = branch.picture,
             .inInterface = branch.inInterface},
            node, branch.rank);
  else
    VisitParts(node, branch, kinds);
  if (group)
    SortAsOne(node, Rank(Level::World, group->SortingLayer(), group->SortingOrder()), begin);
  else if (isPicture && !branch.inInterface)
    SortAsOne(node, branch.rank, begin);
}

void DrawList::VisitParts(const Node& node, Branch& branch, uint16_t kinds) {
  if (kinds & (IsGraphic | IsRenderer | IsMask)) AddOwn(node.Object(), branch, kinds);
  // Skip the rows of a list that are out of sight. Inside a PaintedOnce, skip none, since its picture is kept
  // and has to contain all rows.
  if (branch.mask >= 0 && branch.picture < 0 && kinds & IsLayoutGroup) {
    const Bounds shown(*masks_[static_cast<size_t>(branch.mask)].mask->GetRect());
    for (const Node* child : node.ChildList())
      if (!IsOutOfSight(*child, shown)) Visit(*child, branch);
  } else {
    for (const Node* child : node.ChildList()) Visit(*child, branch);
  }
}

bool DrawList::ApplyBranchSettings(const SceneObject& object, Branch& branch,
                                   const SortingGroup*& sortingGroup) {
  PaintedOnce* once = nullptr;
  const DrawnArea* drawnArea = nullptr;
  for (const auto& component : object.ComponentList()) {
    const uint16_t kind = KindOf(*component);
    if (!component->IsActive()) {
      if (kind & IsCanvas && !branch.hasCanvas) return false;
    } else if (kind & IsCanvas) {
      const auto& canvas = static_cast<const Canvas&>(*component);
      const bool isInWorld = !branch.inInterface && (branch.hasCanvas || canvas.IsInWorld());
      if (!branch.hasCanvas || canvas.OverrideSorting())
        branch.rank =
            Rank(isInWorld ? Level::World : Level::Interface, canvas.SortingLayer(), canvas.SortingOrder());
      // An object with a canvas of its own, such as one that is lifted out of a list, must not be cut at the
      // list's edge. Inside a PaintedOnce it is cut all the same, since the masks around the PaintedOnce
      // apply to its whole picture.
      if (canvas.OverrideSorting() && branch.picture < 0) branch.mask = -1;
      branch.inInterface = !isInWorld;
      branch.hasCanvas = true;
    } else if (kind & IsCanvasGroup) {
      const auto& group = static_cast<const CanvasGroup&>(*component);
      if (group.IgnoreParents()) {
        branch.alpha = 1;
        branch.light = {};
      }
      branch.alpha *= group.Alpha();
      branch.light = branch.light * Light{group.GetColor(), {.saturation = group.Saturation()}};
      branch.touchable = group.BlocksHits() && (branch.touchable || group.IgnoreParents());
    } else if (kind & IsSortingGroup && !branch.inInterface) {
      sortingGroup = static_cast<const SortingGroup*>(component.get());
    } else if (kind & IsPressable && static_cast<const Pressable&>(*component).IsYielding()) {
      const Affine& place = object.GetNode().PlaneToWorld();
      if (place.Determinant() == 0) continue;
      const Affine look =
          place * static_cast<const Pressable&>(*component).PressTransform() * place.Inverse();
      looks_.push_back(branch.look < 0 ? look : looks_[static_cast<size_t>(branch.look)] * look);
      branch.look = static_cast<int>(looks_.size()) - 1;
    } else if (kind & IsDrawnArea && branch.picture < 0) {
      drawnArea = static_cast<const DrawnArea*>(component.get());
    } else if (kind & IsPaintedOnce && branch.picture < 0) {
      once = static_cast<PaintedOnce*>(component.get());
    }
  }
  if (drawnArea &&
      !IsOnScreen(ToPixels(object.GetNode(), branch.look, branch.inInterface), drawnArea->GetArea()))
    return false;
  if (once) {
    pictures_.push_back(
        {once, &object.GetNode(), branch.alpha, branch.light, branch.mask, branch.look, branch.inInterface});
    branch.picture = static_cast<int>(pictures_.size()) - 1;
    branch.place = {};
    branch.alpha = 1;
    branch.light = {};
  }
  return true;
}

void DrawList::AddOwn(const SceneObject& object, Branch& branch, uint16_t kinds) {
  const Mask* mask = nullptr;
  if (kinds & IsMask)
    for (const auto& component : object.ComponentList())
      if (KindOf(*component) & IsMask && component->IsActive())
        mask = static_cast<const Mask*>(component.get());

  const Graphic* shape = nullptr;
  for (const auto& component : object.ComponentList()) {
    const uint16_t kind = KindOf(*component);
    if (!component->IsActive()) continue;
    if (kind & IsGraphic && branch.hasCanvas) {
      auto& graphic = static_cast<Graphic&>(*component);
      if (mask && !shape && HasShape(graphic)) shape = &graphic;
      Add(graphic, &graphic, branch.rank, branch);
      // If the mask hides its graphic, make the graphic transparent instead of leaving it out, so that it can
      // still be touched.
      if (mask && !mask->ShowsGraphic()) items_.back().alpha = 0;
    } else if (kind & IsRenderer) {
      auto& renderer = static_cast<Renderer&>(*component);
      const bool named = renderer.SortingOrder() != 0 || renderer.SortingLayer() != "Default";
      const Level level = branch.inInterface ? Level::Interface : Level::World;
      const uint64_t rank =
          named ? Rank(level, renderer.SortingLayer(), renderer.SortingOrder()) : branch.rank;
      Add(renderer, nullptr, rank, branch);
    }
  }
  if (mask && branch.hasCanvas) {
    masks_.push_back({mask, shape, branch.look, branch.mask, branch.place.Plane(), branch.inInterface});
    branch.mask = static_cast<int>(masks_.size()) - 1;
  }
}

void DrawList::Add(Drawable& drawable, const Graphic* graphic, uint64_t rank, const Branch& branch) {
  AddItem({&drawable, graphic, branch.alpha, branch.light, branch.mask, branch.look, branch.picture,
           branch.place.Plane(), branch.inInterface, branch.touchable},
          drawable.GetNode(), rank);
  if (branch.picture >= 0) ++pictures_[static_cast<size_t>(branch.picture)].items;
}

void DrawList::AddItem(const Item& item, const Node& node, uint64_t rank) {
  const float depth = item.inInterface ? 0 : DepthOf(node);
  const auto index = static_cast<uint32_t>(items_.size());
  items_.push_back(item);
  order_.push_back({rank, depth, index, index});
}

float DrawList::DepthOf(const Node& node) const {
  const float depth = glm::dot(node.Position() - cameraPlace_, ahead_);
  // Use 0 instead of NaN, since a single NaN would make it impossible to sort the items.
  return std::isfinite(depth) ? depth : 0;
}

void DrawList::SortAsOne(const Node& node, uint64_t rank, size_t begin) {
  const auto first = order_.begin() + static_cast<std::ptrdiff_t>(begin);
  if (first == order_.end()) return;
  std::sort(first, order_.end());
  // Give all items since `begin` the same rank and depth, so that no other item can come between them.
  const float depth = DepthOf(node);
  auto sequence = static_cast<uint32_t>(begin);
  for (auto place = first; place != order_.end(); ++place) *place = {rank, depth, sequence++, place->item};
}

// --- Painting ----------------------------------------------------------------

void DrawList::Paint(Painter& painter) {
  open_.clear();
  holes_.clear();
  newPictures_ = 0;
  paintedTiles_ = 0;
  const Surface frame{painter, nullptr, -1, open_};
  for (size_t i = 0; i < order_.size();) {
    const Item& item = items_[order_[i].item];
    if (!(item.inInterface ? showsInterface_ : showsWorld_)) {
      ++i;
    } else if (IsPartOfPicture(item)) {
      i = PaintPicture(frame, i);
    } else {
      PaintItem(frame, item);
      ++i;
    }
  }
  OpenMasks(frame, -1);
}

bool DrawList::IsPartOfPicture(const Item& item) const {
  if (item.picture < 0) return false;
  if (!item.drawable) return true;
  const Picture& picture = pictures_[static_cast<size_t>(item.picture)];
  // These items are painted directly into the frame instead of into the picture of their PaintedOnce:
  // - Pressed buttons, because they are drawn smaller than usual.
  // - Holes and the graphics that they cut (see `_Stencil` in Material), because a hole can cut graphics that
  //   are not in the same PaintedOnce.
  // - Objects of the world under a tilted camera, because each of them moves differently on the screen.
  // - Particles in the world, such as smoke, because the picture would have to be painted again all the time.
  const Material* const material = item.drawable->MaterialPointer();
  return item.look == picture.look && !(material && material->GetFloat("_Stencil") > 0) &&
         (picture.inInterface || (isStraight_ && !(KindOf(*item.drawable) & IsParticles)));
}

bool DrawList::IsOnScreen(const Affine& toPixels, const Area& area) const {
  const Bounds bounds(toPixels, area);
  const Vec2 middle = Vec2(shot_.width, shot_.height) * 0.5f;
  const Vec2 distance = glm::abs(bounds.middle - middle) - bounds.reach - middle;
  return distance.x <= 0 && distance.y <= 0;
}

BranchView DrawList::ViewOf(size_t picture) const {
  const Picture& shown = pictures_[picture];
  return {ToPixels(*shown.node, shown.look, shown.inInterface), Vec2(shot_.width, shot_.height),
          shot_.isForGood, picture, frame_};
}

size_t DrawList::PaintPicture(const Surface& frame, size_t begin) {
  const int index = items_[order_[begin].item].picture;
  Picture& picture = pictures_[static_cast<size_t>(index)];
  size_t end = begin;
  const auto isPart = [&](const Place& place) {
    return items_[place.item].picture == index && IsPartOfPicture(items_[place.item]);
  };
  while (end < order_.size() && isPart(order_[end])) ++end;
  BranchPicture& own = picture.branch->Picture(picture.parts++);
  BranchView view = ViewOf(static_cast<size_t>(index));
  view.isBusy = paintedTiles_ >= MostTiles;
  if (picture.alpha <= 0) return end;
  if (picture.inInterface && !shot_.isForGood && own.IsNew(view) && newPictures_++ >= MostNewPictures)
    return end;
  if (!items_[order_[begin].item].drawable) {
    own.MoveTo(view);
  } else {
    const Affine* const toPixels = own.Begin(notes_, view);
    if (!toPixels) return end;
    openInPicture_.clear();
    const Surface surface{notes_, toPixels, picture.mask, openInPicture_};
    for (size_t i = begin; i < end; ++i) PaintItem(surface, items_[order_[i].item]);
    OpenMasks(surface, picture.mask);
    const size_t before = own.Tiles().PaintedTiles();
    const bool hasChanged = own.End(notes_);
    paintedTiles_ += own.Tiles().PaintedTiles() - before;
    picture.branch->NoteCheck(picture.items == end - begin, hasChanged);
  }

  OpenMasks(frame, picture.mask);
  frame.painter.SetTint({1, 1, 1, picture.alpha});
  frame.painter.SetTone({});
  frame.painter.SetLight(picture.light);
  own.Show(frame.painter);
  return end;
}

Affine DrawList::ToPixels(const Node& node, int look, bool inInterface) const {
  if (!inInterface)
    return isStraight_ ? worldToPixels_ * node.PlaneToWorld() : screenToShot_ * worldCamera_->PlaceOf(node);
  const Affine& place = node.PlaneToWorld();
  return interfaceToPixels_ * (look < 0 ? place : looks_[static_cast<size_t>(look)] * place);
}

void DrawList::PaintItem(const Surface& surface, const Item& item) {
  float alpha = item.alpha;
  Light light = item.light;
  if (item.picture >= 0 && !surface.pictureToPixels) {
    const Picture& picture = pictures_[static_cast<size_t>(item.picture)];
    alpha *= picture.alpha;
    light = picture.light * light;
  }
  if (alpha * item.drawable->Alpha() <= 0 && !item.drawable->IsGettingReady()) return;
  if (item.mask >= 0 || !surface.openMasks.empty()) OpenMasks(surface, item.mask);
  Painter& painter = surface.painter;
  const Affine placement = surface.pictureToPixels
                               ? *surface.pictureToPixels * item.placeInPicture
                               : ToPixels(item.drawable->GetNode(), item.look, item.inInterface);
  const Material* const material = item.drawable->MaterialPointer();
  const int stencil = material ? static_cast<int>(material->GetFloat("_Stencil")) : 0;
  if (stencil == 1) {
    if (item.graphic) holes_.push_back(&item);
    return;
  }
  const std::shared_ptr<const Texture> cutout =
      material && item.graphic ? material->GetTexture("_MaskTex") : nullptr;
  const bool holed = (stencil == 2 && !holes_.empty()) || cutout;
  if (holed) {
    painter.SetTint(Color::White);
    painter.BeginMask(MaskSide::Outside);
    if (stencil == 2)
      for (const Item* hole : holes_) {
        painter.SetPlacement(ToPixels(hole->graphic->GetNode(), hole->look));
        hole->graphic->PaintShape(painter);
      }
    if (cutout) {
      painter.SetPlacement(placement);
      PaintCutout(painter, *material, cutout, item.graphic->GetRect()->LocalArea());
    }
    painter.EndMask();
  }
  const bool adds = material && material->GetFloat("_Additive") > 0;
  if (adds) painter.SetBlend(Blend::Add);
  painter.SetPlacement(placement);
  painter.SetTint({1, 1, 1, alpha});
  painter.SetTone({});
  painter.SetLight(light);
  Lifecycle::CallGuarded(*item.drawable, "Paint", [&] { item.drawable->Paint(painter); });
  if (adds) painter.SetBlend(Blend::Normal);
  if (holed) painter.PopMask();
}

void DrawList::OpenMasks(const Surface& surface, int mask) {
  Painter& painter = surface.painter;
  std::vector<int>& open = surface.openMasks;
  wanted_.clear();
  for (int link = mask; link != surface.outerMask; link = masks_[static_cast<size_t>(link)].above)
    wanted_.push_back(link);
  std::reverse(wanted_.begin(), wanted_.end());
  const auto common = static_cast<size_t>(
      std::mismatch(open.begin(), open.end(), wanted_.begin(), wanted_.end()).first - open.begin());
  for (; open.size() > common; open.pop_back()) {
    if (masks_[static_cast<size_t>(open.back())].shape)
      painter.PopMask();
    else
      painter.PopClip();
  }
  for (size_t i = common; i < wanted_.size(); ++i) {
    const MaskLink& link = masks_[static_cast<size_t>(wanted_[i])];
    painter.SetPlacement(surface.pictureToPixels
                             ? *surface.pictureToPixels * link.placeInPicture
                             : ToPixels(link.mask->GetNode(), link.look, link.inInterface));
    if (link.shape) {
      painter.SetTint(Color::White);
      painter.BeginMask(MaskSide::Inside);
      link.shape->PaintShape(painter);
      painter.EndMask();
    } else {
      painter.PushClip(link.mask->GetRect()->LocalArea());
    }
    open.push_back(wanted_[i]);
  }
}

// --- Touches -----------------------------------------------------------------

bool DrawList::MasksShow(int mask, Vec2 point) const {
  for (; mask >= 0; mask = masks_[static_cast<size_t>(mask)].above) {
    const Rect& rect = *masks_[static_cast<size_t>(mask)].mask->GetRect();
    if (!rect.LocalArea().Contains(rect.PlaneToWorld().Inverse()(point))) return false;
  }
  return true;
}

std::vector<Ref<Graphic>> DrawList::HitsAt(Vec2 pixel) const {
  std::vector<Ref<Graphic>> hits;
  const Vec2 point = interfaceToPixels_.Inverse()(pixel);
  for (auto place = order_.rbegin(); place != order_.rend(); ++place) {
    const Item& item = items_[place->item];
    if (!item.graphic || !item.inInterface || !item.touchable || !item.graphic->CatchesTaps()) continue;
    const Affine& placement = item.graphic->GetNode().PlaneToWorld();
    if (placement.Determinant() == 0 || !item.graphic->Contains(placement.Inverse()(point))) continue;
    if (MasksShow(item.mask, point)) hits.push_back(const_cast<Graphic*>(item.graphic));
  }
  return hits;
}

std::vector<Ref<Graphic>> DrawList::Graphics() const {
  std::vector<Ref<Graphic>> graphics;
  for (const Place& place : order_) {
    const Item& item = items_[place.item];
    if (item.graphic && item.inInterface && item.alpha * item.graphic->Alpha() > 0)
      graphics.push_back(const_cast<Graphic*>(item.graphic));
  }
  return graphics;
}

}  // namespace tansy
