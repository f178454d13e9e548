/*
 * Turns short role names into full sound names by a prefix and optional aliases, and plays them
 * once, endlessly, as a task or in rotation. Aliases are looked up at each use, so a change
 * affects later plays. destroy() forgets the aliases and the rotation.
 */
#include "v00/ui/table/TableSounds.h"

#include "common/gui/StageHelper.h"
#include "common/sound/SoundDefinition.h"
#include "common/tasks/MethodTask.h"
#include "starpak/RaraPakLibrary.h"

static constexpr int kMostVariants = 100;

void TableSounds::destroy()
{
    _aliases.clear();
    _variants.clear();
}

Text TableSounds::getRoleFqdn(Text role) const
{
    auto alias = _aliases.find(role);
    return _prefix + (alias == _aliases.end() ? role : alias->second);
}

Ref<SoundDefinition> TableSounds::getRole(Text role) const { return SoundDefinition::forName(getRoleFqdn(role)); }
bool TableSounds::hasRole(Text role) const { return bool(RaraPakLibrary::getRaraPakSound(getRoleFqdn(role))); }
void TableSounds::setAlias(Text newAlias, Text role) { _aliases[newAlias] = role; }

Ref<SoundDefinition> TableSounds::playRole(Text role)
{
    auto sound = getRole(role);
    sound->play();
    return sound;
}

Ref<SoundDefinition> TableSounds::playRoleInfinitely(Text role, Ref<DisplayObject> offStageStopper)
{
    auto sound = getRole(role);
    sound->playInfinitely();
    // Without a stopper, the caller has to stop the returned sound.
    if (offStageStopper)
        StageHelper::onRemovedFromStage(offStageStopper, {sound, [sound] { sound->stop(); }});
    return sound;
}

void TableSounds::playButtonRole(Text role) { playRole(hasRole(role) ? role : "GeneralButtonClick"); }

Ref<ITask> TableSounds::playRoleTask(Text role)
{
    return MethodTask::create(Function<void()>{this, [this, role] { playRole(role); }});
}

void TableSounds::playRoleCyclic(Text role)
{
    Text stem = _prefix + role + "_";
    // The variants are counted on the first call for a stem, and the result is kept, even if it is
    // 0. Aliases don't apply here.
    auto [entry, isNew] = _variants.try_emplace(stem);
    auto& [count, next] = entry->second;
    while (isNew && count < kMostVariants && RaraPakLibrary::hasLinkage(stem + count))
        count++;
    // Also keeps the remainder below from dividing by zero.
    if (count == 0)
        return;
    // Plays the current variant and moves on: with 3 variants, the endings are 0, 1, 2 and then 0
    // again.
    Text linkageName = stem + std::exchange(next, (next + 1) % count);
    make<SoundDefinition>(linkageName, linkageName)->play();
}
