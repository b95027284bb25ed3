/*
 * Loads a font from an XML description and a raw file of glyph pictures, measures and breaks texts
 * with it, and turns them into textured quads. A text first becomes 16-bit character codes, which
 * lead through a table to glyphs. A glyph's picture is copied from the file to a texture page when
 * it is first drawn, and keeps its place there until the font is destroyed or loaded anew. Drawing
 * calls just append quads to the page of each glyph, so they belong between BeginRenderText and an
 * EndRenderText, which either draws page by page or moves the quads to a PlacedText. Placed quads
 * refer to places on those pages and lose their meaning with them.
 */
#include "ga/ui/type_font.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <tinyxml2.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <span>

#include "ga/console/console.h"
#include "ga/graphics/graphics.h"
#include "ga/language/encoding.h"
#include "ga/math/saturate.h"
#include "ga/math/util.h"
#include "ga/resource/resource.h"
#include "ga/ui/lifetime.h"
#include "ga/ui/xml_attr.h"
#include "platform/files.h"
#include "platform/gl/texture.h"

namespace ga::ui {

namespace gl = platform::gl;

namespace {

// Sides of pictures and places on a page are kept in 8 bits, which suffices because a picture with
// its gap has to fit into 256 pixels.
constexpr int kPageSide = 256;
// Must stay below kNoPage, since glyphs keep the page number in 8 bits.
constexpr size_t kMaxPages = 32;
constexpr int kGap = 1;  // between pictures on a page, so that none shows at the edge of its neighbour
constexpr size_t kFileWidth = 1024;
// As many as 16 bits can tell apart, so a table of this size can be indexed with any code
// unchecked.
constexpr int kCharacters = 0x10000;
constexpr unsigned kLogErrors = 12;

constexpr std::string_view kLineBreak = "#BR#";
// Counts bytes where a tag is cut off, and characters where hasTag checks for one.
constexpr size_t kTagLength = 7;  // "#RRGGBB"

void drawQuads(const gl::Texture& texture, std::span<const graphics::tagRenderQuad> quads)
{
    graphics::RenderQuadArray(graphics::kStreamGlyph, texture.name(), quads.data(),
                              static_cast<unsigned>(quads.size()));
}

bool isLineBreak(unsigned short code)
{
    return code == '\n' || code == '\r';
}

// Whether a "#" that the text begins with has six characters behind it, of whatever length.
bool hasTag(std::string_view text)
{
    // Bytes of the form 10xxxxxx continue a UTF-8 character and aren't counted. At least seven
    // characters also mean at least seven bytes, so a caller can cut off the tag without running
    // over the end.
    const auto begins = [](char byte) { return (byte & 0xC0) != 0x80; };
    return std::ranges::count_if(text, begins) >= static_cast<std::ptrdiff_t>(kTagLength);
}

// The mask drops alpha, which keeps the output at six digits: 0xFFFF8000 becomes "#FF8000".
std::string toTag(unsigned colour)
{
    // Seven characters and the terminating zero.
    char tag[kTagLength + 1];
    std::snprintf(tag, sizeof tag, "#%06X", colour & 0xFFFFFF);
    return tag;
}

// Visits the pieces between colour tags with their colours. A tag that is cut short ends the text.
template <class Visit>
void forEachRun(std::string_view text, unsigned colour, Visit visit)
{
    // "ab#FF0000cd" visits "ab" with the colour passed in, then "cd" with 0xFFFF0000. Without a
    // further "#" the piece reaches to the end, the rest is empty and the length check below ends
    // the loop.
    for (;;) {
        const size_t tag = std::min(text.find('#'), text.size());
        // Tags that follow each other, or one at the very start, leave no empty piece to visit.
        if (tag > 0)
            visit(text.substr(0, tag), colour);
        text.remove_prefix(tag);
        if (text.size() < kTagLength)
            return;
        // A tag has no alpha, so what follows it is opaque even if the text began translucent.
        colour = 0xFF000000 | ParseHexDigits(text.substr(1, kTagLength - 1));
        text.remove_prefix(kTagLength);
    }
}

}  // namespace

std::string WithoutColourTags(std::string_view text)
{
    std::string shown;
    // The colour doesn't matter here. The end of a text is dropped from a cut-off tag on, just as
    // it is when drawn.
    forEachRun(text, 0, [&](std::string_view run, unsigned) { shown += run; });
    return shown;
}

unsigned ParseHexDigits(std::string_view digits)
{
    unsigned value = 0;
    for (const char c : digits) {
        // Setting this bit turns ASCII capitals into small letters, so one range covers both.
        // Digits are tested on the unchanged character.
        const char lower = c | 0x20;
        const bool isLetter = lower >= 'a' && lower <= 'f';
        const bool isDigit = c >= '0' && c <= '9';
        // Each character takes four bits, valid or not: "1g" gives 0x10. Of more than eight digits
        // the last eight remain.
        value = value << 4 | static_cast<unsigned>(isDigit ? c - '0' : isLetter ? lower - 'a' + 10 : 0);
    }
    return value;
}

// Shifts just the corners. The places on the texture and the runs per page stay valid, so a text
// can be moved without being laid out again.
void PlacedText::Move(float dx, float dy)
{
    for (graphics::tagRenderQuad& quad : quads_) {
        for (graphics::tagRenderVertex& vertex : quad.vertices) {
            vertex.x += dx;
            vertex.y += dy;
        }
    }
}

// The first 1024 characters of a text in UTF-16, as fonts know them; none of a malformed one.
class TypeFont::Codes {
public:
    explicit Codes(std::string_view text)
    {
        // Both numbers go in as limits, the bytes to read and the units there is room for; `count`
        // comes back as the number written.
        int left = static_cast<int>(text.size());
        int count = kMaxLength;
        // On failure count_ stays 0, and whatever was written to the buffer is ignored.
        if (language::utf8_to_ucs2(text.data(), &left, units_, &count))
            count_ = count;
    }
    explicit Codes(std::u16string_view text)
        : count_(static_cast<int>(std::min(text.size(), size_t{kMaxLength})))
    {
        std::copy_n(text.begin(), count_, units_);
    }

    // Also true for a malformed text, so callers that must tell the two apart compare with the
    // text itself.
    bool empty() const { return count_ == 0; }
    const unsigned short* begin() const { return units_; }
    const unsigned short* end() const { return units_ + count_; }

private:
    // The buffer lies within the object, so converting a text for drawing or measuring allocates
    // nothing. The limit holds for each text passed, line breaks included.
    static constexpr int kMaxLength = 1024;
    unsigned short units_[kMaxLength];
    int count_ = 0;
};

// The pictures of all characters, 1024 pixels wide. They take megabytes, of which a game shows few: they stay
// in an unpacked copy on the disk, which also serves when the file itself is missing.
class TypeFont::GlyphFile {
public:
    explicit GlyphFile(const char* name);
    ~GlyphFile() { unmap(); }
    // A copy would unmap the same memory a second time.
    GlyphFile(const GlyphFile&) = delete;
    GlyphFile& operator=(const GlyphFile&) = delete;

    // `row` must be blank: pixels outside of the file stay as they are.
    void copy(size_t x, size_t y, size_t count, uint8_t* row) const
    {
        // Pixels take one byte each, row after row: x 10 in row 2 is byte 2 * 1024 + 10 = 2058.
        // Clamping the start and then the count lets a glyph beyond the end of the file copy less,
        // or nothing.
        const size_t start = std::min(y * kFileWidth + x, pixels_.size());
        std::ranges::copy(pixels_.subspan(start, std::min(count, pixels_.size() - start)), row);
    }

private:
    void map(const char* path);
    void unmap();

    // Views either the mapped copy or inMemory_. An empty inMemory_ is what tells unmap() that
    // there may be a mapping to release.
    std::span<const uint8_t> pixels_;
    resource::FileData inMemory_;  // only when there is no room for the copy
};

TypeFont::GlyphFile::GlyphFile(const char* name)
{
    const std::string path =
        platform::files::downloadFolder() + std::to_string(math::MathHash(name)) + ".raw";
    auto data = resource::OpenFile(name);
    // The copy from an earlier run comes first. It is kept when the packed file is missing, empty
    // or has the same bytes, and is rewritten when they differ.
    map(path.c_str());
    if (data && !data->empty() && !std::ranges::equal(*data, pixels_)) {
        // Releases the old mapping before the file beneath it is written.
        unmap();
        if (platform::files::write(path, *data))
            map(path.c_str());
        else
            pixels_ = inMemory_ = std::move(*data);
    }
    console::Output("read FontFile:%s %s\n", path.c_str(), pixels_.empty() ? "Error" : "Suc");
}

// Leaves pixels_ as it is on failure, so it is to be called while that is empty; a mapping already
// held would be lost on success.
void TypeFont::GlyphFile::map(const char* path)
{
    const int file = ::open(path, O_RDONLY | O_CLOEXEC);
    if (file < 0)
        return;
    // Zeroed so that a failed fstat counts as an empty file. A length of 0 can't be mapped and is
    // sorted out below.
    struct stat status = {};
    ::fstat(file, &status);
    const auto size = static_cast<size_t>(status.st_size);
    const void* bytes = size > 0 ? ::mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0) : MAP_FAILED;
    ::close(file);
    // The mapping outlives the descriptor, which is already closed here.
    if (bytes != MAP_FAILED)
        pixels_ = {static_cast<const uint8_t*>(bytes), size};
}

void TypeFont::GlyphFile::unmap()
{
    // Memory owned by the vector must not reach munmap.
    if (inMemory_.empty() && !pixels_.empty())
        ::munmap(const_cast<uint8_t*>(pixels_.data()), pixels_.size());
    pixels_ = {};
}

// Pictures of characters in use, in rows, and the quads that show them.
struct TypeFont::Page {
    std::shared_ptr<gl::Texture> texture;
    // Queued since Begin, and emptied by either End.
    std::vector<graphics::tagRenderQuad> quads;
};

// Index 0 of glyphOf_ means "no glyph", so glyphs_ starts with an entry that nothing refers to.
// With it and codes 1 to 65535 the highest index is 65535, which still fits into 16 bits.
TypeFont::TypeFont() : glyphOf_(kCharacters), glyphs_(1) {}

// Defined here because destroying the members needs the full types of Page and GlyphFile. The
// members still exist while the callback runs.
TypeFont::~TypeFont()
{
    g_onDestroyed(this);
}

bool TypeFont::CreateFont(const char* path)
{
    // Shared by all fonts and raised before anything can fail, so even a failed load gets a new
    // number. 0 stays with fonts that were never loaded.
    static unsigned fonts = 0;
    Destroy();
    serial_ = ++fonts;
    // Comes before the file is read, so that false can only mean a missing texture.
    if (!addPage())
        return false;
    tinyxml2::XMLDocument document;
    if (!resource::OpenXMLDocument(path, &document) || !document.RootElement()) {
        console::OutputEx(kLogErrors, "font [%s]: can't be read\n", path);
        return true;
    }
    const tinyxml2::XMLElement& root = *document.RootElement();
    // Sizes from the file are limited to one page side, kerning in either direction. Negative
    // kerning moves characters closer together.
    fontSize_ = static_cast<float>(std::clamp(IntAttr(&root, "fontSize"), 0, kPageSide));
    ascender_ = FloatAttr(&root, "ascender");
    kerningWidth_ = static_cast<float>(std::clamp(IntAttr(&root, "kerningW"), -kPageSide, kPageSide));
    kerningHeight_ = static_cast<float>(std::clamp(IntAttr(&root, "kerningH"), -kPageSide, kPageSide));
    // Must exist before the glyphs are drawn, as putOnPage reads from it unchecked.
    glyphFile_ = std::make_unique<GlyphFile>(Attr(&root, "fontdata"));

    int broken = 0;
    for (auto* glyph = root.FirstChildElement(); glyph; glyph = glyph->NextSiblingElement())
        broken += !addGlyph(*glyph);
    if (broken > 0)
        console::OutputEx(kLogErrors, "font [%s]: %d characters left out or without a picture\n", path,
                          broken);
    return true;
}

// False when there is nothing of it to draw though it should have a picture.
bool TypeFont::addGlyph(const tinyxml2::XMLElement& element)
{
    const int code = IntAttr(&element, "ucs2code");
    // 0 is left out with the codes beyond 16 bits.
    if (code <= 0 || code >= kCharacters)
        return false;
    // A code that is listed again reuses its entry, and the later element wins.
    if (!glyphOf_[code]) {
        glyphOf_[code] = static_cast<uint16_t>(glyphs_.size());
        glyphs_.emplace_back();
    }
    // Taken only now, because adding an entry may move the others.
    Glyph& glyph = glyphs_[glyphOf_[code]];
    // Resets what isn't named, so the glyph has no picture and no page yet. If the checks below
    // fail it stays like this: the pen still moves on by its advance, but nothing is drawn.
    glyph = {.left = static_cast<float>(IntAttr(&element, "left")),
             .top = static_cast<float>(IntAttr(&element, "top")),
             .advance = static_cast<uint8_t>(IntAttr(&element, "advancew"))};

    const int x = IntAttr(&element, "x"), y = IntAttr(&element, "y");
    const int width = IntAttr(&element, "w"), height = IntAttr(&element, "h");
    const auto isWithin = [](int value, int limit) { return value >= 0 && value <= limit; };
    // 255 is the largest side that leaves room for the gap, and also the largest that 8 bits hold.
    // The checks have to come before the casts below, which would turn 256 into 0.
    const int longestSide = kPageSide - kGap;
    if (!isWithin(x, UINT16_MAX) || !isWithin(y, UINT16_MAX) || !isWithin(width, longestSide) ||
        !isWithin(height, longestSide))
        return false;
    glyph.width = static_cast<uint8_t>(width);
    glyph.height = static_cast<uint8_t>(height);
    glyph.fileX = static_cast<uint16_t>(x);
    glyph.fileY = static_cast<uint16_t>(y);
    // A picture without width or height, as a space may have, is no error.
    return true;
}

void TypeFont::Destroy()
{
    pages_.clear();
    std::ranges::fill(glyphOf_, 0);
    // Keeps the unused first entry that index 0 relies on, so the font can be loaded again.
    glyphs_.resize(1);
    glyphFile_.reset();
    fontSize_ = kerningWidth_ = kerningHeight_ = 0;
}

float TypeFont::GetWidthFromCharacter(unsigned short code) const
{
    const uint16_t index = indexOf(code);
    // Kerning belongs to every character that has a glyph or gets the space in its place. If the
    // space is lacking too, the width is 0 without kerning.
    return index ? glyphs_[index].advance + kerningWidth_ : 0;
}

float TypeFont::widthOf(const Codes& codes) const
{
    float width = 0;
    for (const unsigned short code : codes)
        width += GetWidthFromCharacter(code);
    // Kerning lies between characters, so the last one's is taken off again: three of advance 10
    // with kerning 2 measure 36 - 2 = 34.
    return codes.empty() ? 0 : width - kerningWidth_;
}

float TypeFont::GetWidthFromString(std::string_view text) const
{
    return widthOf(Codes(text));
}

float TypeFont::GetWidthFromString(std::u16string_view text) const
{
    return widthOf(Codes(text));
}

int TypeFont::GetRichTextWidth(std::string_view text) const
{
    // Tags go first and the rest is measured as one text, so the kerning between differently
    // coloured pieces counts.
    return math::saturate<int>(GetWidthFromString(WithoutColourTags(text)));
}

void TypeFont::SplitText(std::string_view text, float maxWidth, std::vector<std::string>& lines,
                         float scale) const
{
    // Appends nothing at all when the width is less than the font size, which is compared
    // unscaled.
    if (fontSize_ > maxWidth)
        return;
    constexpr float kRounding = 0.01f;  // of the division, which must not cost a text that fits exactly
    // Carried from paragraph to paragraph, so a colour outlasts "#BR#". It is empty until the
    // first tag, so lines before that begin without one.
    std::string colour;
    // Characters are measured at scale 1, so the limit is converted instead: 100 units at scale
    // 0.5 leave room for 200.
    for (const std::string& paragraph : resource::split(text, kLineBreak))
        splitParagraph(paragraph, maxWidth / scale + kRounding, colour, lines);
}

void TypeFont::splitParagraph(std::string_view text, float maxWidth, std::string& colour,
                              std::vector<std::string>& lines) const
{
    if (!text.empty() && Codes(text).empty())
        return;  // malformed
    std::string line = colour;
    float width = 0;
    // The step also runs on `continue`, so each branch has to set `length` to the bytes it has
    // dealt with.
    for (size_t length = 0; !text.empty(); text.remove_prefix(length)) {
        if (text.front() == '#') {
            // A "#" with too little behind it is dropped alone, and the characters after it are
            // kept as text.
            length = hasTag(text) ? kTagLength : 1;
            if (length == 1)
                continue;
            line += text.substr(0, length);
            // Takes no width and never breaks a line. The tag stays in this line as written, while
            // the lines after it begin with its normalised form.
            colour = toTag(ParseHexDigits(text.substr(1, length - 1)));
            continue;
        }
        // At least 1 so that the loop moves on, and no more than what is left.
        length = std::clamp<size_t>(language::GetUtf8Offset(text.data()), 1, text.size());
        float added = 0;
        for (const unsigned short code : Codes(text.substr(0, length)))
            added += GetWidthFromCharacter(code);
        // Breaks between any two characters, without regard to words. With a limit of 25 and
        // characters 10 wide, the third would reach 30 and begins a new line. The check for a
        // width above 0 keeps a character that is wider than the limit on a line of its own,
        // instead of pushing empty lines before it.
        if (width > 0 && width + added > maxWidth) {
            lines.push_back(std::move(line));
            line = colour;
            width = 0;
        }
        line += text.substr(0, length);
        width += added;
    }
    // An empty paragraph adds no line as long as no colour has been set.
    if (!line.empty())
        lines.push_back(std::move(line));
}

// Becomes the last page and the only one that is still filled. Without a texture, the pages and
// the place for the next picture stay as they were.
bool TypeFont::addPage()
{
    Page page;
    page.texture =
        gl::Texture::fromPixels(gl::PixelFormat::A8, kPageSide, kPageSide, {kPageSide, kPageSide}, {});
    if (!page.texture)
        return false;
    pages_.push_back(std::move(page));
    nextX_ = nextY_ = rowHeight_ = 0;
    return true;
}

bool TypeFont::putOnPage(Glyph& glyph)
{
    // Pictures are copied once and never moved or replaced, which is what keeps queued and placed
    // quads valid.
    if (glyph.page != kNoPage)
        return true;
    if (glyph.width == 0 || glyph.height == 0 || pages_.empty())
        return false;
    // Fills rows from left to right, each as high as its tallest picture with the gap. At nextX_
    // 250 a width of 8 would end at 259 with the gap, so the picture begins the next row.
    if (nextX_ + glyph.width + kGap > kPageSide) {
        nextX_ = 0;
        nextY_ += rowHeight_;
        rowHeight_ = 0;
    }
    // A new page starts again at 0, 0. When there is none to be had the glyph keeps kNoPage, isn't
    // drawn, and is tried again at its next use.
    if (nextY_ + glyph.height + kGap > kPageSide && (pages_.size() == kMaxPages || !addPage()))
        return false;

    // Filled with zeros, which GlyphFile::copy relies on where the file ends early.
    std::vector<uint8_t> picture(size_t{1} * glyph.width * glyph.height);
    for (int row = 0; row < glyph.height; ++row)
        glyphFile_->copy(glyph.fileX, glyph.fileY + row, glyph.width, &picture[row * glyph.width]);
    pages_.back().texture->update(nextX_, nextY_, glyph.width, glyph.height, picture);
    glyph.page = static_cast<uint8_t>(pages_.size() - 1);
    glyph.pageX = static_cast<uint8_t>(nextX_);
    glyph.pageY = static_cast<uint8_t>(nextY_);
    nextX_ += glyph.width + kGap;
    rowHeight_ = std::max(rowHeight_, glyph.height + kGap);
    return true;
}

void TypeFont::BeginRenderText()
{
    // Also called by the End that fills a PlacedText, to empty the queues.
    for (Page& page : pages_)
        page.quads.clear();
}

void TypeFont::EndRenderText()
{
    for (Page& page : pages_) {
        // One call for each page, so where quads of different pages overlap, the page decides
        // which is on top and not the order in which they were queued. Within a page that order is
        // kept.
        drawQuads(*page.texture, page.quads);
        page.quads.clear();
    }
}

void TypeFont::EndRenderText(PlacedText& placed)
{
    // Replaces what `placed` held, even if nothing was queued.
    placed.Clear();
    for (size_t i = 0; i < pages_.size(); ++i) {
        const auto& quads = pages_[i].quads;
        if (quads.empty())
            continue;
        placed.quads_.insert(placed.quads_.end(), quads.begin(), quads.end());
        // The runs give the counts in the order the quads were appended: 12 on page 0 and 3 on
        // page 2 make {0, 12} and {2, 3} over 15 quads.
        placed.runs_.push_back({i, quads.size()});
    }
    BeginRenderText();
}

void TypeFont::RenderPlacedText(const PlacedText& placed)
{
    std::span quads = placed.quads_;
    for (const auto& [page, count] : placed.runs_) {
        // After Destroy the pages are gone and their runs are skipped. This guards just the index:
        // after another load the page may exist with other pictures, which is what GetSerial
        // tells.
        if (page < pages_.size())
            drawQuads(*pages_[page].texture, quads.first(count));
        // Moves on even past a skipped run, or the next one would show the wrong quads.
        quads = quads.subspan(count);
    }
}

void TypeFont::drawGlyph(Glyph& glyph, POINTF pen, POINTF scale, const Colours& colours, float cutLeft,
                         float cutRight)
{
    // The cuts are in units at scale 1, like the picture. Testing the width first spares a page
    // the pictures that are cut away entirely.
    const float width = glyph.width - cutLeft - cutRight;
    if (width <= 0 || !putOnPage(glyph))
        return;
    const float u = glyph.pageX + cutLeft, v = glyph.pageY;
    // putOnPage may have added a page and moved the others, so the page is looked up after it. The
    // quad's y is the picture's lower edge: with top 14, height 18 and ascender 4 it lies at pen.y
    // + 0, and the baseline 4 above that.
    graphics::GenerateQuad(pages_[glyph.page].quads.emplace_back(), pen.x + glyph.left * scale.x,
                           pen.y + (glyph.top - glyph.height + ascender_) * scale.y, width * scale.x,
                           glyph.height * scale.y, colours[0], colours[1], colours[2], colours[3],
                           u / kPageSide, (u + width) / kPageSide, v / kPageSide,
                           (v + glyph.height) / kPageSide);
}

void TypeFont::draw(const Codes& codes, POINTF pen, POINTF scale, const Colours& colours)
{
    const float left = pen.x;
    for (const unsigned short code : codes) {
        if (isLineBreak(code)) {
            // y grows upwards, so a new line lies lower. The font size is scaled and the kerning
            // is not: size 20 at scale 0.5 with kerning 4 moves down 14.
            pen = {left, pen.y - fontSize_ * scale.y - kerningHeight_};
            continue;
        }
        if (const uint16_t index = indexOf(code))
            drawGlyph(glyphs_[index], pen, scale, colours);
        // Moves on even if no picture could be drawn, so the rest of the text keeps its place.
        pen.x += GetWidthFromCharacter(code) * scale.x;
    }
}

void TypeFont::drawOutlined(const Codes& codes, POINTF pen, POINTF scale, const Colours& colours,
                            unsigned outline, float width)
{
    // Four shifted copies in one colour are queued first, so that the text itself covers them. An
    // outlined text thus takes up to five times the quads.
    if (outline)
        for (const POINTF offset : {POINTF{-width, 0}, {0, -width}, {width, 0}, {0, width}})
            draw(codes, {pen.x + offset.x, pen.y + offset.y}, scale, {outline, outline, outline, outline});
    draw(codes, pen, scale, colours);
}

void TypeFont::drawWindow(const Codes& codes, POINTF pen, const RECTF& window, unsigned colour, float scale)
{
    // The window is compared with positions at scale 1 from the start of the text; the pen is
    // where the visible part goes on the screen.
    const float left = pen.x;
    float end = 0;  // of what was passed so far, in whole units from the text's start
    for (const unsigned short code : codes) {
        if (isLineBreak(code)) {
            pen = {left, pen.y - fontSize_ * scale - kerningHeight_};
            continue;
        }
        const uint16_t index = indexOf(code);
        if (!index)
            continue;
        const float begin = end, width = GetWidthFromCharacter(code);
        // Begins to the right of the window, as does everything after it on the line.
        if (begin + glyphs_[index].left > window.right)
            return;
        end = std::floor(begin + width);
        // Lies wholly to the left. The pen stays put, so the first visible character appears at x.
        if (end <= window.left)
            continue;
        // With a window from 14 to 30, a character from 10 to 22 loses 4 on the left and the next,
        // from 22 to 34, loses 4 on the right.
        const float cutLeft = std::max(window.left - begin, 0.0f),
                    cutRight = std::max(end - window.right, 0.0f);
        drawGlyph(glyphs_[index], pen, {scale, scale}, {colour, colour, colour, colour}, cutLeft, cutRight);
        pen.x += (width - cutLeft - cutRight) * scale;
    }
}

// This and the overloads below differ in the kind of text and in how colours and scales are given.
// One colour is repeated for the four corners, one scale serves both directions.
void TypeFont::RenderText(float x, float y, std::string_view text, unsigned upperLeft, unsigned upperRight,
                          unsigned lowerLeft, unsigned lowerRight, float scaleX, float scaleY)
{
    draw(Codes(text), {x, y}, {scaleX, scaleY}, {upperLeft, upperRight, lowerLeft, lowerRight});
}

void TypeFont::RenderText(float x, float y, std::string_view text, unsigned upperLeft, unsigned upperRight,
                          unsigned lowerLeft, unsigned lowerRight, float scale)
{
    draw(Codes(text), {x, y}, {scale, scale}, {upperLeft, upperRight, lowerLeft, lowerRight});
}

void TypeFont::RenderText(float x, float y, std::string_view text, unsigned colour, float scaleX,
                          float scaleY)
{
    draw(Codes(text), {x, y}, {scaleX, scaleY}, {colour, colour, colour, colour});
}

void TypeFont::RenderText(float x, float y, std::string_view text, unsigned colour, float scale)
{
    draw(Codes(text), {x, y}, {scale, scale}, {colour, colour, colour, colour});
}

void TypeFont::RenderText(float x, float y, std::u16string_view text, unsigned upperLeft, unsigned upperRight,
                          unsigned lowerLeft, unsigned lowerRight, float scale)
{
    draw(Codes(text), {x, y}, {scale, scale}, {upperLeft, upperRight, lowerLeft, lowerRight});
}

void TypeFont::RenderText(float x, float y, std::u16string_view text, unsigned colour, float scale)
{
    draw(Codes(text), {x, y}, {scale, scale}, {colour, colour, colour, colour});
}

void TypeFont::RenderText(float x, float y, std::string_view text, unsigned colour, unsigned outline,
                          float width, float scale)
{
    drawOutlined(Codes(text), {x, y}, {scale, scale}, {colour, colour, colour, colour}, outline, width);
}

void TypeFont::RenderText(float x, float y, std::string_view text, RECTF window, unsigned colour, float scale)
{
    drawWindow(Codes(text), {x, y}, window, colour, scale);
}

void TypeFont::RenderText(float x, float y, std::u16string_view text, RECTF window, unsigned colour,
                          float scale)
{
    drawWindow(Codes(text), {x, y}, window, colour, scale);
}

void TypeFont::RenderText(RECTF rect, std::string_view text, unsigned upperLeft, unsigned upperRight,
                          unsigned lowerLeft, unsigned lowerRight, unsigned outline, float width, float scale)
{
    const Codes codes(text);
    // Measured at the scale it is drawn with, so that it compares with the rectangle: 60 in a room
    // of 100 begins 20 from the left edge.
    const float room = rect.Width(), needed = widthOf(codes) * scale;
    const bool fits = needed <= room;
    // Without any room the count stays 1, which avoids dividing by 0.
    const float rows = fits || room <= 0 ? 1 : std::floor(needed / room);
    const POINTF pen = {rect.left + (fits ? (room - needed) / 2 : 0),
                        rect.top + (rect.Height() - rows * fontSize_ * scale) / 2};
    drawOutlined(codes, pen, {scale, scale}, {upperLeft, upperRight, lowerLeft, lowerRight}, outline, width);
}

void TypeFont::RenderText(RECTF rect, std::string_view text, unsigned colour, unsigned outline, float width,
                          float scale)
{
    RenderText(rect, text, colour, colour, colour, colour, outline, width, scale);
}

void TypeFont::RenderText(RECTF rect, std::string_view text, unsigned colour, float scale)
{
    RenderText(rect, text, colour, 0, 0, scale);
}

void TypeFont::RenderTextShadowEx(float x, float y, std::string_view text, unsigned colour, unsigned outline,
                                  float width, float scaleX, float scaleY)
{
    // Each piece begins where the measured width of the one before ends, which is why `x` is
    // changed across the visits. Tags change the colour of the text, while the outline keeps its
    // own throughout.
    forEachRun(text, colour, [&](std::string_view run, unsigned runColour) {
        const Codes codes(run);
        drawOutlined(codes, {x, y}, {scaleX, scaleY}, {runColour, runColour, runColour, runColour}, outline,
                     width);
        x += widthOf(codes) * scaleX;
    });
}

void TypeFont::RenderTextShadowEx(float x, float y, std::string_view text, unsigned colour, unsigned outline,
                                  float width, float scale)
{
    RenderTextShadowEx(x, y, text, colour, outline, width, scale, scale);
}

void TypeFont::RenderTextEx(float x, float y, std::string_view text, unsigned colour, float scaleX,
                            float scaleY)
{
    // An outline of 0 queues no copies, so this is the same path without a shadow.
    RenderTextShadowEx(x, y, text, colour, 0, 0, scaleX, scaleY);
}

void TypeFont::RenderTextEx(float x, float y, std::string_view text, unsigned colour, float scale)
{
    RenderTextShadowEx(x, y, text, colour, 0, 0, scale, scale);
}

}  // namespace ga::ui
