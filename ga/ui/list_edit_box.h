// Several lines of text that the player types. The text is one: lines only show how it is wrapped.
#pragma once

#include <vector>

#include "ga/ui/edit_control.h"
#include "ga/ui/edit_line.h"

namespace ga::ui {

class ListEditBox : public EditControl {
public:
    ListEditBox() : EditControl(CONTROL_LISTEDITBOX) {}

    int GetLines() const { return static_cast<int>(lines_.size()); }
    // Moves what is selected to the clipboard.
    void CutMark();

    void OnMouseWheel(int delta) override;

protected:
    void LayOutText() override;
    void ShowCaret() override;
    int FindPosition(POINTF point) const override;
    void DrawText(TypeFont& font) override;

private:
    struct Line {
        int start;  // of its first character in the text
        EditLine text;
    };

    int getLineHeight() const;
    int getRoomForLines() const;
    int findCaretLine() const;
    void scrollTo(int line);

    std::vector<Line> lines_ = {{0, {}}};
    int firstLine_ = 0;  // the first one shown
};

}  // namespace ga::ui
