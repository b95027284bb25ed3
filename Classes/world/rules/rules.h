// The rules by which a role grows, which the player's attributes and the screens share.
#pragma once

// Reads anew what the rules keep of the tables. After those and the language were loaded, and the public
// script runs: it knows some of the counts.
void LoadRules();
