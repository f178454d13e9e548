#pragma once

#include "starpak/definition/starclip/commands/RecordedCommand.h"

class ParticleEmitter;

// The commands around a source of particles that lies in the clip as a child of that name.
class EmitterCommand : public RecordedCommand {
    CLASS()
public:
    Text emitter = "";

protected:
    // An error when the clip has none of that name.
    Ref<ParticleEmitter> emitterOf(Ref<RaraClip> clip) const;
};

// Puts one into the clip; it throws the picture of that linkage name.
class CreateEmitterCommand : public EmitterCommand {
    CLASS()
public:
    Text linkageName = "";
    double x = 0, y = 0;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

class ConfigureEmitterCommand : public EmitterCommand {
    CLASS()
public:
    double particlesPerSecond = 20;
    // Duration in seconds.
    double lifetime = 1;
    // In pixels a second, and degrees clockwise from the right.
    double speed = 200, angle = -90, spread = 30;
    double gravity = 0;

    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

class StartEmitterCommand : public EmitterCommand {
    CLASS()
public:
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

// No new particles; those in the air fall on.
class StopEmitterCommand : public EmitterCommand {
    CLASS()
public:
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

// All of them stand still.
class PauseEmitterCommand : public EmitterCommand {
    CLASS()
public:
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};

class ResumeEmitterCommand : public EmitterCommand {
    CLASS()
public:
    Ref<RaraPakTagId> getPakTagId() override;
    void readFromStream(Ref<RaraPakInputStream> stream) override;
    void invoke(Ref<RaraClip> clip) override;
};
