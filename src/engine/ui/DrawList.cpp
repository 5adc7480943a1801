#include "engine/ui/DrawList.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/Lifecycle.h"
#include "engine/core/Scene.h"
#include "engine/graphics/Painter.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Renderer.h"
#include "engine/ui/controls/Selectable.h"

namespace tansy {

namespace {

enum Kind : uint8_t {
  IsKnown = 1,
  IsGraphic = 2,
  IsRenderer = 4,
  IsCanvas = 8,
  IsCanvasGroup = 16,
  IsSortingGroup = 32,
  IsMask = 64,
  IsPressable = 128,
};

/// What a component means for drawing. Asked once for each type.
uint8_t KindOf(const Component& component) {
  static std::vector<uint8_t> kinds;
  const uint32_t index = component.Type().index;
  if (index >= kinds.size()) kinds.resize(index + 64);
  uint8_t& kind = kinds[index];
  if (!kind)
    kind = static_cast<uint8_t>(
        IsKnown | (IsA<Graphic>(component) ? IsGraphic : 0) | (IsA<Renderer>(component) ? IsRenderer : 0) |
        (IsA<Canvas>(component) ? IsCanvas : 0) | (IsA<CanvasGroup>(component) ? IsCanvasGroup : 0) |
        (IsA<SortingGroup>(component) ? IsSortingGroup : 0) | (IsA<Mask>(component) ? IsMask : 0) |
        (IsA<Pressable>(component) ? IsPressable : 0));
  return kind;
}

// The world's picture lies below that of the interface; what is sorted into the
// layer "Tutor" lies above both, wherever it comes from.
enum class Picture : uint64_t { World, Interface, Tutor };

uint64_t Rank(Picture picture, const std::string& layer, int order) {
  const int index = SortingLayers::IndexOf(layer);
  if (index == SortingLayers::IndexOf("Tutor")) picture = Picture::Tutor;
  const auto steps = static_cast<uint32_t>(static_cast<int64_t>(order) - std::numeric_limits<int32_t>::min());
  return static_cast<uint64_t>(picture) << 40 | static_cast<uint64_t>(index) << 32 | steps;
}

/// A graphic whose rectangle is not all of its shape.
bool HasShape(const Graphic& graphic) {
  const auto* const image = dynamic_cast<const Image*>(&graphic);
  return image && (image->GetSprite() || image->Box().radius > 0);
}

void PaintCutout(Painter& painter, const Material& material, const std::shared_ptr<const Texture>& texture,
                 const Area& frame) {
  const Vec2 scale = material.TextureScale("_MaskTex"), offset = material.TextureOffset("_MaskTex");
  // A picture that has shrunk to nothing has an endless scale.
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

void DrawList::Collect(Ref<Camera> only) {
  items_.clear();
  order_.clear();
  masks_.clear();
  looks_.clear();
  const Ref<Camera> interfaceCamera = Camera::Interface();
  worldCamera_ = only ? only : Camera::Main();
  showsInterface_ = !only || only == interfaceCamera;
  showsWorld_ = !only || only != interfaceCamera;
  if (!interfaceCamera || !worldCamera_) return;
  interfaceToPixels_ = interfaceCamera->PlaneToScreen();
  eye_ = worldCamera_->GetNode().Position();
  view_ = worldCamera_->GetNode().Forward();
  const Branch top{.rank = Rank(Picture::World, "Default", 0)};
  for (const Node* root : Scene::RootNodes()) Visit(*root, top);
  if (!std::is_sorted(order_.begin(), order_.end())) std::sort(order_.begin(), order_.end());
}

void DrawList::Visit(const Node& node, Branch branch) {
  const SceneObject& object = node.Object();
  if (!object.ActiveInScene()) return;
  uint8_t kinds = 0;
  for (const auto& component : object.ComponentList()) kinds |= KindOf(*component);

  const SortingGroup* group = nullptr;
  const size_t begin = order_.size();
  if (kinds & (IsCanvas | IsCanvasGroup | IsSortingGroup | IsPressable) && !Enter(object, branch, group))
    return;
  if (kinds & (IsGraphic | IsRenderer | IsMask)) AddOwn(object, branch);
  for (const Node* child : node.ChildList()) Visit(*child, branch);
  if (group) SortGroup(*group, begin);
}

bool DrawList::Enter(const SceneObject& object, Branch& branch, const SortingGroup*& sortingGroup) {
  for (const auto& component : object.ComponentList()) {
    const uint8_t kind = KindOf(*component);
    if (!component->IsActive()) {
      if (kind & IsCanvas && !branch.inInterface) return false;
    } else if (kind & IsCanvas) {
      const auto& canvas = static_cast<const Canvas&>(*component);
      if (!branch.inInterface || canvas.OverrideSorting())
        branch.rank = Rank(Picture::Interface, canvas.SortingLayer(), canvas.SortingOrder());
      branch.inInterface = true;
    } else if (kind & IsCanvasGroup) {
      const auto& group = static_cast<const CanvasGroup&>(*component);
      branch.alpha = group.IgnoreParents() ? group.Alpha() : branch.alpha * group.Alpha();
      branch.touchable = group.BlocksHits() && (branch.touchable || group.IgnoreParents());
    } else if (kind & IsSortingGroup && !branch.inInterface) {
      sortingGroup = static_cast<const SortingGroup*>(component.get());
    } else if (kind & IsPressable && static_cast<const Pressable&>(*component).IsYielding()) {
      const Affine& place = object.GetNode().PlaneToWorld();
      if (place.Determinant() == 0) continue;
      const Affine look = place * static_cast<const Pressable&>(*component).Look() * place.Inverse();
      looks_.push_back(branch.look < 0 ? look : looks_[static_cast<size_t>(branch.look)] * look);
      branch.look = static_cast<int>(looks_.size()) - 1;
    }
  }
  return true;
}

void DrawList::AddOwn(const SceneObject& object, Branch& branch) {
  const Mask* mask = nullptr;
  for (const auto& component : object.ComponentList())
    if (KindOf(*component) & IsMask && component->IsActive())
      mask = static_cast<const Mask*>(component.get());

  const Graphic* shape = nullptr;
  for (const auto& component : object.ComponentList()) {
    const uint8_t kind = KindOf(*component);
    if (!component->IsActive()) continue;
    if (kind & IsGraphic && branch.inInterface) {
      auto& graphic = static_cast<Graphic&>(*component);
      if (mask && !shape && HasShape(graphic)) shape = &graphic;
      Add(graphic, &graphic, branch.rank, branch);
      // It can still be touched, like all that is clear.
      if (mask && !mask->ShowsGraphic()) items_.back().alpha = 0;
    } else if (kind & IsRenderer) {
      auto& renderer = static_cast<Renderer&>(*component);
      const bool named = renderer.SortingOrder() != 0 || renderer.SortingLayer() != "Default";
      const Picture picture = branch.inInterface ? Picture::Interface : Picture::World;
      const uint64_t rank =
          named ? Rank(picture, renderer.SortingLayer(), renderer.SortingOrder()) : branch.rank;
      Add(renderer, nullptr, rank, branch);
    }
  }
  if (mask && branch.inInterface) {
    masks_.push_back({mask, shape, branch.look, branch.mask});
    branch.mask = static_cast<int>(masks_.size()) - 1;
  }
}

void DrawList::Add(Drawable& drawable, const Graphic* graphic, uint64_t rank, const Branch& branch) {
  const float depth = branch.inInterface ? 0 : DepthOf(drawable.GetNode());
  const auto index = static_cast<uint32_t>(items_.size());
  items_.push_back(
      {&drawable, graphic, branch.alpha, branch.mask, branch.look, branch.inInterface, branch.touchable});
  order_.push_back({rank, depth, index, index});
}

float DrawList::DepthOf(const Node& node) const {
  const float depth = glm::dot(node.Position() - eye_, view_);
  // One place that is no number would upset the order of all others.
  return std::isfinite(depth) ? depth : 0;
}

void DrawList::SortGroup(const SortingGroup& group, size_t begin) {
  const auto first = order_.begin() + static_cast<std::ptrdiff_t>(begin);
  if (first == order_.end()) return;
  std::sort(first, order_.end());
  // From now on the branch is one: nothing else can come between its members.
  const uint64_t rank = Rank(Picture::World, group.SortingLayer(), group.SortingOrder());
  const float depth = DepthOf(group.GetNode());
  auto sequence = static_cast<uint32_t>(begin);
  for (auto place = first; place != order_.end(); ++place) *place = {rank, depth, sequence++, place->item};
}

// --- Painting ----------------------------------------------------------------

void DrawList::Paint(Painter& painter) {
  open_.clear();
  holes_.clear();
  for (const Place& place : order_) {
    const Item& item = items_[place.item];
    const Drawable& drawable = *item.drawable;
    if (item.alpha * drawable.Alpha() <= 0 || !(item.inInterface ? showsInterface_ : showsWorld_)) continue;
    if (item.mask >= 0 || !open_.empty()) OpenMasks(painter, item.mask);
    PaintItem(
        painter, item,
        item.inInterface ? Seen(drawable.GetNode(), item.look) : worldCamera_->PlaceOf(drawable.GetNode()));
  }
  OpenMasks(painter, -1);
}

Affine DrawList::Seen(const Node& node, int look) const {
  const Affine& place = node.PlaneToWorld();
  return interfaceToPixels_ * (look < 0 ? place : looks_[static_cast<size_t>(look)] * place);
}

void DrawList::PaintItem(Painter& painter, const Item& item, const Affine& placement) {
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
    painter.Tint(Color::White);
    painter.BeginMask(MaskSide::Outside);
    if (stencil == 2)
      for (const Item* hole : holes_) {
        painter.Place(Seen(hole->graphic->GetNode(), hole->look));
        hole->graphic->PaintShape(painter);
      }
    if (cutout) {
      painter.Place(placement);
      PaintCutout(painter, *material, cutout, item.graphic->GetRect()->LocalArea());
    }
    painter.EndMask();
  }
  const bool adds = material && material->GetFloat("_Additive") > 0;
  if (adds) painter.SetBlend(Blend::Add);
  painter.Place(placement);
  painter.Tint({1, 1, 1, item.alpha});
  Lifecycle::Guard(*item.drawable, "Paint", [&] { item.drawable->Paint(painter); });
  if (adds) painter.SetBlend(Blend::Normal);
  if (holed) painter.PopMask();
}

void DrawList::OpenMasks(Painter& painter, int mask) {
  wanted_.clear();
  for (int link = mask; link >= 0; link = masks_[static_cast<size_t>(link)].above) wanted_.push_back(link);
  std::reverse(wanted_.begin(), wanted_.end());
  const auto common = static_cast<size_t>(
      std::mismatch(open_.begin(), open_.end(), wanted_.begin(), wanted_.end()).first - open_.begin());
  for (; open_.size() > common; open_.pop_back()) {
    if (masks_[static_cast<size_t>(open_.back())].shape)
      painter.PopMask();
    else
      painter.PopClip();
  }
  for (size_t i = common; i < wanted_.size(); ++i) {
    const MaskLink& link = masks_[static_cast<size_t>(wanted_[i])];
    painter.Place(Seen(link.mask->GetNode(), link.look));
    if (link.shape) {
      painter.Tint(Color::White);
      painter.BeginMask(MaskSide::Inside);
      link.shape->PaintShape(painter);
      painter.EndMask();
    } else {
      painter.PushClip(link.mask->GetRect()->LocalArea());
    }
    open_.push_back(wanted_[i]);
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
    if (!item.graphic || !item.touchable || !item.graphic->CatchesTaps()) continue;
    const Affine& placement = item.graphic->GetNode().PlaneToWorld();
    if (placement.Determinant() == 0 || !item.graphic->Contains(placement.Inverse()(point))) continue;
    if (MasksShow(item.mask, point)) hits.push_back(const_cast<Graphic*>(item.graphic));
  }
  return hits;
}

}  // namespace tansy
