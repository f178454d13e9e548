#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"

// Throws copies of one picture, which fly, fall and fade.
class ParticleEmitter : public Container {
    CLASS()
public:
    explicit ParticleEmitter(Ref<Texture> texture = nullptr);

    double particlesPerSecond = 20;
    // Duration in seconds.
    double lifetime = 1;
    // In pixels a second; angles in degrees, clockwise from the right.
    double speed = 200, angle = -90, spread = 30;
    // In pixels a second, each second.
    double gravity = 0;

    void start() { _emitting = true; }
    // Those in the air fly on.
    void stop() { _emitting = false; }
    void pause() { _paused = true; }
    void resume() { _paused = false; }

    // Lets time pass; the stage calls it in every frame.
    void advance(double seconds);
    PROPERTY int particleCount() const { return int(_particles.size()); }

private:
    // More than that are not seen as single ones.
    static constexpr size_t MOST_PARTICLES = 1000;

    struct Particle {
        double x, y, speedX, speedY, age;
    };
    void onEnterFrame();
    void emit();
    void draw();

    Ref<Image> _image;
    Ref<MeshBatch> _batch = make<MeshBatch>();
    std::vector<Particle> _particles;
    bool _emitting = false, _paused = false;
    // Particles that are due, with their fraction.
    double _due = 0;
    int _lastTime = -1;
};
