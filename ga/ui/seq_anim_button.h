// A button that shows a film: the cells of a picture sheet, row by row.
#pragma once

#include <string>

#include "ga/ui/control.h"

namespace ga::ui {

class SeqAnimButton : public Control {
public:
    SeqAnimButton() : Control(CONTROL_SEQANIMBUTTON) {}
    ~SeqAnimButton() override;

    bool Create(const tinyxml2::XMLElement* element) override;
    void UpdateTemplate(tinyxml2::XMLElement* element) const override;
    void Render() override;

    // Both go to the first cell; it plays from the start.
    virtual void Play();
    virtual void Stop();
    // Frees the picture.
    virtual void DestroyTex();

private:
    // What its layout says in the element "Info".
    struct Sheet {
        std::string texture;  // file name below a "texture" folder
        int row = 1;
        int col = 1;
        int changeTimeElapse = 100;  // ms that a cell shows
    };

    Sheet sheet_;
    unsigned texture_ = 0;
    bool playing_ = true;
    unsigned elapsed_ = 0;  // ms since the first cell
};

}  // namespace ga::ui
