#pragma once

#include "runtime/Runtime.h"

class RaraClip;
class SmartButton;

// Shows several components one after the other in the "componentHolder" of a clip, as long as the clip is on the stage.
// The components are the clips with the linkage names prefix.Component0, prefix.Component1 and so on. They appear and
// disappear with "#Show" and "#Hide". The clip's client property "secondsPerComponent" says how long each is shown.
class Carousel2 : public Object {
    CLASS()
public:
    Carousel2(Ref<RaraClip> clip, Text linkagePrefix) : _clip(std::move(clip)), _prefix(std::move(linkagePrefix)) {}
    void init();
    // Finds a button in the clip or in any of the components. Returns null if there is none.
    Ref<SmartButton> getSmartButtonByName(Text name) const;

private:
    void onSecond();

    const Ref<RaraClip> _clip;
    const Text _prefix;
    const Ref<List<Ref<RaraClip>>> _components = make<List<Ref<RaraClip>>>();
    int _index = 0, _seconds = 0;
};
