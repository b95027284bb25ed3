// Scripts hold objects of the game by handles, which may outlive them.
//
// A class needs nothing to be pushed: a script sees an object as the most derived class that has rows. It
// must lie at the address of its bases, and call `forget`.
#pragma once

#include <memory>

namespace lua {

// Empties the handles of an object, and those of its parts, in every script: using them is then a script
// error. Call it when the object is destroyed, or leaves a pool to be something else. For an object that no
// script has seen it costs one look-up.
void forget(const void* object);

// Takes an object from the script that made it; its handles stay good. False when no script owns it.
bool disown(const void* object);

// An object that a script made and now gives away; null when it is not the script's to give.
template <class T>
std::unique_ptr<T> takeFromScript(T* object)
{
    return std::unique_ptr<T>(disown(object) ? object : nullptr);
}

}  // namespace lua
