// At the end of a scene: fight again, go home, or look at the map of its chapter.
#pragma once

#include "Classes/kit/page.h"

class CSorceOverChoosePage : public Page {
public:
    using Page::Open;
    void Open() override;
    void Close() override;

private:
    void Build() override;
    void Draw() override;
};
