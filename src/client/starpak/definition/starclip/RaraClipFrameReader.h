#pragma once

#include "starpak/definition/starclip/RaraClipDefinition.h"

class RaraClipCommandInjectionManager;

// Compiles the timeline of a clip into frames while its record is read: all at once, or some tags at a time.
class RaraClipFrameReader : public Object {
    CLASS()
public:
    // Limits of the format.
    static constexpr int MOST_DEPTHS = 10000, MOST_FRAMES = 10000, MOST_PER_FRAME = 1000;

    // The stream stands before the number of tags.
    RaraClipFrameReader(Ref<RaraPakInputStream> stream, Ref<RaraClipDefinition> clip);

    void processAllFrames() { processBulk(INT32_MAX); }
    // Finishes the clip with the last tag.
    void processBulk(int bulkSize);
    PROPERTY bool isCompleted() const { return _index == _numTags; }
    // Tags processed, of how many.
    PROPERTY int index() const { return _index; }
    PROPERTY int numTags() const { return _numTags; }

private:
    void processTag(Ref<IRaraPakSerializationObject> record);
    void showFrame();
    void place(RaraClipPlaceObject& place);
    void remove(int depth);
    void addLabel(Text label);
    void finish();

    Ref<RaraPakInputStream> _stream;
    Ref<RaraClipDefinition> _clip;
    Ref<RaraClipCommandInjectionManager> _manager;
    int _numTags = 0;
    int _index = 0;
    // What stands there now, by depth. Frames hold the same objects, so a change makes a new one.
    std::vector<Ref<DepthState>> _depths;
    bool _depthsChanged = false;
    // Of the frame that is being built.
    Ref<List<Ref<OrvixCommand>>> _commands;
    Ref<List<Text>> _labels;
    Ref<List<Ref<RaraClipFrame>>> _frames = make<List<Ref<RaraClipFrame>>>();
    Ref<Map<Text, int>> _frameLabels = make<Map<Text, int>>();
    Ref<List<Text>> _frameLabelNames = make<List<Text>>();
};
