// Shows the title picture until the game itself stands.
#pragma once

#include <memory>

#include "platform/app.h"

namespace platform::gl {
class Texture;
}

namespace host {

class TitleApp : public platform::App {
public:
    bool launch() override;
    void frame() override;

private:
    std::shared_ptr<platform::gl::Texture> picture_;
};

}  // namespace host
