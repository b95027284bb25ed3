// Projection and model-view matrices, each on its own stack. A matrix is 16 floats, column after column as GL
// reads them; vectors stand on the right in GL's reading.
#pragma once

#include <array>

namespace platform::gl {

using Matrix = std::array<float, 16>;

enum class MatrixMode { Projection, ModelView };

void selectMatrix(MatrixMode mode);

// These work on the selected stack.
void pushMatrix();
void popMatrix();
void loadMatrix(const Matrix& matrix);
// current = current x matrix: the new matrix applies first.
void multiplyMatrix(const Matrix& matrix);

const Matrix& currentMatrix(MatrixMode mode);
// projection x model-view, computed only after a change.
const Matrix& modelViewProjection();
// Changes whenever one of the matrices does.
unsigned matrixVersion();

// Both stacks hold one identity again.
void resetMatrices();

// out = a x b in GL's reading: b applies first.
Matrix multiply(const Matrix& a, const Matrix& b);
Matrix orthographic(float left, float right, float bottom, float top, float near, float far);

}  // namespace platform::gl
