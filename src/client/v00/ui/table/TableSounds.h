#pragma once

#include "common/gui/Destroyable.h"

class DisplayObject;
class ITask;
class SoundDefinition;

// Plays the sounds of a table by their roles: a role's linkage name is the table's prefix and the role. A role without
// a sound is silent. Whoever wants to stop a sound keeps what it is given.
class TableSounds : public Object, public virtual Destroyable {
    CLASS()
public:
    ON_INIT virtual void init() {}
    ON_DESTROY void destroy() override;

    Text getRoleFqdn(Text role) const;
    Ref<SoundDefinition> getRole(Text role) const;
    bool hasRole(Text role) const;
    // From now on the alias plays the role's sound, except in playRoleCyclic().
    void setAlias(Text newAlias, Text role);

    Ref<SoundDefinition> playRole(Text role);
    // Until the stopper leaves the stage, if there is one.
    Ref<SoundDefinition> playRoleInfinitely(Text role, Ref<DisplayObject> offStageStopper = nullptr);
    // "GeneralButtonClick" for a role without a sound.
    void playButtonRole(Text role);
    Ref<ITask> playRoleTask(Text role);
    // The variants "_0", "_1" ... in turn. They are counted once, up to the first that is missing.
    void playRoleCyclic(Text role);

protected:
    explicit TableSounds(Text prefix) : _prefix(std::move(prefix)) {}

private:
    struct Variants {
        int count = 0, next = 0;
    };

    Text _prefix;
    std::unordered_map<Text, Text> _aliases;
    std::unordered_map<Text, Variants> _variants;
};
