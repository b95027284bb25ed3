// What the pages that make and choose a role share: the scenery, the wait for the server, and the ways on
// into the game and back to the login.
#pragma once

#include "Classes/kit/page.h"
#include "ga/ui/effect.h"

class RoleDialog : public Page {
public:
    // Brings the controls back after a request that led nowhere.
    void ReShow() { setWaiting(false); }
    // Takes them away until the server answers.
    void HideAll() { setWaiting(true); }
    bool IsWaiting() const { return m_isWaiting; }

    using Dialog::Open;
    void Open() override;

protected:
    static constexpr unsigned kRoleImages = 100;
    static constexpr unsigned kBackIcon = 12;

    // What differs between the layouts.
    struct Places {
        unsigned decorations;  // the first of two
        unsigned preview;
        unsigned waiting;
        const char* waitingPicture;
    };
    explicit RoleDialog(const Places& places) : m_places(places) {}

    void Build() override;
    void Draw() override;
    virtual void ShowForm(bool show) = 0;
    // All that lies before the scenery.
    virtual void DrawForm() = 0;
    virtual void TurnFigure(float degrees) = 0;

    // While drawing: a finger that lands on the figure can turn it.
    void OfferFigure() { m_turner.Offer(); }
    void AskToLogOut();
    static void RequestRole(int roleId);

private:
    class Turner : public PagePiece {
    public:
        explicit Turner(RoleDialog& page) : PagePiece(page), m_page(page) {}
        void Offer() { MarkAsDrawn(); }

    private:
        bool Press(const platform::Touch& touch) override;
        void Drag(const platform::Touch& touch) override;

        RoleDialog& m_page;
    };

    void setWaiting(bool waiting);
    void BackToLogin();

    const Places m_places;
    PagePicture m_leftBackdrop{*this, "interfacetexture/denglu_4.jpg"};
    PagePicture m_rightBackdrop{*this, "interfacetexture/denglu_3.jpg"};
    PagePicture m_leftDecoration{*this, "interfacetexture/denglu_qian_01.png"};
    PagePicture m_rightDecoration{*this, "interfacetexture/denglu_qian_02.png"};
    PagePicture m_waitingPicture{*this, m_places.waitingPicture};
    ga::ui::Effect m_fireflies;
    Turner m_turner{*this};
    bool m_isWaiting = false;
};
