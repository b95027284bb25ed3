/*
 * Holds a stack of matrices for each mode, the selected mode and a version number, all shared by
 * the whole program. Pushing, popping, loading and multiplying work on the top of the selected
 * stack. The version rises when a top matrix may have changed, and modelViewProjection() and the
 * shader programs compare it to skip needless work.
 */
#include "platform/gl/matrix_stack.h"

#include <utility>
#include <vector>

namespace platform::gl {

namespace {

constexpr Matrix kIdentity = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

// Neither stack is ever empty, since popMatrix() keeps the last matrix; so back() is always valid.
std::vector<Matrix> g_stacks[2] = {{kIdentity}, {kIdentity}};
MatrixMode g_mode = MatrixMode::ModelView;
// Starts above the 0 that modelViewProjection() and Program use for "nothing computed yet".
unsigned g_version = 1;

std::vector<Matrix>& stack(MatrixMode mode)
{
    return g_stacks[static_cast<int>(mode)];
}

}  // namespace

void selectMatrix(MatrixMode mode)
{
    g_mode = mode;
}

void pushMatrix()
{
    // The new top equals the old one, so the version stays.
    const Matrix top = stack(g_mode).back();
    stack(g_mode).push_back(top);
}

void popMatrix()
{
    if (stack(g_mode).size() == 1)
        return;
    stack(g_mode).pop_back();
    ++g_version;
}

void loadMatrix(const Matrix& matrix)
{
    // The same one again is no change, so quads that wait to be merged go on waiting.
    if (std::exchange(stack(g_mode).back(), matrix) != matrix)
        ++g_version;
}

void multiplyMatrix(const Matrix& matrix)
{
    loadMatrix(multiply(stack(g_mode).back(), matrix));
}

const Matrix& currentMatrix(MatrixMode mode)
{
    return stack(mode).back();
}

const Matrix& modelViewProjection()
{
    static Matrix product = kIdentity;
    static unsigned version = 0;
    if (version != g_version) {
        product = multiply(currentMatrix(MatrixMode::Projection), currentMatrix(MatrixMode::ModelView));
        version = g_version;
    }
    return product;
}

unsigned matrixVersion()
{
    return g_version;
}

void resetMatrices()
{
    for (auto& matrices : g_stacks)
        matrices.assign(1, kIdentity);
    g_mode = MatrixMode::ModelView;
    ++g_version;
}

Matrix multiply(const Matrix& a, const Matrix& b)
{
    Matrix out;
    for (int column = 0; column < 4; ++column)
        for (int row = 0; row < 4; ++row)
            out[column * 4 + row] = a[row] * b[column * 4] + a[4 + row] * b[column * 4 + 1] +
                                    a[8 + row] * b[column * 4 + 2] + a[12 + row] * b[column * 4 + 3];
    return out;
}

Matrix orthographic(float left, float right, float bottom, float top, float near, float far)
{
    Matrix out = kIdentity;
    // Each pair of bounds must differ. With left 0 and right 800 the scale is 0.0025 and the shift
    // -1, so x = 800 lands at 1.
    out[0] = 2 / (right - left);
    out[5] = 2 / (top - bottom);
    out[10] = -2 / (far - near);
    out[12] = -(right + left) / (right - left);
    out[13] = -(top + bottom) / (top - bottom);
    out[14] = -(far + near) / (far - near);
    return out;
}

}  // namespace platform::gl
