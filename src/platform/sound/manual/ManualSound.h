#pragma once

#include "platform/sound/Sound.h"

// Plays sounds in tests. They can't be heard, and end when a test says so.
class ManualSoundOutput final : public SoundOutput {
    CLASS()
public:
    class Channel final : public SoundChannel {
    public:
        Channel(double start, int passes, double volume) : start(start), passes(passes), at(start), loudness(volume) {}

        double position() const override { return at; }
        double volume() const override { return loudness; }
        void setVolume(double volume) override { loudness = volume; }
        void stop() override { over = true; }
        // Ends the channel as if the sound had been played to its end.
        void end()
        {
            if (!std::exchange(over, true))
                completed->dispatch();
        }

        const double start;
        const int passes;
        double at;
        double loudness;
        bool over = false;

        void visitReferences(ReferenceVisitor& visitor) override { SoundChannel::visitReferences(visitor); }
    };
    class Piece final : public Sound {
    public:
        explicit Piece(ManualSoundOutput* output) : _output(output) {}

        double length() const override { return _output->lengthOfAll; }
        Ref<SoundChannel> play(double startMilliseconds, int passes, double volume) override
        {
            if (closed || _output->refuses)
                return nullptr;
            _output->channels->push(make<Channel>(startMilliseconds, passes, volume));
            return _output->channels->last();
        }
        void close() override { closed = true; }

        bool closed = false;

        void visitReferences(ReferenceVisitor& visitor) override
        {
            Sound::visitReferences(visitor);
            visitor.visit(_output);
        }

    private:
        Ref<ManualSoundOutput> _output;
    };

    Ref<Sound> load(Ref<Bytes>) override { return make<Piece>(this); }
    double volume() const override { return master; }
    void setVolume(double volume) override { master = volume; }
    void stopAll() override
    {
        for (auto channel : channels)
            channel->stop();
    }

    // The channels of all sounds, in the order in which they were played.
    const Ref<List<Ref<Channel>>> channels = make<List<Ref<Channel>>>();
    double lengthOfAll = 1000;
    // If true, no sound can be played.
    bool refuses = false;
    double master = 1;
};
