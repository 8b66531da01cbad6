// Graphs as designers write them: x.graph.json.
#pragma once

#include "engine/base/Ref.h"

namespace engine {

struct AssetSource;
class Graph;

// None when its kind is unknown. All else that cannot be read costs one log line with file, node and field; a node or
// task of an unknown type counts as disabled.
Asset<Graph> ReadGraph(const AssetSource& file);

}  // namespace engine
