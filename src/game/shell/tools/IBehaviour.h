#pragma once

namespace tansy {

/// Something that a figure of the map does for a while: walk somewhere, play a scene.
class IBehaviour {
 public:
  virtual ~IBehaviour() = default;
  virtual void Execute() = 0;
  /// Stops it early; `IsDone` is to answer true soon after.
  virtual void Interrupt() = 0;
  virtual bool IsDone() = 0;
};

}  // namespace tansy
