/*
 * Turns a tagged text into lines of runs in one pass from front to back, then sets heights and
 * positions. The Builder takes a line break, a tag or a character at a time off the rest of the
 * text and adds runs to the last line, while a stack of styles lets closing tags restore what was
 * in force before. Runs are views into text_, so the text is copied before the Builder starts and
 * is cleared together with the lines. Vertical places come last, because a line's height depends
 * on its tallest icon.
 */
#include "ga/ui/rich_text.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "ga/console/console.h"
#include "ga/language/encoding.h"
#include "ga/language/format_text.h"
#include "ga/ui/image_set.h"
#include "ga/ui/markup.h"
#include "ga/ui/type_font.h"

namespace ga::ui {

namespace {

constexpr float kTabWidth = 28;

// Characters 8 to 13 of "color=#d47c25" and "#color=d47c25".
uint32_t TranslateColorCode(const Tag& tag)
{
    return 0xFF000000 | tag.GetHexDigits(7, 6);
}

// Shipped texts were coloured by how this looks, not by the number that they name. Small letters count as 0.
uint32_t TranslateOldColorCode(Tag tag)
{
    std::u16string digits(tag.attributes.substr(0, 6));
    std::ranges::replace_if(
        digits, [](char16_t c) { return c >= u'a'; }, u'0');
    tag.attributes = digits;
    const uint32_t value = tag.GetHexDigits(0, 6);
    // Red gets the bits of all three channels, green those of green and blue, blue only its own:
    // 00FF00 turns into FFFFFF00, yellow, and 0000FF into white. What the shifts push into the top
    // byte is lost in the full alpha.
    return 0xFF000000 | value | value << 8 | value << 16;
}

}  // namespace

// Walks through a text and appends to the last line.
class RichText::Builder {
public:
    Builder(std::vector<Line>& lines, std::u16string_view text, const Format& format)
        : lines_(lines), rest_(text), format_(format), style_{.colour = format.colour}
    {
        // There has to be a line from the start, as characters and icons go to lines_.back()
        // unasked.
        lines_.emplace_back();
    }

    // Gives the width of the text.
    float Build()
    {
        while (!rest_.empty() && readPiece())
            ;
        return std::trunc(widest_);
    }

private:
    // False at the end of the text.
    bool readPiece()
    {
        if (rest_.front() == u'<')
            return readTag();
        if (rest_.front() == u'\n' || rest_.front() == u'\r') {
            rest_.remove_prefix(rest_.starts_with(u"\r\n") ? 2 : 1);
            breakLine();
            return true;
        }
        readCharacter();
        return true;
    }

    void readCharacter()
    {
        const std::u16string_view character = rest_.substr(0, language::GetUtf16Offset(rest_));
        float width = 0;
        for (const char16_t unit : character)
            width += format_.font->GetWidthFromCharacter(unit) * format_.scale;
        widest_ = std::max(widest_, x_ + width);
        const bool overflows = x_ + width >= static_cast<float>(format_.maxWidth);
        // The character is not taken off rest_ here, so it is read again for the new line.
        // breakLine sets mustStay_, which makes it stay there even if it is wider than maxWidth;
        // otherwise this would go on for ever.
        if (overflows && !mustStay_)
            return breakLine();

        std::vector<Run>& runs = lines_.back().runs;
        // A run is one unbroken stretch of the text. After an icon, or where the "<" of an unknown
        // tag was dropped, the character doesn't follow on the last run's text and needs a run of
        // its own.
        if (runs.empty() || mustStay_ || runs.back().text.end() != character.begin())
            runs.push_back({.style = style_, .x = std::trunc(x_), .text = character.substr(0, 0)});
        Run& run = runs.back();
        run.text = {run.text.data(), run.text.size() + character.size()};
        run.width += width;
        x_ += width;
        rest_.remove_prefix(character.size());
        mustStay_ = false;
        if (overflows)
            breakLine();
    }

    void breakLine()
    {
        lines_.emplace_back();
        x_ = 0;
        mustStay_ = true;
    }

    bool readTag()
    {
        const Tag tag = ReadTag(rest_);
        // The exchange happens only for an unclosed tag, so the message appears once for a text.
        if (rest_[tag.length - 1] != u'>' && !std::exchange(unclosed_, true))
            console::Output("字符串格式错误:Tag没有封口\n");
        if (!tag.IsClosing()) {
            const bool isKnown = apply(tag);
            rest_.remove_prefix(isKnown ? tag.length : 1);
            mustStay_ = mustStay_ || isKnown;
            return true;
        }
        if (outer_.empty()) {
            console::Output("字符串格式错误:Tag没有配对\n");
            return false;
        }
        style_ = outer_.back();
        outer_.pop_back();
        // In "<A><U>x</A>y" the closing tag only takes back the U, and the restored style still
        // has the link; without this, y would belong to it.
        if (tag.name == u"/A")  // whatever was opened in it
            style_.link = 0;
        rest_.remove_prefix(tag.length);
        mustStay_ = true;
        return true;
    }

    // False for an unknown tag, which is shown without its "<".
    bool apply(const Tag& tag)
    {
        if (tag.name == u"BR") {
            breakLine();
            return true;
        }
        if (tag.name == u"TAB") {
            x_ += kTabWidth;
            // With maxWidth 100, a TAB at 80 would end at 108, so the text goes on at the start of
            // the next line instead.
            if (x_ >= static_cast<float>(format_.maxWidth))
                breakLine();
            return true;
        }
        Style inner = style_;
        if (tag.name == u"FONT" || tag.name.starts_with(u'C'))
            inner.colour = tag.attributes.empty() ? style_.colour : readColour(tag);
        else if (tag.name == u"STRONG")
            inner.strong = true;
        else if (tag.name == u"U")
            inner.underline = true;
        else if (tag.name == u"A")
            inner.link = ++links_;
        else if (tag.name == u"Icon")
            addIcon(tag);
        else if (tag.name != u"P")
            return false;
        // Icon and P leave the style as it is but are pushed too, so that their closing tags find
        // an entry to take off.
        outer_.push_back(std::exchange(style_, inner));
        return true;
    }

    uint32_t readColour(const Tag& tag) const
    {
        const bool isFont = tag.name == u"FONT";
        if (format_.plainColours)
            return isFont ? tag.GetHexDigits(0, 8) : 0xFF000000 | tag.GetHexDigits(0, 6);
        return isFont ? TranslateColorCode(tag) : TranslateOldColorCode(tag);
    }

    void addIcon(const Tag& tag)
    {
        Run icon = {.style = style_, .x = std::trunc(x_)};
        // In "0012 #FF0000" the "#" has index 5 and the digits begin at 6. Without a colour the
        // icon is white, whatever the colour of the text around it.
        const bool coloured = tag.attributes.size() > 5 && tag.attributes[5] == u'#';
        icon.style.colour = coloured ? 0xFF000000 | tag.GetHexDigits(6, 6) : 0xFFFFFFFF;
        if (const ImageSet* icons = format_.icons)  // by name: the numbers go beyond the set's table
            icons->GetRect(icons->QueryIndex("Icon", language::formatText("%04d", tag.GetIconNumber())),
                           &icon.icon);
        icon.width = icon.icon.Width();
        x_ += icon.width;
        // Icons aren't checked against maxWidth: one that goes beyond it stays on its line.
        lines_.back().runs.push_back(icon);
    }

    std::vector<Line>& lines_;
    std::u16string_view rest_;
    const Format& format_;
    Style style_;
    std::vector<Style> outer_;  // what the next closing tags return to
    float x_ = 0;
    float widest_ = 0;
    bool mustStay_ = true;  // the next character is the first of its line or behind a tag
    bool unclosed_ = false;
    int links_ = 0;
};

void RichText::ParseTaggedText(std::u16string_view text, const Format& format)
{
    // Without a font the former layout stays, whereas an empty text clears it.
    if (!format.font)
        return;
    Clean();
    if (text.empty())
        return;
    text_ = text;
    width_ = Builder(lines_, text_, format).Build();

    const auto lineHeight = static_cast<float>(format.lineHeight);
    float y = 0;
    for (Line& line : lines_) {
        line.y = y;
        line.height = lineHeight;
        for (const Run& run : line.runs)
            line.height = std::max(line.height, run.icon.Height());
        // A tall icon pushes the characters of its line down, and smaller icons by what they lack.
        const bool isTall = line.height > lineHeight;
        // With a line height of 20 and icons 32 and 24 high, the line is 32 high: characters move
        // down by 12, the smaller icon by 8 and the taller one not at all.
        for (Run& run : line.runs)
            run.y = y + (isTall ? line.height - (run.IsIcon() ? run.icon.Height() : lineHeight) : 0);
        y += line.height;
    }
}

void RichText::Clean()
{
    lines_.clear();
    text_.clear();
    width_ = 0;
}

}  // namespace ga::ui
