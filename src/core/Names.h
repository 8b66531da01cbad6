// The engine's everyday headers and names, for all game code: the build puts this one before it. All other names are
// engine::X.
#pragma once

#include "engine/base/Delegate.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Ref.h"
#include "engine/base/Signal.h"
#include "engine/base/Value.h"
#include "engine/core/Classes.h"
#include "engine/core/Log.h"
#include "engine/math/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"

namespace Tolvane {

using engine::Asset;
using engine::Color;
using engine::Delegate;
using engine::OrderedMap;
using engine::Quat;
using engine::Ref;
using engine::SceneObject;
using engine::Signal;
using engine::Value;
using engine::Vec2;
using engine::Vec3;

}  // namespace Tolvane
