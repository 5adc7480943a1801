#pragma once

#include <cstdint>
#include <memory>

#include "engine/ui/Image.h"

namespace tansy::OspreyCore {

/// How the image of a check box is drawn while the box is on, or while it is off.
struct ImageOptions {
  Color m_Color = Color::White;
  std::shared_ptr<Material> m_Material;
  ImageType m_ImageType = ImageType::Sliced;
  bool m_PreserveAspect = false;
  FillMethod m_FillMethod = FillMethod::Horizontal;
  int32_t m_FillOrigin = 0;
  float m_FillAmount = 0.5f;
  bool m_Clockwise = true;
  MEMBERS(ImageOptions, m_Color, m_Material, m_ImageType, m_PreserveAspect, m_FillMethod, m_FillOrigin,
          m_FillAmount, m_Clockwise)

  void SynchronousToImage(Image& image) const {
    image.SetColor(m_Color);
    image.SetMaterial(m_Material);
    image.SetType(m_ImageType);
    image.SetKeepAspect(m_PreserveAspect);
    image.SetFillMethod(m_FillMethod);
    image.SetFillOrigin(m_FillOrigin);
    image.SetFillClockwise(m_Clockwise);
    image.SetFillAmount(m_FillAmount);
  }
};

/// The `ImageOptions` of a `CheckBox`. They only apply if `mUsingAdvancedOptions` is true. Templates call
/// these options `mColor` instead of `m_Color`, and so on.
struct ImageAdvancedOptions : ImageOptions {
  bool mUsingAdvancedOptions = false;
  MEMBERS(ImageAdvancedOptions, mUsingAdvancedOptions, (m_Color, As("mColor")), (m_Material, As("mMaterial")),
          (m_ImageType, As("mImageType")), (m_PreserveAspect, As("mPreserveAspect")),
          (m_FillMethod, As("mFillMethod")), (m_FillOrigin, As("mFillOrigin")),
          (m_FillAmount, As("mFillAmount")), (m_Clockwise, As("mClockwise")))
};

}  // namespace tansy::OspreyCore
