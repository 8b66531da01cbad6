// The game without a server: what is shipped answers.
#pragma once

#include <vector>

#include "engine/app/World.h"
#include "net/NetMsgSeq.h"

namespace Tolvane {

class SampleSession {
 public:
  using Requests = std::vector<Mirel::Data::NetIO::NetMsgSeq::Request>;

  SampleSession();                       // its role has logged in
  void Fetch(const Requests& requests);  // all of them succeed

  engine::World world;
};

}  // namespace Tolvane
