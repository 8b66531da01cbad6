// What a class needs of the layers above its own.
#pragma once

namespace Tolvane {

// A function that the class calls and a source above it provides. Without that it does nothing, so scripts/check-layers
// names those that nobody fills.
//
//   static inline Provided<void(int64_t chapter)> TellOfMainChapter;  // in ProtocolManager
//
//   void ProvideFollowUps() {  // in features/lobby, with a row in app/Provided.inc
//     ProtocolManager::TellOfMainChapter = &TellOfMainChapter;
//   }
template <class Signature>
using Provided = Delegate<Signature>;

}  // namespace Tolvane
