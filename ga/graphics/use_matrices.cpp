#include "ga/graphics/use_matrices.h"

namespace ga::graphics {

namespace gl = platform::gl;

namespace {

void load(const gl::Matrix& projection, const gl::Matrix& modelView)
{
    gl::selectMatrix(gl::MatrixMode::Projection);
    gl::loadMatrix(projection);
    gl::selectMatrix(gl::MatrixMode::ModelView);
    gl::loadMatrix(modelView);
}

}  // namespace

UseMatrices::UseMatrices(const kmMat4& projection, const kmMat4& modelView)
    : projectionBefore_(gl::currentMatrix(gl::MatrixMode::Projection)),
      modelViewBefore_(gl::currentMatrix(gl::MatrixMode::ModelView))
{
    load(std::to_array(projection.m), std::to_array(modelView.m));
}

UseMatrices::~UseMatrices()
{
    load(projectionBefore_, modelViewBefore_);
}

}  // namespace ga::graphics
