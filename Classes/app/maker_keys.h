// The keys for the game's makers that act on the game; the README lists them.
#pragma once

void OnMakerKey(int code);
