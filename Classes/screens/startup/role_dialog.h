// What the pages that make and choose a role share: the scenery, the wait for the server, and the ways on
// into the game and back to the login.
#pragma once

#include <array>

#include "Classes/kit/page.h"
#include "ga/graphics/texture_ref.h"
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
    void Close() override;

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
    std::array<ga::graphics::TextureRef, 2> m_backdrop;
    std::array<ga::graphics::TextureRef, 2> m_decorations;
    ga::graphics::TextureRef m_waitingPicture;
    ga::ui::Effect m_fireflies;
    Turner m_turner{*this};
    bool m_isWaiting = false;
};
