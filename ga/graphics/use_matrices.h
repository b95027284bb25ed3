// Draws through other matrices for a while.
//
//     const UseMatrices matrices(projection, view);
//     model->Render(...);
#pragma once

#include "ga/math/km.h"

namespace ga::graphics {

// Draws through other matrices from now on.
void LoadMatrices(const kmMat4& projection, const kmMat4& modelView);

// The ones before come back when its life ends.
class UseMatrices {
public:
    UseMatrices(const kmMat4& projection, const kmMat4& modelView);
    ~UseMatrices();
    UseMatrices(const UseMatrices&) = delete;
    UseMatrices& operator=(const UseMatrices&) = delete;

private:
    kmMat4 projectionBefore_;
    kmMat4 modelViewBefore_;
};

}  // namespace ga::graphics
