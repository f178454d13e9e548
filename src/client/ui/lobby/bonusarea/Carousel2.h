#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class SmartButton;

// Shows its components one after the other in the "componentHolder" of a clip, for as long as that is on the stage.
// They are the clips with the linkage names prefix.Component0, prefix.Component1 ..., and come and go by "#Show" and
// "#Hide". The clip's client property "secondsPerComponent" says how long each stays.
class Carousel2 : public Object {
    CLASS()
public:
    Carousel2(Ref<RaraClip> clip, Text linkagePrefix) : _clip(std::move(clip)), _prefix(std::move(linkagePrefix)) {}
    void init();
    // In the clip, or in any of the components; null when there is none.
    Ref<SmartButton> getSmartButtonByName(Text name) const;

private:
    void onSecond();

    const Ref<RaraClip> _clip;
    const Text _prefix;
    const Ref<List<Ref<RaraClip>>> _components = make<List<Ref<RaraClip>>>();
    int _index = 0, _seconds = 0;
};
