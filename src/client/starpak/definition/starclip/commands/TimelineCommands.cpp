#include "starpak/definition/starclip/commands/TimelineCommands.h"

#include "common/utils/TimeoutHelper.h"
#include "starpak/ui/ClipPause.h"

#include <set>

void TimelineSleepCommand::invoke(Ref<RaraClip> clip) { TimeoutHelper::invokeLater(pauseClip(clip), milliseconds); }

// Plays parts of a single clip one after the other, until something sends the clip out of the current part.
class PlaybackSequence : public Object {
public:
    explicit PlaybackSequence(Ref<RaraClip> clip) : _clip(clip)
    {
        clip->frameChanged()->add(this, &PlaybackSequence::onFrame);
    }

    void start(Ref<List<Text>> labels, bool loops)
    {
        _labels = std::move(labels);
        _loops = loops;
        _index = 0;
        if (!_labels->isEmpty())
            playPart();
    }

    void visitReferences(ReferenceVisitor& visitor) override { visitor.visit(_labels); }

private:
    void playPart()
    {
        auto clip = _clip.get();
        Text label = (*_labels)[_index];
        _firstFrame = clip->getFrameNumber(label);
        _lastFrame = clip->getFrameNumber(label + "_End");
        // The commands of the last frame, such as "@stop", must run before the next part begins. Scripts run after
        // them.
        if (_framesWithScript.insert(_lastFrame).second)
            clip->addFrameScript(_lastFrame, {this, &PlaybackSequence::onFrameEnded});
        clip->gotoAndPlay(label);
    }
    void onFrame()
    {
        auto clip = _clip.get();
        if (clip && (clip->currentFrame() < _firstFrame || clip->currentFrame() > _lastFrame))
            _labels = make<List<Text>>();
    }
    void onFrameEnded()
    {
        auto clip = _clip.get();
        if (_labels->isEmpty() || clip->currentFrame() != _lastFrame)
            return;
        _index = (_index + 1) % _labels->size();
        if (_index > 0 || _loops)
            return playPart();
        _labels = make<List<Text>>();
        clip->stop();
    }

    // The parts that are being played. Empty if there is nothing to do.
    Ref<List<Text>> _labels;
    bool _loops = false;
    int _index = 0;
    // The frames of the current part.
    int _firstFrame = 0, _lastFrame = 0;
    std::set<int> _framesWithScript;
    Weak<RaraClip> _clip;
};

void PlaybackSequenceCommand::invoke(Ref<RaraClip> clip)
{
    constexpr const char* key = "PlaybackSequenceCommand";
    auto sequence = clip->getClientProperty(key).as<PlaybackSequence>();
    if (!sequence)
        clip->putClientProperty(key, sequence = make<PlaybackSequence>(clip));
    sequence->start(frameLabels, loops);
}

void InitSmartButtonCommand::invoke(Ref<RaraClip> clip) { clip->fishSmartButton(instanceName); }
