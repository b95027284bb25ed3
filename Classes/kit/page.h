// The base of the screens. It follows the finger for all its pieces, so a screen only says what it has, what
// it draws and what a press does:
//
//     class CShopPage : public Page {
//         void Build() override
//         {
//             Center();
//             Wear(kDress);
//             OnClose(CLOSE);
//             m_list.Place(AREA, FIRST_ROW);
//         }
//         void DrawOver() override
//         {
//             m_list.Draw([&](const ListCell& row) {
//                 const Offer& offer = m_offers[row.index];
//                 DrawGoods(offer.goods, row[ICON]);
//                 Button(row[BUY], kPlainButton, GetStringByID(kBuy), [this, id = offer.id] { buy(id); });
//             });
//         }
//
//         KineticList m_list{*this};
//     };
//
// Only what was drawn in the last frame can be pressed or dragged. Actions run before the page is drawn, at
// most one a frame, and may close or refill it.
//
// Pages live as long as the game, and two hooks say when one has something to put away. OnHidden comes
// however it goes out of sight: a change of the scene hides all pages without closing them, so Close may
// never be called. ForgetRole comes when the role leaves the game. What the page still holds of him goes
// then: what the server told, what he chose or typed, what waits to be shown. Only what Open sets anew can
// stay.
//
// Nearly all pages need the main player, and are shown, act and are drawn only while he is there: their
// actions and hooks use Me(). Only OnHidden and ForgetRole may come after he has gone, and what others call
// on a page that may be closed: these ask GetMainPlayer().
//
// A page that fills the screen is a FullPage: it has a title, buttons to close it and for help, and the
// purse. The pieces beside it:
//
//     what is larger than its window    row_list.h  kinetic_list.h  scroll_text.h  pager.h  scroller.h
//     what is pressed or typed          tab_row.h  count_box.h  hinted_box.h
//     frames, texts, icons, digits      dressing.h  page_art.h  rects.h  clip.h
//     pictures                          page_picture.h
//     goods and equipment               goods_cell.h  landing_goods.h
//     models                            model_stage.h  turning_role.h
//     animations, pulses and clocks     motion.h
//     questions, payments, shortfalls   questions.h
#pragma once

#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "Classes/kit/drawn_buttons.h"
#include "Classes/kit/dressing.h"
#include "Classes/kit/page_art.h"
#include "Classes/kit/page_picture.h"
#include "Classes/kit/taps.h"
#include "ga/ui/dialog.h"

class Page;

// A member of a page that follows its finger, or moves by itself.
class PagePiece {
public:
    explicit PagePiece(Page& page);
    virtual ~PagePiece() = default;
    PagePiece(const PagePiece&) = delete;

protected:
    Page& GetOwner() const { return m_page; }
    // While drawing: a finger can take hold of it until the next frame.
    void MarkAsDrawn() { m_isDrawn = true; }

private:
    friend class Page;

    // True to take hold of the finger: then Drag follows, and Lift unless it is taken away.
    virtual bool Press(const platform::Touch&) { return false; }
    virtual void Drag(const platform::Touch&) {}
    virtual void Lift(const platform::Touch&) {}
    // Whether it follows the finger by now, which then taps nothing.
    virtual bool IsDrag(const platform::Touch& touch) const;
    // Once a frame, before the page's Update.
    virtual void Step(bool /*isHeld*/) {}
    virtual void MoveWithPage(float /*dx*/, float /*dy*/) {}

    Page& m_page;
    bool m_isDrawn = false;
    bool m_isHeld = false;
};

class Page : public ga::ui::Dialog {
public:
    // Of a control, be it hidden; empty when the layout lacks it.
    const RECTF& RectOf(unsigned id) { return Get<ga::ui::Control>(id).GetRect(); }
    // The smallest one around all of these.
    RECTF RectAround(std::initializer_list<unsigned> ids);
    void Show(unsigned id, bool show) { Get<ga::ui::Control>(id).ShowWindow(show); }
    void Show(std::initializer_list<unsigned> ids, bool show);
    void Enable(unsigned id, bool enable) { Get<ga::ui::Control>(id).Enable(enable); }
    void SetText(unsigned id, std::string_view text) { Get<ga::ui::Control>(id).SetWindowText(text); }
    void SetText(unsigned id, std::string_view text, unsigned colour)
    {
        ga::ui::Control& control = Get<ga::ui::Control>(id);
        control.SetTextColor(colour, colour, control.GetShadowColor());
        control.SetWindowText(text);
    }

    // --- In Build

    // Adds a table of frames, icons, texts and pictures to what it draws (dressing.h).
    void Wear(std::span<const Dress> table, Dress::Layer layer = Dress::Layer::Under)
    {
        m_dressing.Add(*this, table, layer);
    }
    // What a control of the layout does, in place of what it did before. An action may give a bool, here and
    // for all places below: false when it was refused, and then it makes no sound. One that is meant tap by
    // tap calls LetNextTapCount (taps.h), or the next tap waits for the server.
    template <class Act>
    void OnClick(unsigned id, int sound, Act&& action)
    {
        setClick(id, withSound(std::forward<Act>(action), sound), false);
    }
    template <class Act>
    void OnClick(unsigned id, Act&& action)
    {
        OnClick(id, kButtonSound, std::forward<Act>(action));
    }
    // The same for its cross. Whoever closes one page after the other means each.
    void OnClose(unsigned id, int sound = kButtonSound)
    {
        OnClose(id, sound, [this] { Close(); });
    }
    template <class Act>
    void OnClose(unsigned id, int sound, Act&& action)
    {
        OnClick(id, sound, std::forward<Act>(action));
        m_clicks.back().isCross = true;
    }
    // The same for its place: whatever its type, and whatever lies over it.
    template <class Act>
    void OnTap(unsigned id, int sound, Act&& action)
    {
        setClick(id, withSound(std::forward<Act>(action), sound), true);
    }
    template <class Act>
    void OnTap(unsigned id, Act&& action)
    {
        OnTap(id, kButtonSound, std::forward<Act>(action));
    }
    // Whether a finger is on such a place.
    bool IsHeld(unsigned id);
    // What a tap outside of the page's rectangle does.
    void OnTapBeside(Action action, Fires when = Fires::OnTap)
    {
        m_onTapBeside = std::move(action);
        m_whenBeside = when;
    }
    // Controls that only mark places: they take no touches.
    void MakeInert(std::initializer_list<unsigned> ids);
    // How far a finger may drift before it no longer taps but drags what it has taken hold of, such as a
    // list. Elsewhere it taps as long as it stays on the place, unless the page keeps the reach there, too.
    void SetTapReach(float units) { m_tapReach = units; }
    void KeepTapReach() { m_keepsTapReach = true; }
    bool IsTap(const platform::Touch& touch) const;
    // Of the finger whose tap acts now: for a place that sounds beyond the reach, but does nothing.
    bool HasDrifted() const { return m_hasDrifted; }

    // --- While drawing

    // A finger can press what is seen of this place. True while it does. Give the same rectangle while it is
    // held, and let the action capture values: an id, not a reference into a list.
    template <class Act>
    bool Touchable(const RECTF& rect, Act&& action, Fires when = Fires::OnTap, int sound = kNoSound)
    {
        if (!m_buttons.Add(rect))
            return false;
        m_buttons.SetAction(withSound(std::forward<Act>(action), sound), when);
        return true;
    }
    // The same, drawn as a button and with the sound of its look.
    template <class Act>
    void Button(const RECTF& rect, const ButtonLook& look, std::string_view caption, Act&& action,
                Fires when = Fires::OnTap)
    {
        const bool isHeld = Touchable(rect, std::forward<Act>(action), when, look.sound);
        DrawButton(rect, look, isHeld ? ButtonState::Held : ButtonState::Normal, caption);
    }
    // The same, but gray and without effect unless he may press it.
    template <class Act>
    void ButtonIf(bool isOn, const RECTF& rect, const ButtonLook& look, std::string_view caption,
                  Act&& action, Fires when = Fires::OnTap)
    {
        if (isOn)
            Button(rect, look, caption, std::forward<Act>(action), when);
        else
            DrawButton(rect, look, ButtonState::Off, caption);
    }
    // The places drawn so far can't be pressed here.
    void Cover(const RECTF& rect) { m_buttons.Add(rect); }

    // What was drawn within an area has changed its meaning, but for what rests in one of these rectangles: a
    // finger that is on it taps nothing.
    void ForgetPlaces(const RECTF& area, std::span<const RECTF> except = {})
    {
        m_buttons.Forget(area, except);
    }
    // The finger that is down does nothing more.
    void LetGo();

    // The role has left the game, or another one is about to be chosen. The player may still be there.
    virtual void ForgetRole() {}

    // From now on it is only there with the main player.
    void NeedPlayer() { m_needsPlayer = true; }

    Pressable ButtonAt(POINTF point) const final;

    using Dialog::Create;
    bool Create(const char* file) final;
    void HandleInput() final;
    void Render() final;
    void ShowWindow(bool show) override;
    void MoveWindow(int dx, int dy) override;
    bool TouchBegan(const platform::Touch& touch) override;
    bool DragBegan(const platform::Touch& touch) override;
    bool TouchMoved(const platform::Touch& touch) override;
    bool TouchEnded(const platform::Touch& touch) override;
    bool TouchCancelled(const platform::Touch& touch) override;

protected:
    // Once, when the layout has been loaded.
    virtual void Build() {}
    // It has come into sight, or gone out of it, whoever did that. It may open other pages, and this one.
    virtual void OnShown() {}
    virtual void OnHidden() {}
    // Once a frame while it is shown, before it is drawn: the place for timers, and for controls that OnClick
    // doesn't serve.
    virtual void Update() {}
    // Backdrop; the ground and DrawGround; the layout's frame with its panels and pictures; the dressing and
    // DrawUnder; the controls; the dressing's upper part and DrawOver.
    virtual void Draw();
    virtual void DrawGround() {}
    virtual void DrawUnder() {}
    virtual void DrawOver() {}
    // What it wears there.
    virtual void DrawLayer(Dress::Layer layer) { m_dressing.Draw(layer); }

private:
    friend class PagePicture;
    friend class PagePiece;

    struct Click {
        ga::ui::Control* control;
        Action action;
        bool isByPlace;
        bool isCross = false;
        bool isHeld = false;
    };

    void setClick(unsigned id, Action action, bool isByPlace);
    void offerPlaces();
    static void play(int sound);
    template <class Act>
    static Action withSound(Act action, int sound)
    {
        if constexpr (std::is_same_v<std::invoke_result_t<Act&>, bool>)
            return [action = std::move(action), sound]() mutable {
                if (action())
                    play(sound);
            };
        else if (sound == kNoSound)
            return action;
        else
            return [action = std::move(action), sound]() mutable {
                play(sound);
                action();
            };
    }
    bool isFingerBusy(const platform::Touch& other) const;
    void follow(const platform::Touch& touch);
    bool canBeThere() const;
    bool follows(const platform::Touch& touch) const { return m_finger && m_finger->id == touch.id; }
    Action takeAction();

    bool m_needsPlayer = false;
    std::vector<PagePicture*> m_pictures;
    Dressing m_dressing;
    DrawnButtons m_buttons;
    std::vector<Click> m_clicks;
    Action m_onTapBeside;
    Fires m_whenBeside = Fires::OnTap;
    std::vector<PagePiece*> m_pieces;

    std::optional<platform::Touch> m_finger;
    bool m_isFingerBusy = false;  // it holds something, so others don't count
    float m_tapReach = 30;
    bool m_keepsTapReach = false;
    bool m_hasDrifted = false;
};
