// The families of tags that skill scripts have beyond the generic ones.
#pragma once

namespace Tolvane {

class TagTable;

void AddTargetTags(TagTable& tags);        // choose what a cast acts on
void AddPackTags(TagTable& tags);          // damage, heals, buffs, dispels, shifts, taunts
void AddSpawnTags(TagTable& tags);         // summons and agents
void AddEffectTags(TagTable& tags);        // visual effects
void AddPresentationTags(TagTable& tags);  // actions, sounds, the camera, placing units
void AddUnitTags(TagTable& tags);          // read and change units
void AddFlowTags(TagTable& tags);          // start, end and steer casts

}  // namespace Tolvane
