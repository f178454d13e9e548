/*
 * Chooses between a clip's two hit areas by platform, and opens the chosen one to touches. The
 * area that isn't chosen is emptied and hidden, so that it can't catch touches meant for the
 * other.
 */
#include "common/gui/ButtonWrapperUtils.h"

#include "Platform.h"
#include "starpak/ui/RaraClip.h"

// Empties and hides a hit area that isn't used.
static void empty(const Ref<RaraClip>& hitArea)
{
    hitArea->removeAll();
    hitArea->setVisible(false);
}

Ref<RaraClip> ButtonWrapperUtils::findButtonHitArea(Ref<RaraClip> clip)
{
    auto hitArea = clip->getRaraClip("buttonHitArea");
    if (hitArea)
        hitArea->stop();
    auto onPhones = clip->getRaraClip("buttonHitArea_Mobile");
    if (!onPhones)
        return hitArea;
    onPhones->stop();
    // Without a current platform, the code behaves as on a device that isn't mobile.
    if (Platform::current && Platform::current->isMobile()) {
        if (hitArea)
            empty(hitArea);
        return onPhones;
    }
    empty(onPhones);
    return hitArea;
}

void ButtonWrapperUtils::enableButtonModeOnContainer(Ref<RaraClip> clip)
{
    clip->setTouchable(true);
    auto hitArea = findButtonHitArea(clip);
    // The art or earlier code may have hidden the area, and a hidden one couldn't be touched.
    if (hitArea)
        hitArea->setVisible(true);
    mm(hitArea ? hitArea : clip);
}

void ButtonWrapperUtils::mm(Ref<Container> container)
{
    container->setTouchable(true);
    for (auto& child : container->children()) {
        child->setTouchable(true);
        if (auto inner = as<Container>(child))
            mm(inner);
    }
}
