// Graphs as designers write them: x.graph.json.
#pragma once

#include "engine/base/Ref.h"

namespace engine {

struct AssetSource;
class Graph;

// Throws when its kind is unknown. What else cannot be read costs one log line with file, node and field; a node or
// task of an unknown type counts as disabled.
Asset<Graph> ReadGraph(const AssetSource& file);

}  // namespace engine
