/*
 * Runs the actions of an icon and draws the icon as they leave it. draw() first steps the running
 * actions, then turns position, anchor, scale and colour into one DrawIcon call. The manager owns
 * its actions; callers hold bare addresses, which last until the action is removed or an update
 * finds it done.
 */
#include "action/icon.h"

#include "ga/ui/icons.h"
#include "ga/ui/image_set.h"
#include "ga/ui/manager.h"

namespace action {

Action* ActionManager::addAction(std::unique_ptr<Action> action, ActionIcon* target)
{
    if (!action)
        return nullptr;
    action->startWithTarget(target);
    return actions_.emplace_back(std::move(action)).get();
}

template <class Condition>
void ActionManager::removeIf(Condition condition)
{
    // stop() comes while the action is still owned; erase_if destroys it afterwards.
    std::erase_if(actions_, [condition](const std::unique_ptr<Action>& action) {
        const bool removed = condition(*action);
        if (removed)
            action->stop();
        return removed;
    });
}

void ActionManager::removeAction(const Action* action)
{
    removeIf([action](const Action& a) { return &a == action; });
}

void ActionManager::removeActionByTag(int tag)
{
    removeIf([tag](const Action& a) { return a.getTag() == tag; });
}

void ActionManager::setPaused(const Action* action, bool paused)
{
    for (const auto& a : actions_)
        if (a.get() == action)
            a->setPaused(paused);
}

void ActionManager::setPausedByTag(int tag, bool paused)
{
    for (const auto& a : actions_)
        if (a->getTag() == tag)
            a->setPaused(paused);
}

void ActionManager::update(float time)
{
    // An action that ends in a step stays listed until the next update, so its address holds till
    // then.
    removeIf([](const Action& a) { return a.isDone(); });
    for (const auto& action : actions_)
        if (!action->isPaused())
            action->step(time);
}

ActionIcon::ActionIcon(unsigned imageSet, unsigned icon) : imageSet_(imageSet), icon_(icon)
{
    RECTF rect;
    if (const ga::ui::ImageSet* set = ga::ui::Manager::GetInstance()->GetImageSet(imageSet))
        set->GetIconRect(icon, &rect);
    size_ = {rect.Width(), rect.Height()};
}

void ActionIcon::draw(float time)
{
    update(time);
    // Tested after the update, so the actions of a hidden icon go on and can show it again.
    if (!visible_)
        return;
    // A 40 by 20 icon at scale 2, anchor (0.5, 0.5) and position (100, 100) spans x 60 to 140 and
    // y 80 to 120.
    const float width = size_.width * scale_.x, height = size_.height * scale_.y;
    // Opacity is the top byte: 255 with orange (255, 127, 0) gives 0xFFFF7F00.
    const unsigned color = static_cast<unsigned>(opacity_) << 24 | color_.r << 16 | color_.g << 8 | color_.b;
    const float left = position_.x - width * anchor_.x, top = position_.y - height * anchor_.y;
    ga::ui::DrawIcon({left, left + width, top, top + height}, imageSet_, icon_,
                     {.colour = color, .angle = rotation_});
}

}  // namespace action
