#pragma once

#include "runtime/Runtime.h"

// Plays the numbered variants of a role of the slot room in turn, from 0. A role without any is silent.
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
