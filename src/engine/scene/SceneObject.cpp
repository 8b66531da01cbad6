#include "engine/scene/SceneObject.h"

namespace engine {

SceneObject::SceneObject(std::string name) : name_(std::move(name)) {}
SceneObject::~SceneObject() = default;

}  // namespace engine
