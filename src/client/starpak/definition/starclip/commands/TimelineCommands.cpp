#include "starpak/definition/starclip/commands/TimelineCommands.h"

#include "common/utils/TimeoutHelper.h"

void TimelineSleepCommand::invoke(Ref<RaraClip> clip)
{
    clip->stop();
    TimeoutHelper::invokeLater({clip, &RaraClip::play}, milliseconds);
}

// Plays the parts one after the other in a single clip.
class PlaybackSequence : public Object {
public:
    PlaybackSequence(Ref<List<Text>> labels, bool loops) : _labels(std::move(labels)), _loops(loops) {}

    void start(Ref<RaraClip> clip)
    {
        _clip = clip;
        clip->frameChanged()->add(this, &PlaybackSequence::onFrame);
        clip->gotoAndPlay(_labels->first());
    }
    void end()
    {
        if (auto clip = _clip.get())
            clip->frameChanged()->remove(this, &PlaybackSequence::onFrame);
    }

    void visitReferences(ReferenceVisitor& visitor) override { visitor.visit(_labels); }

private:
    void onFrame()
    {
        auto clip = _clip.get();
        if (!clip || !clip->isCurrentFrameHasLabel((*_labels)[_index] + "_End"))
            return;
        _index = (_index + 1) % _labels->size();
        if (_index > 0 || _loops)
            return clip->gotoAndPlay((*_labels)[_index]);
        end();
        clip->stop();
    }

    Ref<List<Text>> _labels;
    bool _loops;
    int _index = 0;
    Weak<RaraClip> _clip;
};

void PlaybackSequenceCommand::invoke(Ref<RaraClip> clip)
{
    constexpr const char* key = "PlaybackSequenceCommand";
    if (auto running = clip->getClientProperty(key).as<PlaybackSequence>())
        running->end();
    if (frameLabels->isEmpty())
        return;
    auto sequence = make<PlaybackSequence>(frameLabels, loops);
    clip->putClientProperty(key, sequence);
    sequence->start(clip);
}

void InitSmartButtonCommand::invoke(Ref<RaraClip> clip) { clip->fishSmartButton(instanceName); }
