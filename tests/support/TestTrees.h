// Behaviour trees that a test writes for itself.
#pragma once

#include <memory>
#include <string>

#include "battle/units/ai/BehaviourTree.h"
#include "engine/content/AssetScope.h"
#include "engine/graph/GraphFile.h"

namespace Tolvane {

// `nodes` is the inside of a graph file's list of nodes; the node with id 1 is the root.
inline std::shared_ptr<BehaviourTree> TreeOf(const std::string& nodes, const std::string& board = "{}") {
  engine::AssetSource file;
  file.name = "test";
  file.bytes = fmt::format(R"({{"graph": "BehaviourTree", "prime": 1, "board": {}, "nodes": [{}]}})", board, nodes);
  engine::AssetScope scope("test");
  return std::static_pointer_cast<BehaviourTree>(engine::ReadGraph(file));
}

}  // namespace Tolvane
