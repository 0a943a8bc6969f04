#pragma once
// The precompiled header of the engine: what nearly every source of the engine and the game uses.
#include <algorithm>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Runtime.h"
#include "engine/base/Text.h"
#include "engine/reflect/Reflect.h"
#include "engine/scene/World.h"
