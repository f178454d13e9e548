/*
 * Looks up buddies in the player's team, tracks their attack power and creates their artwork.
 * Lookups go through the shared BuddyTeam::team and give null while there is no team. Clips come
 * from loaded packages, so callers must expect null or an empty clip until then.
 */
#include "data/buddy/Buddy.h"

#include "common/gui/GuiUtils.h"
#include "common/utils/ListSearch.h"
#include "data/buddy/BuddyChallenge.h"
#include "data/buddy/BuddyTeam.h"
#include "platform/display/DisplayObject.h"
#include "starpak/RaraPakLibrary.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/ui/RaraClip.h"

Ref<Buddy> Buddy::getBuddy(Text programName)
{
    return BuddyTeam::team ? BuddyTeam::team->getBuddyByProgramName(programName) : nullptr;
}

Ref<Buddy> Buddy::getLeadingBuddy()
{
    auto challenge = BuddyTeam::team ? BuddyTeam::team->currentChallenge() : nullptr;
    return challenge ? getBuddy(challenge->leader) : nullptr;
}

Ref<DisplayObject> Buddy::createProfilePhotoForBuddy(Text programName)
{
    auto photo = GuiUtils::createClipIfExists("Buddy_Photo_" + programName);
    return photo ? photo : GuiUtils::empty();
}

Ref<BuddyAttackCardsLevel> Buddy::nextAttackCardsLevel() const
{
    // Finds the nearest level only because the list is in ascending order. A level whose
    // requirement is met exactly counts as reached.
    return firstIn(attackCardsLevels, [&](auto& level) { return level.cardsRequired > attackCards; });
}

bool Buddy::addAttackCards(int cards)
{
    double before = attackPower;
    attackCards += cards;
    for (auto level : presentIn(attackCardsLevels))
        if (level->cardsRequired <= attackCards)
            attackPower = std::max(attackPower, level->attackPower);
    return attackPower > before;
}

Ref<RaraClip> Buddy::createAnimationClip() const
{
    auto pak = animationPakUrl ? RaraPakLibrary::getLibrary(animationPakUrl) : nullptr;
    // The package may be loaded and still lack the animation, so this is checked before the clip
    // is created.
    if (!pak || !pak->containsLinkageItem("Buddy_Animation"))
        return nullptr;
    auto clip = pak->createRaraClipInstance("Buddy_Animation");
    // The clip receives the outfit as client properties, one for each accessory that has a level.
    for (auto accessory : presentIn(accessories))
        if (accessory->level)
            clip->putClientProperty("accessory_" + accessory->programName, accessory->level->frameLabel);
    if (costume)
        clip->putClientProperty("costume", costume->programName);
    return clip;
}

Text Buddy::chapterPakUrl(const char* part) const
{
    return "gpu/brand/mirtaz/chapters/" + (_chapter ? _chapter : programName) + "/" + part + ".starpak";
}
