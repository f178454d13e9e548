#pragma once

#include "starpak/definition/starclip/RaraClipDefinition.h"

class RaraClipCommandInjectionManager;

// Builds the frames of a clip from the steps of its timeline, while the package is read. Does so all at once, or some
// steps at a time.
class RaraClipFrameReader : public Object {
    CLASS()
public:
    // The largest number of depths and of frames that a clip may have, and of commands or labels in one frame.
    static constexpr int MOST_DEPTHS = 10000, MOST_FRAMES = 10000, MOST_PER_FRAME = 1000;

    // Reads the timeline of the clip from the stream. The next value in the stream must be the number of steps.
    RaraClipFrameReader(Ref<RaraPakInputStream> stream, Ref<RaraClipDefinition> clip);

    void processAllFrames() { processBulk(INT32_MAX); }
    // Processes up to this many steps. After the last one, the clip is complete.
    void processBulk(int bulkSize);
    PROPERTY bool isCompleted() const { return _index == _numTags; }
    // How many steps have been processed, and how many there are.
    PROPERTY int index() const { return _index; }
    PROPERTY int numTags() const { return _numTags; }

private:
    void processTag(Ref<IRaraPakSerializationObject> record);
    void showFrame();
    void place(RaraClipPlaceObject& place);
    void remove(int depth);
    void addLabel(Text label);
    void addCommand(Ref<OrvixCommand> command);
    void finish();

    Ref<RaraPakInputStream> _stream;
    Ref<RaraClipDefinition> _clip;
    Ref<RaraClipCommandInjectionManager> _manager;
    int _numTags = 0;
    int _index = 0;
    // The objects of the current frame, sorted by depth. Frames share these objects, so a change replaces an object by
    // a modified copy.
    std::vector<Ref<DepthState>> _depths;
    bool _depthsChanged = false;
    // The commands and labels of the current frame.
    Ref<List<Ref<OrvixCommand>>> _commands;
    Ref<List<Text>> _labels;
    Ref<List<Ref<RaraClipFrame>>> _frames = make<List<Ref<RaraClipFrame>>>();
    Ref<Map<Text, int>> _frameLabels = make<Map<Text, int>>();
    Ref<List<Text>> _frameLabelNames = make<List<Text>>();
};
