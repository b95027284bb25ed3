/*
 * Keeps a list of effects with their captions and draws them over the game until they run out.
 * Open builds an effect from the description and adds it to the list, or replaces the list with
 * it. Update drops those whose life is over and closes the page after the last one. Draw paints
 * the rest in the order they were added.
 */
#include "Classes/screens/tasks/specialeffectpage.h"

#include <algorithm>

#include "Classes/kit/model_stage.h"
#include "Classes/world/game.h"
#include "Classes/world/objects/effect.h"
#include "ga/resource/resource.h"
#include "ga/time/time.h"

namespace {

enum Id : unsigned { STAGE = 1000, TEXT = 3000 };

// Wraps to the largest unsigned value. A life of -1 turns into the same value when Update casts it
// back from int.
constexpr unsigned kEndless = -1;
constexpr int kWorld = 68;
constexpr float kDistance = 5.78f;
constexpr TextStyle kCaption = {.colour = kWhite, .scale = 2, .outline = kBlack, .hasTags = true};

}  // namespace

CSpecialEffectPage::CSpecialEffectPage() = default;
CSpecialEffectPage::~CSpecialEffectPage() = default;

void CSpecialEffectPage::Open(const ShownEffect& shown)
{
    if (!GetMainPlayer())
        return;
    if (!shown.isAppended)
        Reset();

    auto effect = std::make_unique<CEffect>();
    effect->SetEffectType(shown.type);
    effect->SetEffectLife(static_cast<int>(shown.life));
    effect->SetModelID(shown.model);
    effect->SetScale(shown.scale);
    effect->SetAnimScale(shown.animScale);
    effect->SetDirAngle(shown.angle);
    effect->SetPosXYZ(0, shown.height, 0);
    effect->ShowGroup(shown.group, shown.groupLevel);
    effect->UpdateAddTime();
    m_entries.push_back(
        {shown.eyeHeight, shown.targetHeight, shown.isDimming, shown.dimColour,
         shown.text.empty() ? std::vector<std::string>() : ga::resource::split(shown.text, "@"),
         std::move(effect)});
    // The latest effect decides this for the whole page, even when it joins others.
    m_closesOnTouch = shown.closesOnTouch;
    BeginPopup();
}

void CSpecialEffectPage::Close()
{
    Page::Close();
    Reset();
    // Back to the default, so that a page that refused touches doesn't pass this on to its next
    // use.
    m_closesOnTouch = true;
}

void CSpecialEffectPage::Reset()
{
    m_entries.clear();
}

void CSpecialEffectPage::Update()
{
    std::erase_if(m_entries, [](const Entry& entry) {
        const auto life = static_cast<unsigned>(entry.effect->GetEffectLife());
        return life != kEndless && ga::time::GetCurTime() - entry.effect->GetAddTime() > life;
    });
    if (m_entries.empty())
        Close();
}

void CSpecialEffectPage::Draw()
{
    // The first one that darkens the screen does it for all.
    const auto dimming = std::ranges::find(m_entries, true, &Entry::isDimming);
    // The shade comes right before the first dimming effect. With A plain and B and C dimming, the
    // order is A, shade of B, B, C, so A is darkened too.
    for (auto entry = m_entries.begin(); entry != m_entries.end(); ++entry) {
        if (entry == dimming)
            DrawShade(entry->dimColour);
        draw(*entry);
    }
    Page::Draw();
    if (m_closesOnTouch)
        Touchable(
            GetRect(), [this] { Close(); }, Fires::OnPress);
}

void CSpecialEffectPage::draw(const Entry& entry)
{
    {
        // The inner block ends the stage before the captions are drawn.
        ModelStage stage(RectOf(STAGE), {.zNear = 1,
                                         .eye = {-kDistance, entry.eyeHeight, 0},
                                         .target = {0, entry.targetHeight, 0},
                                         .world = kWorld,
                                         .fovY = 53});
        stage.Draw(*entry.effect);
    }
    RECTF place = RectOf(TEXT);
    for (const std::string& line : entry.lines) {
        DrawText(line, place, kCaption);
        // Each further line stands one text height lower.
        place = Moved(place, 0, -TextHeight(kCaption));
    }
}
