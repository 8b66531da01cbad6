// The engine's services as scripts see them: Input, Screen, Settings, Resources, Bundle, HttpRequest ...
#pragma once

namespace engine {

class TypeRegistry;

void RegisterServices(TypeRegistry& types);

}  // namespace engine
