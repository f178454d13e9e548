#pragma once

#include "tests/Test.h"
#include "tests/client/starpak/SamplePackage.h"

#include "platform/clock/manual/ManualClock.h"
#include "platform/display/Stage.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/definition/starclip/commands/RecordedCommand.h"

// A frame command that runs a function of the test.
class Doing : public RecordedCommand {
    CLASS()
public:
    explicit Doing(Function<void(Ref<RaraClip>)> action = nullptr) : _action(action) {}
    Ref<RaraPakTagId> getPakTagId() override { return nullptr; }
    void readFromStream(Ref<RaraPakInputStream>) override {}
    void invoke(Ref<RaraClip> clip) override { _action(clip); }

private:
    Function<void(Ref<RaraClip>)> _action;
};

// A test that creates a package with clips, and shows them on a stage. Frames only pass when the test wants it.
struct ClipTest : testing::Test {
    Ref<ManualClock> clock = ManualClock::install();
    PackageWriter writer;
    Ref<RaraPak> pak;
    Ref<Stage> stage = make<Stage>();
    std::string log;
    // The owner of the test's callbacks.
    Ref<Object> self = make<Container>();

    // Adds an invisible object that can be placed in clips.
    int box() { return writer.add(make<RectangleDefinition>()); }
    int add(Text name, ClipSteps timeline) { return writer.add(clipOf(std::move(timeline), name)); }

    Ref<RaraClipDefinition> definition(Text name)
    {
        if (!pak) {
            pak = readWhole(writer);
            pak->setMediaState(RaraPakMediaState::InRAM);
        }
        return as<RaraClipDefinition>(pak->getLinkageItem(name));
    }
    template <class F> void at(Text clip, int frame, F action)
    {
        definition(clip)->frames[frame]->addCommand(make<Doing>(Function<void(Ref<RaraClip>)>(self, action)));
    }
    void logs(Text clip, int frame, std::string word)
    {
        at(clip, frame, [this, word](Ref<RaraClip>) { log += word + " "; });
    }
    Ref<RaraClip> show(Text name)
    {
        definition(name);
        auto clip = pak->createRaraClipInstance(name);
        stage->addChild(clip);
        return clip;
    }
    std::string written() { return std::exchange(log, {}); }
};

inline Ref<RaraClipPlaceObject> called(Text name, Ref<RaraClipPlaceObject> place)
{
    place->instanceName = name;
    return place;
}

inline ClipSteps emptyFrames(int count)
{
    ClipSteps timeline;
    for (int i = 0; i < count; ++i)
        timeline.push_back(showFrame());
    return timeline;
}

inline std::string namesOf(Ref<Container> container)
{
    std::string names;
    for (auto& child : container->children())
        names += child->name().str() + " ";
    return names;
}
