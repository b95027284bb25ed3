/*
 * Draws lots for sprites at the server, singly or by ten, and plays the results one after another.
 * An accepted click leads to a request, and the answers come in through PushCollectRes, which
 * queues them in m_results. The front of that queue is the result on show: Update takes it through
 * summoning and appearance, and drops it once its time is over and another waits. The buttons
 * follow the state of the queue, and the last result stays until the page closes or the next one
 * takes over. Before the first result, adverts or a figure with a question mark fill its place.
 */
#include "Classes/screens/sprites/spritecollectpage.h"

#include <algorithm>

#include "Classes/data/data_tables.h"
#include "Classes/data/table_queries.h"
#include "Classes/kit/model_stage.h"
#include "Classes/kit/questions.h"
#include "Classes/kit/scroll_text.h"
#include "Classes/kit/taps.h"
#include "Classes/kit/wanted.h"
#include "Classes/openers/interface.h"
#include "Classes/screens/sprites/sprite_portrait.h"
#include "Classes/screens/sprites/spritecollecttenresultpage.h"
#include "Classes/screens/sprites/spritehandbookpage.h"
#include "Classes/screens/sprites/spritemainpage.h"
#include "Classes/world/game.h"
#include "Classes/world/model_drawing.h"
#include "Classes/world/player/my_goods.h"
#include "Classes/world/player/player.h"
#include "Classes/world/rules/tasks/activities.h"
#include "Classes/world/server_clock.h"
#include "ga/graphics/quad.h"
#include "ga/language/format_text.h"
#include "ga/time/time.h"

using ga::language::formatText;
using ga::language::GetStringByID;

namespace {

enum Id {
    EMBLEM = 1000,
    RECORD = 2000,
    RECORD_FRAME = 2001,
    RECORD_LINE = 2100,
    RECORD_TITLE = 2101,
    RESULT_TITLE = 2102,
    RING = 3000,
    FIGURE = 3100,
    SUMMONING = 3101,
    QUESTION_MARK = 3200,
    TEN_HINT = 3300,
    LUCK = 3301,
    TITLE = 3400,
    STARS = 3401,
    STAR_FRAME = 3402,
    STAR_FILL = 3403,
    HELP = 3500,
    LEVEL = 3501,
    LEVEL_FRAME = 3502,
    LEVEL_FILL = 3503,
    ADVERTS = 3600,
    ADVERT_DOTS = 3601,
    TEN = 5000,
    TEN_COIN = 5100,
    ONE = 6000,
    COUNTDOWN = 6001,
    ONE_COIN = 6100,
    OWNED_TITLE = 7000,
    OWNED = 7100,
    OWNED_NAME = 7101,
    OWNED_VALUE = 7102,
    HANDBOOK = 8000,
    CLOSE = 10000,
};
constexpr std::initializer_list<unsigned> kPlusButtons = {4102, 4202, 4302};

// kFirstStyle, kFirstColour and kFirstQuality begin runs of consecutive ids to which a number is
// added, so the texts of each run have to stay together.
enum Text {
    kTitle = 31209,
    kTenPrice = 31210,
    kOnePrice = 31211,
    kTenHint = 31212,
    kNoColour = 31215,
    kFirstStyle = 31255,
    kNew = 31259,
    kFirstColour = 31278,
    kFree = 31299,
    kNewOfTen = 31303,
    kNextFree = 31316,
    kLevel = 31321,
    kFirstQuality = 31355,
    kChangedOfTen = 31364,
    kEssenceToo = 31365,
    kChanged = 31366,
    kRecordTitle = 32054,
    kSkip = 32067,
    kOwnedTitle = 32068,
    kStyleIs = 32078,
    kSureIn = 32100,
    kDraws = 32101,
    kSurely = 33200,
    kLuckIsFull = 33201,
    kAnyDraw = 33202,
    kMoreDraws = 124003,
    kMayBring = 124004,
    kHelp = 160041,
};

constexpr int kAppears = 63, kRecorded = 16;  // sounds
constexpr unsigned kSummoningModel = 2695;
// The sprite appears after kLead, while the summoning still runs, and kShowTime counts from then.
// So a result takes 700 + 1300 = 2000 ms before the next may follow, just as long as the
// summoning.
constexpr unsigned kSummoningTime = 2000, kLead = 700, kShowTime = 1300, kClickPause = 2000;  // ms
constexpr size_t kLongestRecord = 100;
constexpr RECTF kQuestionMark = {0, 32, 0, 64};  // in its file

constexpr Dress kDress[] = {
    dress::Icon(ADVERTS, 15, 1),
    dress::Frame(RECORD_FRAME, "StaticNormal3").Over(),
    dress::Frame(RECORD_TITLE, "StaticNormal6").Over(),
    dress::Text(RECORD_TITLE, kRecordTitle, {.colour = 0xFFC0EFFF}).Over(),
    dress::Text(TEN_HINT, kTenHint, {.colour = 0xFFCCC3BA, .scale = 0.8f}).Over(),
};

// As names of sprites are written: their colour, a tag, and the word for their quality.
struct Grade {
    std::string colour;
    std::string quality;
};

// Both parts begin with the default word under the tag of the first colour, and each is replaced
// only if its own number is 1 to 5. Character 3 with colour 2 gives text 31279 alone as the
// colour, and the same tag followed by text 31357 as the quality.
Grade gradeOf(int character, int colour)
{
    Grade grade = {GetStringByID(kFirstColour) + std::string(GetStringByID(kNoColour)),
                   GetStringByID(kFirstColour) + std::string(GetStringByID(kFirstQuality))};
    // Colour 0 or less takes the text just before kFirstColour as its tag, and anything above 5
    // takes the fifth.
    const std::string tag = GetStringByID(kFirstColour - 1 + std::clamp(colour, 0, 5));
    if (character >= 1 && character <= 5)
        grade.quality = tag + GetStringByID(kFirstQuality - 1 + character);
    if (colour >= 1 && colour <= 5)
        grade.colour = tag;
    return grade;
}

// Empty without the table. SetCollectRecord then leaves out the style too.
std::string nameOf(int type)
{
    const zConfigTable* kinds = GetSpriteBaseData();
    return kinds ? GetStringByID(kinds->cellToInt32(type, "NAME")) : "";
}

// A number above 0 is the place of the draw among ten and chooses the texts that mention it. A new
// sprite needs only its own grade; otherwise three are told in turn: the one drawn, the one he had
// and the one he has now. The arguments have to keep the order that the texts expect.
std::string describe(int number, const Cmd::tagSpriteLotto::Draw& draw)
{
    using Lotto = Cmd::tagSpriteLotto;
    const std::string name = nameOf(draw.type);
    const Grade drawn = gradeOf(draw.character, draw.colour);
    if (draw.kind == Lotto::kNew)
        return number > 0 ? formatText(kNewOfTen, number, drawn.colour, drawn.quality, name, draw.amount)
                          : formatText(kNew, drawn.colour, drawn.quality, name, draw.amount);
    const Grade former = gradeOf(draw.formerCharacter, draw.formerColour);
    const Grade now = gradeOf(draw.shownCharacter, draw.shownColour);
    std::string text = number > 0
                           ? formatText(kChangedOfTen, number, drawn.colour, drawn.quality, name,
                                        former.colour, former.quality, name, now.colour, now.quality, name)
                           : formatText(kChanged, drawn.colour, drawn.quality, name, former.colour,
                                        former.quality, name, now.colour, now.quality, name);
    // For one kind of result the star experience is paid out as essence as well: an amount of 20
    // and 30 of experience make 50 there, and 20 otherwise. The sum is made in 64 bits so that it
    // can't overflow.
    const int64_t essence = int64_t{draw.amount} + (draw.kind == Lotto::kStarExpAsEssence ? draw.starExp : 0);
    if (essence > 0)
        text += formatText(kEssenceToo, essence);
    return text;
}

// He has got something for the one that he has already.
bool bringsExperience(const Cmd::tagSpriteLotto::Draw& draw)
{
    // A result marked as better whose colour and quality both don't exceed the former ones shows
    // no experience. From quality 3 and colour 3 to the same again nothing is shown; if the
    // quality becomes 4, it is.
    const bool isNoBetter = draw.kind == Cmd::tagSpriteLotto::kBetter &&
                            draw.formerCharacter >= draw.shownCharacter &&
                            draw.formerColour >= draw.shownColour;
    return (draw.starExp > 0 || draw.levelExp > 0) && !isNoBetter;
}

// While this holds, a single draw costs nothing and goes through a script instead of the usual
// request.
bool isWon()
{
    return GetMyVarInt("jf_spritecollect") == 1;
}

int priceOfOne()
{
    return isWon() ? 0 : GetMyVarInt("SPRITE_LOTTO_ONE_PRICE");
}

int priceOfTen()
{
    return GetMyVarInt("SPRITE_LOTTO_TEN_PRICE");
}

}  // namespace

// Goes by the price of the single draw alone; one that is free because of isWon doesn't count
// here.
bool GetCanCollectSpriteFree()
{
    return GetMainPlayer() && GetMyVarInt("SPRITE_LOTTO_ONE_PRICE") < 1;
}

void CSpriteCollectPage::Build()
{
    const auto cell = [](Coin coin, unsigned frame, unsigned icon) {
        // The last id is the plus button of the cell: 4100 leads to 4102, the first of
        // kPlusButtons. The two lists have to be changed together.
        return PurseCell{coin, frame, icon, icon + 1, icon + 2};
    };
    Furnish({.help = HELP,
             .helpText = kHelp,
             .purse = {.cells = {{cell(Coin::Gold, 4000, 4100), cell(Coin::Money, 4001, 4200),
                                  cell(Coin::Essence, 4002, 4300)}},
                       .frameColour = WithAlpha(kWhite, 0x7F)},
             .purseLayer = Dress::Layer::Over});
    Wear(kDress);
    // In the order of kPlusButtons, since the loop pairs the two by index.
    constexpr const char* kGoods[] = {"gold", "money", "shengmingjinghua"};
    for (size_t i = 0; i < kPlusButtons.size(); ++i)
        OnClick(kPlusButtons.begin()[i], kNoSound, [goods = kGoods[i]] { ShowSource(goods); });
    OnClose(CLOSE);
    OnClick(HANDBOOK, kNoSound, [] { OpenPage<CSpriteHandBookPage>(); });
    // The same button draws ten or, while two or more results are queued, skips through them.
    // drawPrices changes its caption by the same rule.
    OnClick(TEN, kNoSound, [this] { m_results.size() < 2 ? OnClickTenCollect() : SkipAnim(); });
    OnClick(ONE, kNoSound, [this] { OnClickOneCollect(); });
    const RECTF &record = RectOf(RECORD), &line = RectOf(RECORD_LINE);
    m_record.Place(record, {line.left, line.right, record.bottom - line.Height(), record.bottom});
    m_adverts.Place(ADVERTS, ADVERTS, {.axis = Axis::Right});
}

void CSpriteCollectPage::Open(E_SPRITE_PAGETYPE opener)
{
    CPlayer* player = GetMainPlayer();
    if (!player)
        return;
    m_opener = opener;
    // Zero means no click yet, so neither the pause between clicks nor the hidden buttons of an
    // earlier visit carry over.
    m_clickedAt = 0;
    m_title.clear();
    m_owned.clear();
    m_preview = CSpirit::CreateSpirit(1);
    m_results.clear();
    m_record.Clear();
    m_record.Reset();
    m_maxLuck = player->ExcuteScriptFunction("check_spritecollect_maxluckytime");
    loadAdverts();
    // The queue has to be empty by now, since the buttons are shown according to it.
    showButtons();
    BeginPopup();
}

void CSpriteCollectPage::Close()
{
    Page::Close();
    m_adverts.Clear();
    m_results.clear();
    m_preview.reset();
    // Only a visit from the main page leads back there. PushCollectRes opens this page with
    // SPRITE_PAGE_NONE, so closing it then leads nowhere.
    if (m_opener == SPRITE_PAGE_MAIN)
        OpenPage<CSpriteMainPage>();
}

void CSpriteCollectPage::loadAdverts()
{
    m_adverts.Clear();
    std::map<int, int> types;
    CSpriteData::GetInstance()->GetTypeListByStytle(0, types);
    const zConfigTable* kinds = GetSpriteBaseData();
    for (const auto& [type, same] : types) {
        const char* picture = cellText(kinds, type, "GGPICPATH");
        const int activity = *picture ? kinds->cellToInt32(type, "GGACTIVITYID") : 0;
        // An advert needs both a picture and a running activity; a type without an activity id is
        // left out.
        if (activity > 0 && IsActivityEnabled(activity))
            m_adverts.Add(PagePicture(*this, picture));
    }
    m_adverts.Reset();
}

// Drawing lots

bool CSpriteCollectPage::acceptsClick(int price)
{
    const unsigned now = ga::time::GetCurTime();
    // After a click at 5000 one at 6500 is refused and one at 7000 passes. If the clock stands at
    // or before the last click, the click passes, as the unsigned difference would mean nothing.
    if (m_clickedAt != 0 && now > m_clickedAt && now - m_clickedAt < kClickPause)
        return false;
    if (price > 0 && !HasPausedToPay(price))
        return false;
    // Set only after both checks, so a click that was refused doesn't start a new pause.
    m_clickedAt = now;
    PlayUiSoundEffect(kButtonSound);
    return true;
}

void CSpriteCollectPage::OnClickOneCollect()
{
    CPlayer* player = GetMainPlayer();
    if (!player || !Get<ga::ui::Control>(ONE).IsVisible() || !acceptsClick(priceOfOne()))
        return;
    // Remembered only for an accepted click; OnTouchCollect compares it with the current player.
    m_drewOnce = static_cast<int>(player->GetID());
    // Lets the answer open the page again if it has been closed meanwhile; PushCollectRes asks for
    // this.
    Want(*this);
    if (isWon())
        player->ExcuteScriptFunction("s_spritecollect");
    else
        request(Cmd::tagSpriteLotto::kOnce, priceOfOne());
}

void CSpriteCollectPage::OnClickTenCollect()
{
    const CPlayer* player = GetMainPlayer();
    if (!player || !Get<ga::ui::Control>(TEN).IsVisible() || !acceptsClick(priceOfTen()))
        return;
    m_drewTen = static_cast<int>(player->GetID());
    Want(*this);
    request(Cmd::tagSpriteLotto::kTenTimes, priceOfTen());
}

void CSpriteCollectPage::request(uint32_t kind, int price)
{
    if (!MayPay(Me().GetGold(), price, [] { ShowSource("gold"); }))
        return;
    // Hidden so that no second wish follows while the answer is on its way. Update leaves them
    // alone until kClickPause is over and then goes by the queue, so they come back even if no
    // answer arrives.
    Show({TEN, ONE, HANDBOOK}, false);
    Cmd::tagSpriteLotto wish{};
    wish.kind = kind;
    SendMsgToServer(wish);
}

// Draws unless the current player was the last one to draw in the same way, by a click or from
// here. One who has drawn singly gets no further single draw through this, but can still get ten.
void CSpriteCollectPage::OnTouchCollect(bool once)
{
    const CPlayer* player = GetMainPlayer();
    if (!player || (once ? m_drewOnce : m_drewTen) == static_cast<int>(player->GetID()))
        return;
    if (once)
        OnClickOneCollect();
    else
        OnClickTenCollect();
}

// showButtons hides CLOSE while a result is still playing, so the button serves as the sign that
// the show is over.
bool CSpriteCollectPage::GetSpriteEffectPlayerOver()
{
    return Get<ga::ui::Control>(CLOSE).IsVisible();
}

// What was drawn

void CSpriteCollectPage::PushCollectRes(int number, const Drawn& draw)
{
    if (!IsVisible() && !IsStillWanted(*this))
        return;
    // Open empties the queue, so it has to come before the result is added.
    if (!IsVisible())
        Open(SPRITE_PAGE_NONE);
    // Relies on the kinds being numbered without gaps from kNew to kStarExpAsEssence.
    if (draw.kind < Cmd::tagSpriteLotto::kNew || draw.kind > Cmd::tagSpriteLotto::kStarExpAsEssence)
        return;
    Result& result = m_results.emplace_back(Result{.number = number, .draw = draw});
    // The figure, title and record read the shown grade, so a new sprite gets the drawn one there.
    if (draw.kind == Cmd::tagSpriteLotto::kNew) {
        result.draw.shownColour = draw.colour;
        result.draw.shownCharacter = draw.character;
    }
    // Only the first starts at once. Later ones wait until present brings them to the front.
    if (m_results.size() == 1)
        start(result);
}

void CSpriteCollectPage::start(Result& result)
{
    result.isStarted = true;
    result.effectTime = result.shownFor = 0;
    // The summoning model is shared by all results, so it is reset to begin anew for each.
    m_summoning = {};
    result.sprite = std::make_unique<CSpirit>();
    result.sprite->m_colour = result.draw.shownColour;
    result.sprite->m_character = result.draw.shownCharacter;
    result.sprite->m_star = result.draw.shownStar;
    result.sprite->Create(result.draw.type);
    // The record and title are written as the summoning begins, before the sprite can be seen.
    SetCollectRecord(result);
}

void CSpriteCollectPage::SetCollectRecord(Result& result)
{
    // Both start and SkipAnim come here, and the flag keeps a result from being recorded twice.
    if (std::exchange(result.isRecorded, true))
        return;
    const Drawn& draw = result.draw;
    ReadSpriteAttribute(draw.type);
    PlayUiSoundEffect(kRecorded);

    const Grade shown = gradeOf(draw.shownCharacter, draw.shownColour);
    const std::string name = nameOf(draw.type);
    m_title = shown.colour + shown.quality + name;
    if (!name.empty()) {
        const int style = CSpriteData::GetInstance()->GetSpriteStytleById(draw.type);
        // Style 1 takes text 31255, style 2 takes 31256, and anything else 31257.
        m_title += std::string(GetStringByID(kStyleIs)) +
                   GetStringByID(kFirstStyle + (style == 1 || style == 2 ? style - 1 : 2));
    }

    std::vector<std::string> lines;
    WrapText(describe(result.number, draw), RectOf(RECORD_LINE).Width(), {.scale = 0.8f}, lines);
    // The new lines go in front and the oldest fall off the end: 3 new ones before 99 make 102, of
    // which the last 2 are dropped.
    lines.insert(lines.end(), m_record.begin(), m_record.end());
    lines.resize(std::min(lines.size(), kLongestRecord));
    m_record.Set(std::move(lines));
    m_record.Reset();
}

void CSpriteCollectPage::ReadSpriteAttribute(int type)
{
    // Without the sprite the rows stay empty, which makes present try again in each frame.
    const CSpirit* owned = GetMainPlayer() ? GetMainPlayer()->GetSpriteByType(type) : nullptr;
    m_owned = owned ? ReadSpriteRows(*owned, SPRITE_POS_OUT) : SpriteRows();
}

// On to the last one.
void CSpriteCollectPage::SkipAnim()
{
    // The limit matches showButtons, which offers the button for 2 to 9 results.
    if (m_results.size() > 9)
        return;
    while (m_results.size() > 1) {
        // Skipped results are still recorded, in their order. The last one isn't touched here:
        // present starts it and plays it in full.
        SetCollectRecord(m_results.front());
        m_results.pop_front();
    }
}

void CSpriteCollectPage::Update()
{
    // This may drop a result, so it has to run before the buttons are set by what is left.
    present();
    if (m_clickedAt == 0 || ga::time::GetCurTime() - m_clickedAt >= kClickPause)
        showButtons();
}

void CSpriteCollectPage::present()
{
    // The last result is never dropped here, so there is something to show until another arrives.
    if (!m_results.empty() && m_results.front().shownFor > kShowTime && m_results.size() > 1)
        m_results.pop_front();
    if (m_results.empty())
        return;
    Result& result = m_results.front();
    if (!result.isStarted)
        return start(result);
    // The server may tell only now that it is his.
    if (m_owned.empty())
        ReadSpriteAttribute(result.draw.type);
    const unsigned elapsed = ga::time::GetTimeElapse();
    // Stops just above kSummoningTime: enough to end the drawing of the summoning, and the counter
    // can't run over however long the result stays.
    result.effectTime = std::min(result.effectTime + elapsed, kSummoningTime + 1);
    if (result.effectTime <= kLead)
        return;
    result.shownFor += elapsed;
    // The sound, the rising numbers and the first movements belong to the moment of appearance, so
    // the flag lets them happen once.
    if (!std::exchange(result.hasAppeared, true)) {
        PlayUiSoundEffect(kAppears);
        const Drawn& draw = result.draw;
        if (bringsExperience(draw) && draw.starExp > 0)
            m_starGain.Push(formatText("+%d", draw.starExp));
        if (bringsExperience(draw) && draw.levelExp > 0)
            m_levelGain.Push(formatText("+%d", draw.levelExp));
        result.sprite->PlayActionImmediately_Windows("b001", 1, true);
        result.sprite->PlayAction_Windows("s000", -1);
    }
    // The tenth has to have been shown for its full time before the summary of all ten opens, and
    // the flag opens it only once.
    if (result.number == 10 && result.shownFor >= kShowTime && !std::exchange(result.isSummedUp, true))
        OpenPage<CSpriteCollectTenResultPage>();
}

void CSpriteCollectPage::showButtons()
{
    const size_t waiting = m_results.size();
    // A single result that has had its time counts as idle although it stays in the queue;
    // otherwise the buttons would never return.
    const bool isIdle = waiting == 0 || (waiting == 1 && m_results.front().shownFor >= kShowTime);
    Show({ONE, HANDBOOK, CLOSE}, isIdle);
    Show(kPlusButtons, isIdle);
    // With ten queued it stays hidden. From nine down to two it serves to skip, and for the last
    // it is gone until kShowTime has passed.
    Show(TEN, isIdle || (waiting >= 2 && waiting <= 9));
}

// Drawing

void CSpriteCollectPage::DrawUnder()
{
    DrawHalo(RectOf(RING), m_ring.Get(), 10);
    DrawIcon(RectOf(EMBLEM), 14, 1);
    DrawText(kTitle, RectOf(TITLE), kPageTitle.FromCorner());
}

void CSpriteCollectPage::DrawOver()
{
    drawPrices();
    // As the last result stays queued, the adverts don't come back until the page is opened again.
    if (!m_results.empty())
        drawResult(m_results.front());
    else if (!m_adverts.empty())
        drawAdverts();
    else if (m_preview) {
        DrawSpriteFigure(*m_preview, RectOf(FIGURE));
        const RECTF& mark = RectOf(QUESTION_MARK);
        ga::graphics::RenderTexture(mark.left, mark.top, mark.Width(), mark.Height(), kWhite,
                                    m_questionMark.Get(), kQuestionMark);
    }
    drawRecord();
    drawLuck();
}

void CSpriteCollectPage::drawPrices()
{
    const TextStyle caption = {.colour = 0xFFFFFEF0};
    if (Get<ga::ui::Control>(TEN).IsVisible()) {
        // With more than one result the single draw is hidden anyway, so nothing else is left to
        // draw.
        if (m_results.size() > 1)
            return DrawText(kSkip, RectOf(TEN), caption);
        DrawText(formatText(kTenPrice, priceOfTen()), RectOf(TEN), caption);
        DrawIcon(RectOf(TEN_COIN), 0, 29);
    }
    if (!Get<ga::ui::Control>(ONE).IsVisible())
        return;
    const int price = priceOfOne();
    if (price < 1) {
        DrawText(kFree, RectOf(ONE), caption);
        return m_freeMark.Draw(RectOf(ONE));
    }
    DrawText(formatText(kOnePrice, price), RectOf(ONE), caption);
    DrawIcon(RectOf(ONE_COIN), 0, 29);
    DrawText(formatText(kNextFree, GetServerClock().timeToMidnight()), RectOf(COUNTDOWN),
             {.colour = 0xFFCCC3BA, .scale = 0.8f});
}

void CSpriteCollectPage::drawResult(Result& result)
{
    DrawIcon(RectOf(RESULT_TITLE), 10, 37);
    DrawText(m_title, RectOf(RESULT_TITLE), {.hasTags = true});
    // Between kLead and kSummoningTime both are drawn, and the sprite comes after the model.
    if (result.effectTime <= kSummoningTime) {
        const int colour = result.draw.shownColour;
        m_summoning.m_matWorld = Placed({2, 2, 2}, 0, {0, -3.5f, 0});
        ModelStage stage(RectOf(SUMMONING), {.eye = {-5.78f, -1.5f, 0}, .target = {0, -3.5f, 0}, .fovY = 53});
        // Colours 3 and 4 have a variant of their own, 1 and 2; any other colour uses 0.
        stage.Draw(kSummoningModel, m_summoning, "s000", 0, colour == 3 ? 1 : colour == 4 ? 2 : 0);
    }
    if (result.hasAppeared)
        DrawSpriteFigure(*result.sprite, RectOf(FIGURE));
    drawOwned(result);
}

void CSpriteCollectPage::drawOwned(const Result& result)
{
    // Looked up afresh for each drawing, while m_owned holds the rows as they were last read.
    // Until the server has given him the sprite, the whole block is left out.
    const CSpirit* owned = Me().GetSpriteByType(result.draw.type);
    if (!owned)
        return;
    DrawPanel(RectOf(OWNED), "StaticNormal3");
    DrawPanel(RectOf(OWNED_TITLE), "StaticNormal6");
    DrawText(kOwnedTitle, RectOf(OWNED_TITLE), {.colour = 0xFFC0EFFF});
    float down = 0;
    for (const SpriteRow& row : m_owned) {
        const bool isReached = IsReached(row, *owned);
        DrawRowName(row, isReached, Moved(RectOf(OWNED_NAME), 0, -down));
        DrawRowValue(row, isReached, Moved(RectOf(OWNED_VALUE), 0, -down));
        down += RectOf(OWNED_NAME).Height();
    }
    if (bringsExperience(result.draw))
        drawProgress(*owned, result.draw);
}

void CSpriteCollectPage::drawProgress(const CSpirit& sprite, const Drawn& draw)
{
    const auto drawBar = [&](unsigned frame, unsigned fill, int experience, int need, RisingTexts& gain) {
        DrawIcon(RectOf(frame), 3, 12);
        // Experience may exceed what the next step needs: 150 of 100 would give 1.5, and the bar
        // stays at full.
        DrawBar(RectOf(fill), std::min(Ratio(experience, need), 1.0f), 3, 18);
        const RECTF& from = RectOf(frame);
        gain.Draw({from.left + from.Width() * 0.4f, from.right, from.top, from.bottom},
                  {.align = Align::Left});
    };
    // Only what this draw has raised gets a bar, so a draw with star experience alone shows no
    // level.
    if (draw.starExp > 0) {
        DrawSpriteStars(sprite.m_star, RectOf(STARS));
        drawBar(STAR_FRAME, STAR_FILL, sprite.m_starExp, sprite.GetUpStarNeedExp(), m_starGain);
    }
    if (draw.levelExp > 0) {
        drawBar(LEVEL_FRAME, LEVEL_FILL, sprite.m_levelExp, sprite.GetUpLevelNeedExp(), m_levelGain);
        DrawText(formatText(kLevel, sprite.m_level), RectOf(LEVEL));
    }
}

void CSpriteCollectPage::drawAdverts()
{
    m_adverts.Draw([](PagePicture& advert, const ListCell& cell) { DrawPicture(cell.rect, advert.Get()); });
    if (m_adverts.size() < 2)
        return;
    DrawIcon(RectOf(ADVERT_DOTS), 36, 15);
    const int count = static_cast<int>(m_adverts.size());
    // Rounds down, so the dot moves on only when an advert has been passed entirely: at a width of
    // 300, an offset of 450 still marks the second. The lower bound of 1 keeps a control without
    // width from causing a division by zero.
    const int first = static_cast<int>(m_adverts.GetOffset() / std::max(RectOf(ADVERTS).Width(), 1.0f));
    const RECTF middle = IconIn(RectOf(ADVERT_DOTS), 36, 13);
    for (int i = 0; i < count; ++i)
        DrawIcon(InCentredRow(middle, 5, i, count), 36, i == first ? 13 : 14);
}

void CSpriteCollectPage::drawRecord()
{
    m_record.Draw([](const std::string& text, const ListCell& line) {
        DrawText(text, line.rect,
                 {.colour = 0xFFF08418, .scale = 0.8f, .align = Align::Left, .hasTags = true});
    });
}

void CSpriteCollectPage::drawLuck()
{
    const int total = GetMyVarInt("SPRITE_LOTTO_TOTALNUM");
    if (total < 1)
        return;
    constexpr unsigned kNumber = 0xFFFF9A07;
    const TextStyle style = {.colour = kWhite, .scale = 0.9f};
    const RECTF& place = RectOf(LUCK);
    // Draws until the count reaches the next multiple of the total: with 50 and 95 drawn it is 50
    // - 45 = 5. Right at a multiple it is the full 50, never 0.
    const int left = total - GetMyVarInt("FM_ADD_SRPITE_COUNT") % total;
    // The last ten draws before the sure one take the place of the line about luck.
    if (left <= 10)
        return DrawRun({{GetStringByID(kSureIn)},
                        {.text = std::to_string(left), .colour = kNumber},
                        {GetStringByID(kDraws)},
                        {.text = GetStringByID(kSurely), .colour = kNumber}},
                       place, style);
    const int luck = GetMyVarInt("SPRITE_LOTTO_LUCK");
    const bool isFull = luck >= m_maxLuck;
    // With a limit of 20 and luck of 18 this shows 3. Once the luck reaches the limit a text
    // replaces the number, so the lowest number shown is 2.
    DrawRun({{.text = isFull ? GetStringByID(kLuckIsFull) : std::to_string(int64_t{m_maxLuck} - luck + 1),
              .colour = isFull ? 0 : kBlueText},
             {GetStringByID(isFull ? kAnyDraw : kMoreDraws)},
             {.text = GetStringByID(kMayBring), .colour = 0xFFE400FF}},
            place, style);
}
