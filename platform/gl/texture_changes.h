// Parts of textures that change one by one go to the GPU together.
#pragma once

namespace platform::gl {

// Before something is drawn with a texture of which a part was updated.
void uploadTextureChanges();

}  // namespace platform::gl
