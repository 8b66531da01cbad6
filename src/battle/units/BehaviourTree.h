// What a monster does, as its designer drew it.
#pragma once

#include <memory>

#include "core/IResource.h"
#include "engine/graph/Graph.h"

namespace Tolvane {

class BehaviourTree : public engine::Graph, public IResource {
 public:
  std::shared_ptr<BehaviourTree> Preload() const;  // a copy of its own for one monster at a time

  void OnBorrow() override {}
  void OnReturn() override;
};

}  // namespace Tolvane
