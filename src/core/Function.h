// The callback without arguments that timers, scheduler and screens take.
#pragma once

namespace Tolvane {

using Function = Delegate<void()>;
using FunctionUnArgs = Function;
using FunctionBool = Delegate<void(bool)>;

}  // namespace Tolvane
