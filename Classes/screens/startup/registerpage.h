// Makes a new account.
#pragma once

#include <string>

#include "Classes/screens/common/hinted_box.h"
#include "ga/ui/dialog.h"

class CRegisterPage : public ga::ui::Dialog {
public:
    void ClearEditData();
    // What the login server says: 1 for a new account.
    void OnRegAccountResult(int result, const std::string& account, const std::string& password);
};
