// The rules by which a role grows, which the player's attributes and the screens share.
#pragma once

// Reads titles, set bonuses, wings, the horcrux's limit and the scenes of activities anew. After the tables
// and the language were loaded, and the public script runs: it knows some of the counts.
void LoadRules();
