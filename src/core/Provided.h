// What a class needs of the layers above its own.
#pragma once

namespace Tolvane {

// A source above fills it in a Provide function, which app/Provided.inc lists; without that it does nothing:
//
//   static inline Provided<void(int64_t chapter)> TellOfMainChapter;
template <class Signature>
using Provided = Delegate<Signature>;

}  // namespace Tolvane
