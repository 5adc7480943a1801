#pragma once

namespace tansy {

/// Something that a map character does for a while, such as walking or playing a scene.
class IBehaviour {
 public:
  virtual ~IBehaviour() = default;
  virtual void Execute() = 0;
  /// Ends the behaviour early. After this call, `IsDone` must return true within a few frames.
  virtual void Interrupt() = 0;
  virtual bool IsDone() = 0;
};

}  // namespace tansy
