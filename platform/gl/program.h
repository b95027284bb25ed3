// Shader programs by key. All share one vertex layout and take the matrices from the stacks.
#pragma once

#include <GLES2/gl2.h>

#include <string>
#include <string_view>
#include <vector>

#include "platform/gl/matrix_stack.h"

namespace platform::gl {

enum Attribute : GLuint { kPosition = 0, kColour = 1, kTexCoord = 2 };

class Program {
public:
    Program(std::string vertexSource, std::string fragmentSource);
    ~Program();
    Program(const Program&) = delete;
    Program& operator=(const Program&) = delete;

    // Binds it and loads projection x model-view from the stacks.
    void use();
    // With another matrix in their place.
    void use(const Matrix& matrix);

    // Uniforms of the program in use, by name; unknown names are ignored.
    void set(std::string_view uniform, float value);
    void set(std::string_view uniform, float x, float y, float z, float w);

    // Compiles and links; also on a new GL surface. False, with a log line, when the driver refuses.
    bool build();
    bool isBuilt() const { return name_ != 0; }

private:
    struct Uniform {
        std::string name;
        GLint location;
    };
    void link(GLuint vertex, GLuint fragment);
    void findUniforms();
    GLint location(std::string_view uniform) const;

    std::string vertexSource_;
    std::string fragmentSource_;
    GLuint name_ = 0;
    std::vector<Uniform> uniforms_;
    Matrix matrix_ = {};          // that it was given last
    unsigned matrixVersion_ = 0;  // of the stacks when they gave that one, else 0
};

// The program of one of these keys, built at its first use; null for others and when the driver refuses it.
//   "ShaderPosition_uColor"                uniforms u_color, u_pointSize
//   "ShaderPositionColor"
//   "ShaderPositionTextureColor"
//   "Shader_PositionTextureColor_Scale"    uniform f_colorScale
//   "ShaderPositionTextureColorAlphaTest"  draws only what is more opaque than 0.6
//   "ShaderPositionTextureA8Color"         the texture gives alpha only
//   "ShaderPositionTextureColor_Gray"
//   "ShaderPositionTextureColor_Bright"    uniform Ga_bright_value
Program* program(std::string_view key);

// Builds the used programs again on a new GL surface; pointers stay valid.
void restorePrograms();
// Frees them all, before the GL surface goes.
void destroyPrograms();

}  // namespace platform::gl
