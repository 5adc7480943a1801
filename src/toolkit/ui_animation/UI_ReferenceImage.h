#pragma once

#include <string>

#include "engine/core/SceneObject.h"

namespace tansy::OspreyCore {

/// Stores the path of the picture that a designer used as a model for a panel. The picture is only needed
/// while the panel is designed, so the object deactivates itself when the game runs. Unused by this game.
class UI_ReferenceImage : public Component {
 public:
  const std::string& ReferenceImagePath() const { return m_ImagePath; }
  void SetReferenceImagePath(const std::string& path) { LoadReferenceImage(path); }
  void LoadReferenceImage(const std::string& path) { m_ImagePath = path; }
  /// Does nothing. Derived classes can override it for their preparations.
  virtual void Init() {}

  void OnBegin() override { Object().SetActive(false); }

  std::string m_ImagePath;
  Vec3 m_LastPos{-1, -1, 0};
  Vec2 m_LastSize{0, 0};

  HAS_MEMBERS(UI_ReferenceImage)
};

}  // namespace tansy::OspreyCore
