#pragma once

#include "runtime/Runtime.h"

// Plays the numbered variants of a sound role in turn, beginning with 0. Does nothing if the role has no variants.
class CyclicSoundWithLinkages : public Object {
    CLASS()
public:
    explicit CyclicSoundWithLinkages(Text role) : _role(std::move(role)) {}

    void playNextSound(bool loop = false);
    void stopCurrentSound(double fadeOutSeconds = 0);

private:
    const Text _role;
    Text _currentRole;
    int _next = 0;
    bool _isLooping = false;
};
