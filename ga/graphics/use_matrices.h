// Draws through other matrices for a while.
//
//     const UseMatrices matrices(projection, view);
//     model->Render(...);
#pragma once

#include "ga/math/km.h"
#include "platform/gl/matrix_stack.h"

namespace ga::graphics {

// The ones before come back when its life ends.
class UseMatrices {
public:
    UseMatrices(const kmMat4& projection, const kmMat4& modelView);
    ~UseMatrices();
    UseMatrices(const UseMatrices&) = delete;
    UseMatrices& operator=(const UseMatrices&) = delete;

private:
    platform::gl::Matrix projectionBefore_;
    platform::gl::Matrix modelViewBefore_;
};

}  // namespace ga::graphics
