/*
 * Makes a new role: the player picks an occupation, shown as a live figure, takes or types a name
 * and sends both. A rolled name goes to the server first; SetRandNameFromSer stores its approval
 * and Update puts it into the field. After createRole the form is hidden, and CheckNewRole matches
 * the reply by name. Figure, description and request hang on m_chosen, which counts from 1 and is
 * 0 for none.
 */
#include "Classes/screens/startup/createrolepage.h"

#include <algorithm>

#include "Classes/data/occupations.h"
#include "Classes/kit/model_stage.h"
#include "Classes/net/records/login.h"
#include "Classes/net/records/role.h"
#include "Classes/openers/interface.h"
#include "Classes/openers/notices.h"
#include "Classes/screens/startup/selectrolepage.h"
#include "Classes/session/game_manager.h"
#include "Classes/world/actor/monster.h"
#include "Classes/world/game.h"
#include "Classes/world/model_drawing.h"
#include "Classes/world/send_request.h"
#include "ga/graphics/graphics.h"
#include "ga/language/language.h"
#include "ga/model/manager.h"
#include "ga/time/time.h"
#include "ga/ui/edit_box.h"
#include "ga/ui/manager.h"

using ga::time::GetCurTime;
using ga::ui::Control;

namespace {

enum ControlId {
    OCCUPATIONS = 1000,  // by their index
    DECORATIONS = 1004,
    BACK = 2000,
    PREVIEW = 2001,
    BACK_PICTURE = 2002,
    NAME_FRAME = 2003,
    NAME_PANEL = 3001,
    NAME = 3002,
    DIE = 3003,
    CREATE = 3004,
    WAITING = 5002,
    OCCUPATION_PANEL = 7001,
    OCCUPATION_NAME = 8009,
    DESCRIPTION = 8010,
    RATING = 8011,
};

enum Icon { kNameFrame = 10, kOccupationPanel = 14, kNamePanel = 33 };

const StageCamera kStage = {.eye = {0, 0, 5}, .target = {0, 0, 0}, .world = 10};
constexpr unsigned kFirstFigure = 516;  // of the monsters' table
constexpr unsigned kPedestalModel = 2001;
constexpr float kPedestalScale = 0.2f;

constexpr int kSlideStep = 40;        // units a frame
constexpr unsigned kRollTime = 1000;  // ms
constexpr float kRollMargin = 8;

const tagNewRoleInfo* occupationAt(int index)
{
    const auto found = GetOccupations().find(index);
    return found == GetOccupations().end() ? nullptr : &found->second;
}

}  // namespace

void CCreateRolePage::Panel::Attach(Page& page, std::initializer_list<unsigned> controls)
{
    // RectOf at this moment becomes the home that SetOffset counts from. NAME is in two panels, so
    // whichever moves last decides where it lies.
    m_members.clear();
    for (const unsigned id : controls)
        m_members.push_back({&page.Get<Control>(id), page.RectOf(id)});
}

void CCreateRolePage::Panel::SetOffset(int x, int y)
{
    m_x = x;
    m_y = y;
    // Counted from home, not from the present place, so repeated calls don't add up.
    for (const auto& [control, home] : m_members)
        control->MoveTo(static_cast<int>(home.left) + x, static_cast<int>(home.top) + y);
}

void CCreateRolePage::Panel::SlideIn()
{
    // A panel at home leaves its controls alone; otherwise it would pull NAME back each frame from
    // where m_nameField holds it.
    if (m_x == 0 && m_y == 0)
        return;
    // The last step is cut short: -100 goes to -60, -20 and then 0, without overshooting.
    const auto nearer = [](int offset) { return offset - std::clamp(offset, -kSlideStep, kSlideStep); };
    SetOffset(nearer(m_x), nearer(m_y));
}

CCreateRolePage::CCreateRolePage()
    : RoleDialog({DECORATIONS, PREVIEW, WAITING, "interfacetexture/loading_3.png"}),
      m_camera(45, 1, 0.1f, 100)
{
    m_camera.SetPosition(&kStage.eye);
    m_camera.SetLookAt(&kStage.target);
}

CCreateRolePage::~CCreateRolePage() = default;

void CCreateRolePage::Build()
{
    RoleDialog::Build();
    Center();
    PreLoadMonsterResource();
    m_name = &Get<ga::ui::EditBox>(NAME);
    if (HasRandomNames())
        m_randomNames.Load("data/srandName.xml");
    m_nameField.Attach(*this, {NAME, NAME_PANEL, NAME_FRAME});
    m_namePanel.Attach(*this, {NAME, CREATE, BACK});
    m_occupationPanel.Attach(*this, {OCCUPATION_PANEL, OCCUPATIONS, OCCUPATIONS + 1, OCCUPATIONS + 2,
                                     OCCUPATIONS + 3, OCCUPATION_NAME, DESCRIPTION});
    OnClick(BACK, kCloseSound, [this] { goBack(); });
    OnClick(CREATE, [this] { createRole(); });
    OnClick(DIE, kNoSound, [this] { rollDie(); });
}

void CCreateRolePage::Destroy()
{
    DestroyMonsterResource();
    RoleDialog::Destroy();
}

void CCreateRolePage::PreLoadMonsterResource()
{
    // The figures have consecutive ids, so occupation 2 has id 517 and lies at m_figures[1], where
    // figure() looks for it.
    for (unsigned id = kFirstFigure; auto& figure : m_figures) {
        figure = std::make_unique<CMonster>();
        figure->CreateByID(id++, true);
        figure->ExcuteScriptFunction("Start");
    }
}

void CCreateRolePage::DestroyMonsterResource()
{
    for (auto& figure : m_figures) {
        // The script needs the figure alive, so it runs before the reset. Empty places are passed
        // over, and a second call does nothing.
        if (figure)
            figure->ExcuteScriptFunction("UnLoad");
        figure.reset();
    }
}

void CCreateRolePage::Open()
{
    PlayUiSoundEffect(41);
    RoleDialog::Open();
    // The hint is set through setName so that it counts as the page's own text; choose may then
    // replace it with a rolled name.
    setName(ga::language::GetStringByID(kRoleNameHint));
    m_name->SelectAll();
    // Both must be cleared before FirstSelectOne: it stops at once if something is chosen, and
    // choose refuses while a suggestion is pending.
    m_suggestion = {};
    m_chosen = 0;

    m_namePanel.SetOffset(0, 0);
    // Measured at home, hence the offset of 0 before. A field from 20 to 60 goes up by 80 to lie
    // from -60 to -20, out of sight above the edge.
    m_namePanel.SetOffset(0, -static_cast<int>(m_name->GetRect().top + m_name->GetRect().bottom));
    m_occupationPanel.SetOffset(0, 0);
    // Its left edge starts at the right edge of the design width; Update then slides it in.
    m_occupationPanel.SetOffset(
        ga::graphics::GetDesignWidth() - static_cast<int>(RectOf(OCCUPATION_PANEL).left), 0);

    FirstSelectOne();
    BeginPopup();
}

void CCreateRolePage::ShowForm(bool show)
{
    for (const auto& control : GetControls())
        control->ShowWindow(show);
    // The loop has shown the die with the rest; where there are no random names it goes again.
    Show(DIE, show && HasRandomNames());
}

void CCreateRolePage::OnImeClose()
{
    m_nameField.SetOffset(0, 0);
}

// The occupation

const tagNewRoleInfo* CCreateRolePage::chosen() const
{
    return m_chosen != 0 ? occupationAt(m_chosen) : nullptr;
}

CMonster* CCreateRolePage::figure() const
{
    return m_chosen != 0 ? m_figures[m_chosen - 1].get() : nullptr;
}

int CCreateRolePage::GetSelectOcc() const
{
    return chosen() ? chosen()->occupation : 0;
}

void CCreateRolePage::FirstSelectOne()
{
    // choose leaves m_chosen at 0 for an occupation that is missing or closed, so the first open
    // one wins.
    for (int index = 1; index <= kOccupations && m_chosen == 0; ++index)
        choose(index);
}

void CCreateRolePage::choose(int index)
{
    const tagNewRoleInfo* occupation = occupationAt(index);
    // A pending name was picked by the isMale of the current occupation, so that must not change
    // meanwhile.
    if (!occupation || !occupation->isOpen || m_suggestion.isPending)
        return;
    // m_chosen changes first, because SrandName reads it. A touch on the chosen one again only
    // runs the figure's script; a name that the player typed is kept.
    if (std::exchange(m_chosen, index) != index) {
        SetText(DESCRIPTION, occupation->description);
        if (const std::string name = m_name->GetEditTextUTF8(); name.empty() || name == m_ownName)
            SrandName();
    }
    if (figure())
        figure()->ExcuteScriptFunction("OnClick");
}

void CCreateRolePage::TurnFigure(float degrees)
{
    if (figure() && m_canTurn)
        figure()->SetDir(figure()->GetDir() + kmDegreesToRadians(degrees));
}

// The name

void CCreateRolePage::setName(std::string_view name)
{
    m_name->Clear();
    m_name->InsertText(name);
    // Read back from the field, since choose compares it with the field's text, which may differ
    // from what was inserted.
    m_ownName = m_name->GetEditTextUTF8();
}

void CCreateRolePage::SrandName()
{
    const std::string name = m_randomNames.Pick(chosen() && chosen()->isMale);
    if (name.empty() || !HasRandomNames())
        return;
    // The first asking time survives retries: asked at 5000 ms and again at 5400, the name may
    // still appear at 6000.
    m_suggestion = {
        .isPending = true, .askedAt = m_suggestion.askedAt.value_or(GetCurTime()), .approved = ""};
    PlayUiSoundEffect(19);
    Cmd::tagRoleNameCheck check{};
    Cmd::setText(check.name, name);
    SendRequest(check, " ,rname:%s", check.name);
}

void CCreateRolePage::rollDie()
{
    LetNextTapCount();
    if (!m_suggestion.isPending)
        SrandName();
}

void CCreateRolePage::SetRandNameFromSer(bool isTaken, const std::string& name)
{
    // The answer may come after the player has touched the field and so dropped the suggestion.
    if (!m_suggestion.isPending)
        return;
    if (isTaken)
        SrandName();
    else if (HasRandomNames())
        m_suggestion.approved = name;
}

// Making the role

void CCreateRolePage::createRole()
{
    const std::string name = m_name->GetEditTextUTF8();
    const ga::ui::TypeFont* font = ga::ui::Manager::GetInstance()->GetTypeFont(0);
    if (const int fault = GetRoleNameFault(name, font, name == m_suggestion.approved)) {
        m_name->SelectAll();
        return TNotify(fault);
    }
    m_sentName = m_awaitedName = name;
    m_sentOccupation = GetSelectOcc();
    HideAll();

    Cmd::tagMsgCreateRole request{};
    Cmd::setText(request.name, name);
    request.occ = static_cast<uint8_t>(m_sentOccupation);
    SendRequest(request, " ,name:%s ,occ:%d", request.name, request.occ);
    SendSynServerTime();
}

bool CCreateRolePage::CheckNewRole(const std::string& name, int roleId)
{
    if (m_awaitedName.empty() || name != m_awaitedName)
        return false;
    RequestRole(roleId);
    if (HasRandomNames())
        m_awaitedName.clear();
    return true;
}

void CCreateRolePage::goBack()
{
    CSelectRolePage* roles = GetPage<CSelectRolePage>();
    // Without a role to go back to, the way out is to log out.
    if (!roles || !roles->SetSelectRole())
        return AskToLogOut();
    Close();
    SetGameState(E_SELECTROLE);
}

// The frame

bool CCreateRolePage::TouchBegan(const platform::Touch& touch)
{
    if (IsWaiting())
        return true;
    // Before the keyboard is told what the field holds.
    if (PtInRectF(&RectOf(NAME_FRAME), touch.current)) {
        m_name->Clear();
        // Otherwise Update would write the rolled name over what the player types.
        m_suggestion = {};
    }
    return RoleDialog::TouchBegan(touch);
}

void CCreateRolePage::Update()
{
    if (IsWaiting())
        return;
    m_namePanel.SlideIn();
    m_occupationPanel.SlideIn();
    Suggestion& suggestion = m_suggestion;
    // Both the approval and the full second are needed: an answer after 300 ms waits for the die.
    // askedAt is set together with isPending, so it holds a value here. approved stays, for
    // createRole to recognise the name.
    if (suggestion.isPending && !suggestion.approved.empty() &&
        GetCurTime() - *suggestion.askedAt >= kRollTime) {
        setName(suggestion.approved);
        suggestion.isPending = false;
        suggestion.askedAt.reset();
    }
}

void CCreateRolePage::DrawForm()
{
    drawFigure();
    if (IsWaiting())
        return;
    OfferFigure();
    drawOccupations();
    DrawIconOver(Get<Control>(NAME_FRAME), kRoleImages, kNameFrame);
    DrawIconOver(Get<Control>(NAME_PANEL), kRoleImages, kNamePanel);
    DrawIconOver(Get<Control>(OCCUPATION_PANEL), kRoleImages, kOccupationPanel);
    // The frames go under the controls, and the icons after this go over them.
    Dialog::Render();
    drawDie();
    if (const tagNewRoleInfo* occupation = chosen()) {
        DrawIconOver(Get<Control>(OCCUPATION_NAME), kRoleImages, occupation->nameIcon);
        DrawIconOver(Get<Control>(RATING), kRoleImages, occupation->disc.icon);
    }
    DrawIconOver(Get<Control>(BACK_PICTURE), kRoleImages, kBackIcon);
}

void CCreateRolePage::drawFigure()
{
    CMonster* actor = figure();
    if (!actor)
        return;
    const InPageScene scene(GameManager::GetInstance()->m_pPageScene.get());
    ModelStage stage(RectOf(PREVIEW), kStage);
    // chosen() can't be null here, as choose accepts only an index that the table holds.
    m_camera.SetTargetZoom(chosen()->roleScale);
    actor->AI(&m_camera, nullptr);
    actor->Display(&m_camera, nullptr);
    ga::model::Manager::GetInstance()->RenderPass0();
    ga::model::Manager::GetInstance()->RenderPass1();
    m_pedestal.m_matWorld =
        Placed({kPedestalScale, kPedestalScale, kPedestalScale}, 0, {0, actor->GetPosY(), 0});
    stage.Draw(kPedestalModel, m_pedestal, "s000");
}

void CCreateRolePage::drawOccupations()
{
    for (int index = 1; index <= kOccupations; ++index) {
        const Control& button = Get<Control>(OCCUPATIONS + index - 1);
        const tagNewRoleInfo* occupation = occupationAt(index);
        if (!occupation)
            continue;
        // Closed ones take touches too, but choose turns them down.
        Touchable(
            button.GetRect(), [this, index] { choose(index); }, Fires::OnPress);
        if (!occupation->isOpen)
            DrawIconOver(button, 2, 11);
        else
            DrawIconOver(
                button, occupation->createSelected.imageSet,
                (index == m_chosen ? occupation->createSelected : occupation->createUnselected).icon);
    }
}

void CCreateRolePage::drawDie()
{
    const Control& die = Get<Control>(DIE);
    if (!m_suggestion.isPending)
        return DrawIconOver(die, 0, 76);
    m_rollingDie.Draw(die.GetRect().left - kRollMargin, die.GetRect().top - kRollMargin);
}
