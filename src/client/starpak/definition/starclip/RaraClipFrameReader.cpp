/*
 * Replays a clip's timeline step by step. Place and remove steps edit the sorted list `_depths`,
 * while labels and commands collect in their own lists; a show-frame step turns all of this into a
 * frame. The objects carry over to the next frame, but labels and commands start afresh. The clip
 * receives its frames only after the last step, so until then its `frames` field isn't set by this
 * class.
 */
#include "starpak/definition/starclip/RaraClipFrameReader.h"

#include "starpak/definition/RaraPakInputStream.h"
#include "starpak/definition/RaraPakTagId.h"
#include "starpak/definition/starclip/RaraClipCommandInjectionManager.h"
#include "starpak/definition/starclip/commands/OrvixCommand.h"

RaraClipFrameReader::RaraClipFrameReader(Ref<RaraPakInputStream> stream, Ref<RaraClipDefinition> clip)
    : _stream(stream), _clip(clip), _manager(RaraClipCommandInjectionManager::instance()),
      _numTags(stream->readCount(4))
{
}

void RaraClipFrameReader::processBulk(int bulkSize)
{
    // `_index` persists between calls, so the next call goes on with the following step. A
    // timeline without steps is complete at once and gives an empty list of frames.
    for (; bulkSize > 0 && _index < _numTags; --bulkSize, ++_index)
        processTag(_stream->readStreamer(false, true));
    if (isCompleted())
        finish();
}

void RaraClipFrameReader::processTag(Ref<IRaraPakSerializationObject> record)
{
    if (!record)
        throw Error("The timeline has a step of an unknown kind");
    // The kind determines the class, so the casts are safe.
    auto& as = *record.object();
    auto kind = record->getPakTagId();
    if (kind == RaraPakTagId::Tag_RaraClipPlaceObject)
        place(static_cast<RaraClipPlaceObject&>(as));
    else if (kind == RaraPakTagId::Tag_RaraClipShowFrame)
        showFrame();
    else if (kind == RaraPakTagId::Tag_RaraClipRemoveObject)
        remove(static_cast<RaraClipRemoveObject&>(as).depth);
    else if (kind == RaraPakTagId::Tag_RaraClipLabelName)
        addLabel(static_cast<RaraClipLabelName&>(as).label);
    else if (kind == RaraPakTagId::Tag_RaraClipFrameCommand)
        addCommand(static_cast<RaraClipFrameCommand&>(as).command);
}

void RaraClipFrameReader::addCommand(Ref<OrvixCommand> command)
{
    if (!_commands)
        _commands = make<List<Ref<OrvixCommand>>>();
    // Checked before adding, so the 1000th command is accepted and the next one throws.
    if (_commands->size() >= MOST_PER_FRAME)
        throw RangeError("The frame has too many commands");
    if (command)
        _commands->push(command);
}

void RaraClipFrameReader::addLabel(Text label)
{
    if (!_labels)
        _labels = make<List<Text>>();
    if (_labels->size() >= MOST_PER_FRAME)
        throw RangeError("The frame has too many labels");
    _labels->push(label);
    if (!_frameLabels->has(label)) {
        // The frame being built isn't in `_frames` yet, so the size is its index. A label that
        // appears again keeps its first frame.
        _frameLabels->set(label, _frames->size());
        _frameLabelNames->push(label);
    }
}

// Finds the first object at this depth or above by binary search. With objects at 1, 3 and 7,
// depth 3 gives the object at 3, and depth 5 gives the one at 7, before which a new object
// belongs. Callers must compare the depth to tell the two cases apart.
static auto placeOf(std::vector<Ref<DepthState>>& depths, int depth)
{
    return std::lower_bound(depths.begin(), depths.end(), depth,
        [](const Ref<DepthState>& state, int depth) { return state->depth < depth; });
}

void RaraClipFrameReader::place(RaraClipPlaceObject& place)
{
    if (place.depth < 0 || place.depth >= MOST_DEPTHS)
        throw RangeError(Text("An object can't be placed at the depth ") + place.depth);
    // A clip must not contain itself.
    bool isOther = place.objectDefinitionId != -1 && place.objectDefinitionId != _clip->definitionId();
    // Steps of one kind share one object, so the definition must be set each time, even to null,
    // or that of an earlier step would remain.
    place.objectDefinition = isOther ? _stream->definitionsById()->get(place.objectDefinitionId) : nullptr;
    _depthsChanged = true;
    auto at = placeOf(_depths, place.depth);
    if (at != _depths.end() && (*at)->depth == place.depth) {
        // Earlier frames may hold this very object. Changing it in place would alter them too.
        auto changed = (*at)->clone();
        changed->updateByPlaceObject(place, _frames->size());
        *at = changed;
        return;
    }
    auto created = make<DepthState>();
    created->initByCreatingPlaceObject(place, _frames->size());
    _depths.insert(at, created);
}

void RaraClipFrameReader::remove(int depth)
{
    _depthsChanged = true;
    auto at = placeOf(_depths, depth);
    if (at != _depths.end() && (*at)->depth == depth)
        _depths.erase(at);
}

void RaraClipFrameReader::showFrame()
{
    if (_frames->size() >= MOST_FRAMES)
        throw RangeError("The clip has too many frames");
    auto frame = make<RaraClipFrame>();
    frame->frameNumber = _frames->size();
    // The first frame needs its own lists even if nothing was placed, because there is no previous
    // frame to share with.
    if (_depthsChanged || _frames->isEmpty()) {
        _stream->countLayers(int(_depths.size()));
        frame->layers = make<List<Ref<DepthState>>>(_depths);
        frame->instanceIds = make<List<int>>();
        frame->instanceIds->items().reserve(_depths.size());
        for (auto& state : _depths)
            frame->instanceIds->push(state->instanceId);
    } else {
        frame->layers = _frames->last()->layers;
        frame->instanceIds = _frames->last()->instanceIds;
    }
    // Taking the lists leaves null behind, so the next frame starts without labels and commands.
    frame->labels = std::exchange(_labels, nullptr);
    frame->commands = std::exchange(_commands, nullptr);
    // Runs once the frame has its commands, so that injectors can add to them.
    if (frame->labels)
        for (Text label : frame->labels)
            _manager->injectCommandByFrameLabel(_clip, frame, label);
    _frames->push(frame);
    _depthsChanged = false;
}

void RaraClipFrameReader::finish()
{
    _clip->frames = _frames;
    _clip->frameLabels = _frameLabels;
    _clip->frameLabelNames = _frameLabelNames;
    // Needs `frames` to be set, because the waiting commands go into the first one.
    _clip->commitFirstFrameCommands();
}
