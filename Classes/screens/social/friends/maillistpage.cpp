/*
 * Lists the player's mail four to a page and shows the chosen letter with its goods. m_mails holds
 * the heads by id; the text and goods of a letter are asked for when it is selected, and
 * GetMailContent passes them to showText. m_selected decides whose content may be shown and which
 * mail the buttons act on. Deleting and taking send requests, and the list itself changes when the
 * public methods are called with the outcome. After a change in the number of mails the pager must
 * be refilled, because drawing steps through the map from its position.
 */
#include "Classes/screens/social/friends/maillistpage.h"

#include <algorithm>

#include "Classes/kit/questions.h"
#include "Classes/net/records/mail.h"
#include "Classes/openers/notices.h"
#include "Classes/world/game.h"
#include "Classes/world/player/player.h"
#include "Classes/world/send_request.h"
#include "ga/language/format_text.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    LIST_PANEL = 1000,
    TEXT_PANEL = 1001,
    EMBLEM = 1003,
    HELP = 1004,
    TITLE = 1005,
    CLOSE = 1007,
    TEXT = 1010,
    FIRST_LINE = 1011,
    FIRST_SLOT = 2000,
    PAGE = 2003,
    PREVIOUS = 2004,
    NEXT = 2005,
    DELETE = 2006,
    DELETE_ALL = 2007,
    TAKE = 2008,
    TAKE_ALL = 2009,
    FIRST_ROW = 3000,
    LINE = 3005,
    ENVELOPES = 4000,
    TITLES = 4001,
    NEW_SIGNS = 4002,
    DATE = 4004,
    HINT = 4005,
    PURSE = 5000,
};

enum Text {
    kTitle = 10734,
    kNothingChosen = 10757,
    kNothingToTakeFrom,
    kReallyDelete = 10760,
    kReallyDeleteAll,
    kNoneToDelete,
    kDeleted,
    kReallyDeleteGoods,
    kNoMailToDelete,
    kNoMail,
    kSentOn = 10956,
    kNothingToTake = 11315,
    kBagIsFull,
    kHint = 11319,
    kChooseOne,
    kGoodsRemain,
    kHelp = 160011,
};

// Also the size given to m_pager in the header; the two have to agree, or rows would be skipped or
// shown twice.
constexpr int kRows = 4;
// The slots take the ids 2000 to 2002, and 2003 is already the page label, so a fourth needs new
// ids.
constexpr int kSlots = 3;
constexpr int kLetterSound = 8;
constexpr unsigned kTextColour = 0xFFCCC3BA;

constexpr Dress kDress[] = {
    dress::Frame(LIST_PANEL, "StaticNormal3"),
    dress::Frame(TEXT_PANEL, "StaticNormal3"),
    dress::Icon(EMBLEM, 14, 1),
    dress::Icon(LINE, 14, 16),
};

template <class Request>
void ask(Request request, int mail)
{
    // Works for any record with a mailId. The id may also be Cmd::kAllMails, which addresses the
    // whole box.
    request.mailId = mail;
    AskAsPlayer([request](CPlayer& player) { player.SendCmdToMe(RecordWriter(request).bytes()); });
}

// Amounts need no place in the bag.
bool isAmount(std::string_view key)
{
    return key == "exp" || key == "gold" || key == "money";
}

}  // namespace

void CMailListPage::Build()
{
    Furnish({.title = TITLE,
             .titleText = kTitle,
             .close = CLOSE,
             .help = HELP,
             .helpText = kHelp,
             .purse = PurseFields(PURSE),
             .titleStyle = kPageTitle,
             .titleLayer = Dress::Layer::Over});
    Wear(kDress);
    m_text.PlaceLines(TEXT, FIRST_LINE, {.colour = kTextColour, .level = Level::Lower});
    OnClick(DELETE, [this] { askToDelete(); });
    OnClick(DELETE_ALL, [this] { askToDeleteAll(); });
    OnClick(TAKE, [this] { takeGoods(); });
    OnClick(TAKE_ALL, [this] { takeAllGoods(); });
    // Comes after PlaceLines because it writes the opening hint into those lines; it also hides
    // the buttons for taking.
    ResetSelected();
}

void CMailListPage::Open()
{
    PlayUiSoundEffect(kOpenSound);
    ResetSelected();
    SetText(HINT, GetStringByID(kHint));
    AskAsPlayer([](CPlayer& player) { player.SendCmdToMe(RecordWriter(Cmd::tagQuestMail{}).bytes()); });
    BeginPopup();
}

void CMailListPage::Close()
{
    Page::Close();
    // The next opening starts with the newest mails again.
    m_pager.TurnTo(0);
}

bool CMailListPage::GetNewMailShow() const
{
    // Goods count as news in state 1 alone, while the rest of the page takes every state but 0 for
    // goods.
    return std::ranges::any_of(
        m_mails, [](const auto& mail) { return mail.second.readState == 0 || mail.second.goodsState == 1; });
}

void CMailListPage::RelatedOperate()
{
    // SetMainInfo just writes into the map, so the pager learns the new number of mails at this
    // point, once for the whole batch.
    m_pager.Refill(m_mails.size());
    m_pager.TurnTo(0);
}

// One that comes late, when another mail is being read, only tells what has become of its own.
void CMailListPage::GetMailContent(int id, int goodsState, int readState, const std::string& text,
                                   std::vector<Goods> goods)
{
    const auto mail = m_mails.find(id);
    if (mail != m_mails.end()) {
        mail->second.goodsState = goodsState;
        mail->second.readState = readState;
    }
    // If mail 12 is selected and the answer for 9 arrives, the states of 9 are updated and the
    // text of 12 stays. With nothing selected, content for any id is shown.
    if (m_selected != kNone && m_selected != id)
        return;
    showText(text, mail == m_mails.end() ? "" : formatText(kSentOn, mail->second.openDate), std::move(goods));
}

void CMailListPage::DeleteMail(int id)
{
    if (id == Cmd::kAllMails)
        m_mails.clear();
    else
        m_mails.erase(id);
    // DrawOver advances an iterator by the pager's first position; with a stale count that could
    // lead past the end of the map.
    m_pager.Refill(m_mails.size());
}

void CMailListPage::DeletMailInfo()
{
    DeleteMail(Cmd::kAllMails);
    ResetSelected();
}

void CMailListPage::ResetSelected()
{
    m_selected = kNone;
    showText(GetStringByID(kChooseOne), "", {});
}

void CMailListPage::showText(const std::string& text, const std::string& date, std::vector<Goods> goods)
{
    m_text.SetText(text);
    SetText(DATE, date);
    // Drawing gives good number i the control FIRST_SLOT + i, so more than three would run into
    // the ids of other controls.
    goods.resize(std::min<size_t>(goods.size(), kSlots));
    m_goods = std::move(goods);
    Show({TAKE, TAKE_ALL}, !m_goods.empty());
}

void CMailListPage::turn(int by)
{
    // The selection is dropped only when the page really changed; an arrow at the end of the list
    // leaves the letter open.
    if (m_pager.Turn(by))
        ResetSelected();
}

void CMailListPage::select(int id)
{
    // A second tap on the open letter doesn't ask the server again.
    if (id == m_selected)
        return;
    PlayUiSoundEffect(kButtonSound);
    // Emptied before the id changes: the old goods and the buttons for taking vanish, so they
    // can't be used for the new mail while its content is on the way.
    showText("", "", {});
    m_selected = id;
    ask(Cmd::tagReadMail{}, id);
}

// What its buttons do

void CMailListPage::askToDelete()
{
    if (m_mails.empty())
        return TNotify(kNoMailToDelete);
    // Finds nothing both when no mail is chosen and when the chosen one has left the list
    // meanwhile.
    const auto mail = m_mails.find(m_selected);
    if (mail == m_mails.end())
        return TNotify(kNothingChosen);
    // The id is copied when the question is put, so the answer concerns that mail even if another
    // has been selected since.
    Ask(mail->second.goodsState ? kReallyDeleteGoods : kReallyDelete, [this, id = m_selected] {
        ask(Cmd::tagDelMail{}, id);
        TNotify(kDeleted);
        ResetSelected();
    });
}

void CMailListPage::askToDeleteAll()
{
    if (m_mails.empty())
        return TNotify(kNoneToDelete);
    Ask(kReallyDeleteAll, [this] { DeleteALLMail(); });
}

void CMailListPage::DeleteALLMail()
{
    bool goodsRemain = false;
    for (const auto& [id, mail] : m_mails) {
        // One request for each mail without goods instead of one for the whole box, which would
        // take the goods along. With states 0, 1, 0 two requests go out and the notice says that
        // goods remain.
        if (mail.goodsState == 0)
            ask(Cmd::tagDelMail{}, id);
        else
            goodsRemain = true;
    }
    if (goodsRemain)
        TNoastL(kGoodsRemain);
    else
        TNotify(kDeleted);
    ResetSelected();
}

void CMailListPage::takeGoods()
{
    if (m_mails.empty())
        return TNotify(kNoMail);
    if (m_selected == kNone)
        return TNotify(kNothingToTakeFrom);
    // Gold, money and one sword need a single free place in the bag, since amounts aren't counted.
    const auto things =
        std::ranges::count_if(m_goods, [](const Goods& goods) { return !isAmount(goods.key); });
    if (Me().GetBagsEmptyPosNum() < things)
        return TNoastL(kBagIsFull);
    ask(Cmd::tagTakeMailGoods{}, m_selected);
}

void CMailListPage::takeAllGoods()
{
    if (m_mails.empty())
        return TNoastL(kNothingToTake);
    const bool hasGoods =
        std::ranges::any_of(m_mails, [](const auto& mail) { return mail.second.goodsState != 0; });
    // The request covers the whole box, yet a letter must be open; without one, or without goods
    // anywhere, nothing happens.
    if (m_selected != kNone && hasGoods)
        ask(Cmd::tagTakeMailGoods{}, Cmd::kAllMails);
}

// Drawing

void CMailListPage::Update()
{
    SetText(PAGE, m_pager.GetLabel());
    // Whatever the server says: he is reading it.
    if (const auto mail = m_mails.find(m_selected); mail != m_mails.end())
        mail->second.readState = 1;
}

void CMailListPage::DrawUnder()
{
    if (m_selected != kNone)
        DrawPanel(RectOf(DATE), "StaticNormal5");
}

void CMailListPage::DrawOver()
{
    drawArrow(PREVIOUS, 51, -1);
    drawArrow(NEXT, 52, 1);

    for (size_t i = 0; i < m_goods.size(); ++i) {
        const RECTF& slot = RectOf(FIRST_SLOT + static_cast<unsigned>(i));
        DrawIcon(slot, 0, 21);
        DrawGoodsWithTip(*this, m_goods[i], slot,
                         {.frame = Framed::Always, .countMargin = {0, 5}, .tipSound = kButtonSound});
    }

    auto mail = std::next(m_mails.begin(), m_pager.GetFirst());
    // Places after the last mail get an empty panel, so the page has four rows whatever the count.
    for (unsigned row = FIRST_ROW; row < FIRST_ROW + kRows; ++row) {
        if (mail == m_mails.end())
            DrawPanel(RectOf(row), "StaticNormal6", 16);
        else
            drawRow(RectOf(row), (mail++)->second);
    }
    m_text.Draw();
}

void CMailListPage::drawArrow(unsigned arrow, unsigned icon, int by)
{
    Button(RectOf(arrow), {.icon = icon}, "", [this, by] { turn(by); });
}

void CMailListPage::drawRow(const RECTF& row, const MAILINFO& mail)
{
    // Takes the id by value, since the mail itself may be gone from the map when the touch fires.
    Touchable(
        row, [this, id = mail.id] { select(id); }, Fires::OnPress, kLetterSound);
    DrawPanel(row, mail.id == m_selected ? "StaticNormal7" : "StaticNormal6", 16);

    DrawIcon(POINTF{RectOf(ENVELOPES).left, row.top + 5}, 12, mail.goodsState ? 6 : 5, {});
    if (mail.readState == 0) {
        // The layout gives the sign's column, the row its height. The rectangle below has no size
        // and just marks that point for the icon.
        const POINTF middle = {Centre(RectOf(NEW_SIGNS)).x, Centre(row).y};
        const RECTF sign = IconIn({middle.x, middle.x, middle.y, middle.y}, 15, 9);
        m_new.Draw(sign.left, sign.top);
    }
    const Clip clip(row);  // titles may be long
    const float left = RectOf(TITLES).left, middle = Centre(row).y;
    // With the middle at 100 and a text height of 20 the title is drawn at 110 and the date at 72.
    DrawText(mail.title, left, middle + TextHeight() - 10, {.colour = kBlueText});
    DrawText(mail.listDate, left, middle - TextHeight() - 8, {.colour = kTextColour});
}
