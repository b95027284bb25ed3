// The base of everything on the screen: a rectangle with a text, images, and an answer to touches.
//
// Design units, y upward: `top` of the rectangle is its lower edge, `bottom` its upper one.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "ga/types.h"
#include "ga/ui/ui_types.h"

namespace tinyxml2 {
class XMLElement;
}

namespace ga::ui {

class ImageSet;
class TypeFont;

class Window {
public:
    Window() = default;
    virtual ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    // Takes over the attributes of a layout element; one that is missing counts as empty or 0.
    virtual bool Create(const tinyxml2::XMLElement* element);
    // Writes to a layout element what Create reads from it.
    virtual void UpdateTemplate(tinyxml2::XMLElement* element) const;
    // Before its owner deletes it. May come more than once.
    virtual void Destroy() {}
    virtual void Render();

    // Place. All moves and sizes are in whole units.
    const RECTF& GetRect() const { return rect_; }
    void GetRect(RECTF* rect) const { *rect = rect_; }
    virtual void SetRect(const RECTF* rect) { rect_ = *rect; }
    // Moves the right and the upper edge.
    virtual void SizeWindow(int dx, int dy);
    virtual void MoveWindow(int dx, int dy);
    // Puts the lower left corner there; the size loses its fraction.
    virtual void MoveTo(int x, int y);

    // Style bits and flags.
    bool HasStyle(uint32_t bits) const { return (style_ & bits) != 0; }
    uint32_t GetStyle() const { return style_; }
    void ModifyStyle(uint32_t add, uint32_t remove) { style_ = (style_ | add) & ~remove; }
    bool IsVisible() const { return HasStyle(HWS_VISIBLE); }
    virtual void ShowWindow(bool show);
    void Enable(bool enable) { enabled_ = enable; }
    bool IsEnable() const { return enabled_; }
    // The active window is the one among its siblings that takes touches and keys.
    bool IsActive() const { return active_; }
    virtual void SetActive(bool active) { active_ = active; }
    // Whether a touch may make it the active one; if not, touches reach what lies behind it.
    bool CanBeActive() const { return canBeActive_; }
    void SetCanBeActive(bool can) { canBeActive_ = can; }
    // Whether the finger is over it.
    bool IsHover() const { return hover_; }
    void SetHover(bool hover) { hover_ = hover; }

    // Text.
    const char* GetWindowText() const { return text_.c_str(); }
    virtual void SetWindowText(std::string_view text);
    // Shows the language text whose number this is, decimal or "0x…".
    void SetTextOrigName(std::string_view id);
    const char* GetTextStringID() const { return textId_.c_str(); }

    float GetTextScale() const { return textScale_; }
    void SetTextScale(float scale) { textScale_ = scale; }
    uint32_t GetFontID() const { return fontId_; }
    void SetHorAlign(unsigned align) { horAlign_ = static_cast<uint8_t>(align); }
    void SetVerAlign(unsigned align) { verAlign_ = static_cast<uint8_t>(align); }
    void SetTextAlign(unsigned hor, unsigned ver) { SetHorAlign(hor), SetVerAlign(ver); }
    unsigned GetHorAlign() const { return horAlign_; }
    unsigned GetVerAlign() const { return verAlign_; }

    // Colours, 0xAARRGGBB. The gray ones are for a window that isn't enabled.
    uint32_t GetTextColor() const { return textColor_; }
    uint32_t GetGrayTextColor() const { return grayTextColor_; }
    uint32_t GetShadowColor() const { return shadowColor_; }
    uint32_t GetGrayShadowColor() const { return grayShadowColor_; }
    virtual void SetTextColor(uint32_t text, uint32_t gray, uint32_t shadow);
    uint32_t GetBgImageColor() const { return bgImageColor_; }
    virtual void SetBgImageColor(uint32_t color) { bgImageColor_ = color; }

    // Images: a group of an image set. Without the set or the group none are drawn.
    int GetImageSetID() const { return imageSetId_; }
    virtual void SetImageSetID(int id);
    const std::string& GetImageRectString() const { return imageGroup_; }
    virtual void SetImageRect(std::string_view group);
    bool HasImageGroup() const { return imageGroupValid_; }
    // A particle file for controls with an effect; may be empty.
    const std::string& GetParticleFile() const { return particleFile_; }

    // Touches. True means that the window took it.
    virtual PointHit PtInWindowRect(POINTF point) const;
    virtual bool TouchBegan(const platform::Touch& touch);
    virtual bool TouchMoved(const platform::Touch& touch);
    virtual bool TouchEnded(const platform::Touch& touch);
    virtual bool TouchCancelled(const platform::Touch& touch);
    // Where the last touch event was, and where its touch began.
    POINTF GetTouchPoint() const { return touchPoint_; }
    POINTF GetTouchStartPoint() const { return touchStart_; }

    // Keys.
    virtual void keyBackClicked() {}
    virtual void keyMenuClicked() {}
    virtual void OnKeyDown(unsigned /*key*/) {}
    virtual void OnKeyUp(unsigned /*key*/) {}
    virtual void OnMouseWheel(int /*delta*/) {}

    // In edit mode touches move and resize windows instead of using them.
    virtual void EditMode(bool edit) { editMode_ = edit; }
    bool IsEditMode() const { return editMode_; }

protected:
    // The images that this kind of window draws, by name within its group. Call it in the constructor; the
    // table must stay.
    void SetPieceNames(std::span<const char* const> names);
    // Their indexes in the image set, in the same order; 0 for what the group lacks.
    std::span<const uint16_t> GetPieces() const { return pieces_; }

    // Null when it isn't loaded.
    TypeFont* GetFont() const;
    // Null without a valid image group.
    ImageSet* GetImages() const;

    // Active, enabled and visible. While it follows a finger, another finger may make another window active.
    bool TakesInput() const { return (active_ || finger_) && enabled_ && IsVisible(); }
    void Follow(std::optional<int> finger) { finger_ = finger; }
    bool Follows(const platform::Touch& touch) const { return finger_ == touch.id; }
    bool FollowsAnother(const platform::Touch& touch) const { return finger_ && finger_ != touch.id; }
    void SetDragging(bool dragging) { dragging_ = dragging; }
    virtual uint32_t GetOutlineColor() const { return 0xFF0000FF; }

private:
    struct LayoutAttribute;
    static const LayoutAttribute kLayoutAttributes[];

    void findImages();

    RECTF rect_;
    uint32_t style_ = 0;
    bool active_ = false;
    bool enabled_ = true;
    bool hover_ = false;
    bool canBeActive_ = true;
    bool editMode_ = false;
    bool dragging_ = false;
    uint8_t resizeEdges_ = 0;
    std::optional<int> finger_;
    bool imageGroupValid_ = false;

    uint8_t horAlign_ = ALIGN_HORI_LEFT;
    uint8_t verAlign_ = ALIGN_VERT_CENTER;
    float textScale_ = 1;
    uint32_t fontId_ = 0;
    uint32_t textColor_ = 0xFFFFFFFF;
    uint32_t grayTextColor_ = 0xFF808080;
    uint32_t shadowColor_ = 0xC0000000;
    uint32_t grayShadowColor_ = 0;
    uint32_t bgImageColor_ = 0xFFFFFFFF;

    int imageSetId_ = 0;
    std::span<const char* const> pieceNames_;
    std::vector<uint16_t> pieces_;
    std::string imageGroup_;
    std::string text_;
    std::string textId_;
    std::string particleFile_;

    POINTF touchPoint_;
    POINTF touchStart_;
};

}  // namespace ga::ui
