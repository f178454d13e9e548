#pragma once

#include "starpak/definition/starclip/DepthState.h"

// One frame of a clip: the objects that it shows, and the commands that it runs. If nothing has changed since the
// previous frame, both share their lists.
class RaraClipFrame : public Object {
    CLASS()
public:
    // The objects in this frame, from the lowest to the topmost.
    Ref<List<Ref<DepthState>>> layers;
    // The instanceId of each object in `layers`, in the same order.
    Ref<List<int>> instanceIds;
    // The commands that the clip runs in this frame, and the frame's labels. The lists are null if there are none.
    Ref<List<Ref<OrvixCommand>>> commands;
    Ref<List<Text>> labels;
    // The index of the frame, starting with 0.
    int frameNumber = 0;

    bool hasInstanceId(int id) const { return instanceIds->contains(id); }
    bool hasLabels() const { return labels && !labels->isEmpty(); }
    bool hasLabel(Text name) const { return labels && labels->contains(name); }
    void addCommand(Ref<OrvixCommand> command);
    void destroy() {}
};
