/*
 * Replaces the projection and model-view matrices as a pair; UseMatrices copies the current pair
 * before loading its own and loads the copies at its end, so nested uses unwind in order.
 */
#include "ga/graphics/use_matrices.h"

#include "platform/gl/matrix_stack.h"

namespace ga::graphics {

namespace gl = platform::gl;

void LoadMatrices(const kmMat4& projection, const kmMat4& modelView)
{
    gl::selectMatrix(gl::MatrixMode::Projection);
    gl::loadMatrix(std::to_array(projection.m));
    // Comes second, so model-view is the mode left selected.
    gl::selectMatrix(gl::MatrixMode::ModelView);
    gl::loadMatrix(std::to_array(modelView.m));
}

UseMatrices::UseMatrices(const kmMat4& projection, const kmMat4& modelView)
    : projectionBefore_(gl::currentMatrix(gl::MatrixMode::Projection).data()),
      modelViewBefore_(gl::currentMatrix(gl::MatrixMode::ModelView).data())
{
    LoadMatrices(projection, modelView);
}

UseMatrices::~UseMatrices()
{
    LoadMatrices(projectionBefore_, modelViewBefore_);
}

}  // namespace ga::graphics
