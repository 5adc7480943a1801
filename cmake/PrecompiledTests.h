#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Precompiled.h"
#include "engine/core/Component.h"
#include "engine/core/Scene.h"
#include "engine/core/SceneObject.h"
#include "support/Printing.h"
