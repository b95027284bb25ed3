// A frame that blinks on the cell of the bag or of the equipment that has just received something.
#pragma once

#include <map>
#include <string>
#include <vector>

// The page is known by a part of its layout's name, the interval is in ms, and the quality changes nothing. A
// place in the bag is marked wherever the bag shows it.
void ObtainGoodsOnPackEffect(const std::string& page, int bagPosition, int quality, int blinks, int interval);
void ObtainGoodsOnPackEffect(const std::string& page, int slot, int control, int quality, int blinks,
                             int interval);

class CellMarks {
public:
    struct Mark {
        std::string page;
        int position = 0;
        int blinksLeft = 0;
        int interval = 0;
        unsigned stamp = 0;  // it turns an interval after this
        int alpha = 0;
        bool isOn = true;
    };

    void Draw();

    std::vector<Mark> m_inBag;
    std::map<int, Mark> m_worn;  // by control
};
