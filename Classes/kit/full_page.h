// A page that fills the screen: backdrop, emblem, title, close and help buttons, and the purse.
//
//     void CGuildPage::Build()
//     {
//         Furnish({.emblem = 2000, .title = 1015, .titleText = 41068, .close = 1000});
//         Wear(kDress);
//     }
#pragma once

#include "Classes/kit/page.h"
#include "Classes/kit/purse_bar.h"

// Controls and texts; 0 for what the page lacks.
struct Furniture {
    unsigned emblem = 0;
    unsigned title = 0;
    unsigned titleText = 0;
    unsigned close = 0;
    unsigned help = 0;
    int helpText = 0;  // it lists the texts of the help, "id@id"
    Purse purse = {};
    TextStyle titleStyle = kPageTitle.FromCorner();
    // Where they lie. Backdrop and emblem are the first things there, the other two come after what the page
    // wears.
    Dress::Layer backdropLayer = Dress::Layer::Behind;
    Dress::Layer emblemLayer = Dress::Layer::Under;
    Dress::Layer titleLayer = Dress::Layer::Under;
    Dress::Layer purseLayer = Dress::Layer::Under;
};

class FullPage : public Page {
protected:
    // First thing in Build. It centres the page.
    void Furnish(const Furniture& furniture);
    // What its close button does.
    virtual void Leave() { Close(); }
    void DrawLayer(Dress::Layer layer) override;
    PurseBar m_purse{*this};

private:
    Furniture m_furniture;
};
