// An edit box that says what belongs into it while it is empty.
//
//     m_password.Attach(Get<EditBox>(2001), 180006);
//     m_password.GetBox().SetPassword(true);
//     ...
//     m_password.DrawHint();  // in DrawOver
#pragma once

#include <string>
#include <string_view>

#include "ga/types.h"
#include "ga/ui/edit_box.h"
#include "ga/ui/label.h"

class HintedBox {
public:
    void Attach(ga::ui::EditBox& box, int hint);
    ga::ui::EditBox& GetBox() const { return *m_box; }

    std::string GetText() const { return m_box->GetEditTextUTF8(); }
    void SetText(std::string_view text);
    bool IsEmpty() const { return m_box->GetLength() == 0; }
    // Cuts what is longer.
    void Limit(size_t characters);

    void DrawHint();

private:
    ga::ui::EditBox* m_box = nullptr;
    int m_hint = 0;
    ga::ui::Label m_label;
};
