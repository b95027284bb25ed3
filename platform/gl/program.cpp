/*
 * Builds the shader programs from a fixed table, hands them out by key and sends uniforms to them.
 * program() compiles an entry when it is first asked for. After the GL surface is lost,
 * restorePrograms() builds those already made again in the same objects, so pointers to them stay
 * valid. Before drawing, use() binds a program and uploads the matrix if it differs from the last
 * one; set() has to follow it, because GL writes uniforms to the program in use.
 */
#include "platform/gl/program.h"

#include <array>
#include <memory>
#include <utility>

#include "platform/gl/state.h"
#include "platform/log.h"

namespace platform::gl {

namespace {

// What a program reads for each vertex, and what its fragments get from it.
struct Input {
    // Has to declare the same varyings as vertexShader writes, or the program doesn't link.
    const char* fragmentDeclarations;
    const char* vertexShader;
};

constexpr Input kPositionOnly = {"", R"(
uniform mat4 u_matrix;
uniform float u_pointSize;
attribute vec4 a_position;
void main()
{
    gl_Position = u_matrix * a_position;
    gl_PointSize = u_pointSize;
}
)"};

constexpr Input kPositionColour = {"varying vec4 v_colour;", R"(
uniform mat4 u_matrix;
attribute vec4 a_position;
attribute vec4 a_colour;
varying vec4 v_colour;
void main()
{
    gl_Position = u_matrix * a_position;
    v_colour = a_colour;
}
)"};

// Medium precision can't name every texel of a large texture.
constexpr Input kPositionColourTexture = {R"(
uniform sampler2D u_texture;
varying vec4 v_colour;
#ifdef GL_FRAGMENT_PRECISION_HIGH
varying highp vec2 v_texCoord;
#else
varying vec2 v_texCoord;
#endif
)",
                                          R"(
uniform mat4 u_matrix;
attribute vec4 a_position;
attribute vec4 a_colour;
attribute vec2 a_texCoord;
varying vec4 v_colour;
varying vec2 v_texCoord;
void main()
{
    gl_Position = u_matrix * a_position;
    v_colour = a_colour;
    v_texCoord = a_texCoord;
}
)"};

struct Shader {
    std::string_view key;
    const Input& input;
    const char* fragmentMain;

    std::string fragmentShader() const
    {
        // The precision comes first because fragment shaders in GLSL ES have no default one for
        // floats.
        return std::string("precision mediump float;") + input.fragmentDeclarations + fragmentMain;
    }
};

// An entry's place here is also its place in g_programs.
constexpr Shader kShaders[] = {
    {"ShaderPosition_uColor", kPositionOnly, R"(
uniform vec4 u_color;
void main() { gl_FragColor = u_color; }
)"},
    {"ShaderPositionColor", kPositionColour, R"(
void main() { gl_FragColor = v_colour; }
)"},
    {"ShaderPositionTextureColor", kPositionColourTexture, R"(
void main() { gl_FragColor = v_colour * texture2D(u_texture, v_texCoord); }
)"},
    {"Shader_PositionTextureColor_Scale", kPositionColourTexture, R"(
uniform float f_colorScale;
void main() { gl_FragColor = v_colour * texture2D(u_texture, v_texCoord) * f_colorScale; }
)"},
    {"ShaderPositionTextureColorAlphaTest", kPositionColourTexture, R"(
void main()
{
    vec4 colour = v_colour * texture2D(u_texture, v_texCoord);
    if (colour.a <= 0.6)
        discard;
    gl_FragColor = colour;
}
)"},
    {"ShaderPositionTextureA8Color", kPositionColourTexture, R"(
void main() { gl_FragColor = vec4(v_colour.rgb, v_colour.a * texture2D(u_texture, v_texCoord).a); }
)"},
    {"ShaderPositionTextureColor_Gray", kPositionColourTexture, R"(
void main()
{
    vec4 colour = v_colour * texture2D(u_texture, v_texCoord);
    gl_FragColor = vec4(vec3(dot(colour.rgb, vec3(0.299, 0.587, 0.114))), colour.a);
}
)"},
    {"ShaderPositionTextureColor_Bright", kPositionColourTexture, R"(
uniform float Ga_bright_value;
void main()
{
    vec4 texel = texture2D(u_texture, v_texCoord);
    gl_FragColor = v_colour * vec4(texel.rgb * Ga_bright_value, texel.a);
}
)"},
};

// Never destroyed: at the program's end there is no GL surface to free them on.
auto& g_programs = *new std::array<std::unique_ptr<Program>, std::size(kShaders)>;

// Gives 0 when the source doesn't compile; the reason goes to the log.
GLuint compile(GLenum type, const std::string& source)
{
    const GLuint shader = glCreateShader(type);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint compiled = GL_FALSE;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (compiled)
        return shader;
    char reason[512] = "";
    glGetShaderInfoLog(shader, sizeof reason, nullptr, reason);
    log(std::string("shader doesn't compile: ") + reason);
    glDeleteShader(shader);
    return 0;
}

}  // namespace

Program::Program(std::string vertexSource, std::string fragmentSource)
    : vertexSource_(std::move(vertexSource)), fragmentSource_(std::move(fragmentSource))
{
}

Program::~Program()
{
    if (!name_)
        return;
    useProgram(0);  // one in use would live on
    glDeleteProgram(name_);
}

bool Program::build()
{
    name_ = 0;  // an older one went with its GL surface
    // The locations belonged to the program that is gone.
    uniforms_.clear();
    const GLuint vertex = compile(GL_VERTEX_SHADER, vertexSource_);
    const GLuint fragment = compile(GL_FRAGMENT_SHADER, fragmentSource_);
    if (vertex && fragment)
        link(vertex, fragment);
    // GL ignores a 0 here. Shaders attached to a linked program live on until that program is
    // deleted.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    return isBuilt();
}

void Program::link(GLuint vertex, GLuint fragment)
{
    const GLuint name = glCreateProgram();
    glAttachShader(name, vertex);
    glAttachShader(name, fragment);
    // Takes effect only at linking, so it must come before. With the same numbers in every
    // program, vertex data can be set up without asking which one draws. A name that a shader
    // lacks is no error.
    glBindAttribLocation(name, kPosition, "a_position");
    glBindAttribLocation(name, kColour, "a_colour");
    glBindAttribLocation(name, kTexCoord, "a_texCoord");
    glLinkProgram(name);
    GLint linked = GL_FALSE;
    glGetProgramiv(name, GL_LINK_STATUS, &linked);
    if (!linked) {
        char reason[512] = "";
        glGetProgramInfoLog(name, sizeof reason, nullptr, reason);
        log(std::string("shader program doesn't link: ") + reason);
        glDeleteProgram(name);
        return;
    }
    // Set only after a successful link; otherwise it stays 0, and the destructor has nothing to
    // delete.
    name_ = name;
    matrix_ = {};  // as GL has it in a new program
    // No real version is 0, so the next use() fetches the current matrix.
    matrixVersion_ = 0;
    findUniforms();
}

void Program::findUniforms()
{
    GLint count = 0;
    glGetProgramiv(name_, GL_ACTIVE_UNIFORMS, &count);
    for (GLint i = 0; i < count; ++i) {
        // A uniform's name has to fit in 63 characters.
        char uniform[64] = "";
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(name_, i, sizeof uniform, nullptr, &size, &type, uniform);
        uniforms_.push_back({uniform, glGetUniformLocation(name_, uniform)});
    }
}

// Looks in the list made after linking, which holds only the uniforms that the linker kept.
// Setting one that this shader doesn't have therefore does nothing.
GLint Program::location(std::string_view uniform) const
{
    for (const Uniform& known : uniforms_)
        if (known.name == uniform)
            return known.location;
    return -1;  // which GL ignores
}

void Program::use()
{
    // Nothing has changed since this program's last use(), so neither the product nor the upload
    // is needed.
    if (matrixVersion_ == matrixVersion()) {
        useProgram(name_);
        return;
    }
    use(modelViewProjection());
    // Has to come after the call above, which sets it to 0.
    matrixVersion_ = matrixVersion();
}

void Program::use(const Matrix& matrix)
{
    useProgram(name_);
    // The matrix given here may not be that of the stacks, so the next use() without one must
    // compare again.
    matrixVersion_ = 0;
    // matrix_ mirrors what GL holds for this program, which keeps its uniforms while others are in
    // use.
    if (matrix_ == matrix)
        return;
    matrix_ = matrix;
    glUniformMatrix4fv(location("u_matrix"), 1, GL_FALSE, matrix.data());
}

void Program::set(std::string_view uniform, float value)
{
    glUniform1f(location(uniform), value);
}

void Program::set(std::string_view uniform, float x, float y, float z, float w)
{
    glUniform4f(location(uniform), x, y, z, w);
}

Program* program(std::string_view key)
{
    for (size_t i = 0; i < std::size(kShaders); ++i) {
        if (kShaders[i].key != key)
            continue;
        if (!g_programs[i]) {
            g_programs[i] =
                std::make_unique<Program>(kShaders[i].input.vertexShader, kShaders[i].fragmentShader());
            g_programs[i]->build();
        }
        // A program that failed to build stays in its place and gives null. It isn't compiled
        // again on each call, only by restorePrograms() or after destroyPrograms().
        return g_programs[i]->isBuilt() ? g_programs[i].get() : nullptr;
    }
    return nullptr;
}

void restorePrograms()
{
    for (auto& program : g_programs)
        if (program)
            program->build();
}

void destroyPrograms()
{
    // Needs the GL surface still to be there, since the destructor calls GL. Pointers from
    // program() end here; asking again makes new ones.
    for (auto& program : g_programs)
        program.reset();
}

}  // namespace platform::gl
