#include "engine/scene/Component.h"

namespace engine {

Component::Component() = default;
Component::~Component() = default;

void Component::Describe(TypeInfo<Component>&) {}

}  // namespace engine
