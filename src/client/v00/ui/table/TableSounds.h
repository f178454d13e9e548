#pragma once

#include "common/gui/Destroyable.h"

class DisplayObject;
class ITask;
class SoundDefinition;

// Plays the sounds of a table by role, such as "Win". The linkage name of a sound is the table's prefix followed by the
// role. Nothing is played for a role without a sound.
class TableSounds : public Object, public virtual Destroyable {
    CLASS()
public:
    ON_INIT virtual void init() {}
    ON_DESTROY void destroy() override;

    Text getRoleFqdn(Text role) const;
    Ref<SoundDefinition> getRole(Text role) const;
    bool hasRole(Text role) const;
    // From now on, playing the role `newAlias` plays the sound of `role`, except in playRoleCyclic().
    void setAlias(Text newAlias, Text role);

    Ref<SoundDefinition> playRole(Text role);
    // Repeats the sound until it is stopped, or until `offStageStopper` is removed from the stage.
    Ref<SoundDefinition> playRoleInfinitely(Text role, Ref<DisplayObject> offStageStopper = nullptr);
    // Plays the sound of a button, or "GeneralButtonClick" if the role has no sound.
    void playButtonRole(Text role);
    Ref<ITask> playRoleTask(Text role);
    // Plays another variant of the sound each time: "ROLE_0", "ROLE_1" and so on, then "ROLE_0" again.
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
