// What grows with a servant's spell.
#pragma once

namespace Tolvane {

// In percent, as the text of the spell tells it. 0 without a spell.
double SpellEffect(int64_t spell, int level);

}  // namespace Tolvane
