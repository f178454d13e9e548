/*
 * Plays the timeline of a clip definition and keeps the children in step with the current frame.
 * All moves to a frame go through changeFrame(), which removes, places and updates children,
 * applies masks, and then runs the frame's own code. _instances records which child belongs to
 * which object of the timeline. Removing and adding children calls listeners that may change the
 * frame again, and _changes lets the outer change notice this and give up. constructRaraClip()
 * must be called before anything else, and init() shows the first frame.
 */
#include "starpak/ui/RaraClip.h"

#include "common/CommonSignals.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/ColorKeys.h"
#include "platform/log/Log.h"
#include "starpak/definition/RaraPak.h"
#include "starpak/definition/RaraPakMediaType.h"
#include "starpak/definition/filters/RaraPakFilter.h"
#include "starpak/definition/starclip/PlacedDefinitions.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/definition/starclip/commands/FunctionCommands.h"
#include "starpak/definition/text/RaraPakLanguage.h"
#include "starpak/ui/AnimatedBitmap2.h"
#include "starpak/ui/ClipNesting.h"
#include "starpak/ui/DynamicTextField.h"
#include "starpak/ui/Images.h"
#include "starpak/ui/InputTextField.h"
#include "starpak/ui/MarqueeElementHelper.h"
#include "starpak/ui/OrvixTextField.h"
#include "starpak/ui/RaraClipCommandInvoker.h"
#include "starpak/ui/SimpleButton.h"
#include "starpak/ui/StaticTextField.h"
#include "starpak/utils/ContainerUtils_Gpu.h"
#include "starpak/utils/RaraPakUtils.h"

static constinit Log logger(RaraClip::record);

Ref<RaraClipStats> RaraClip::STATS()
{
    // The reference is allocated and never freed, so the counters stay usable while static objects
    // are destroyed at exit.
    static auto& stats = *new Ref(make<RaraClipStats>());
    return stats;
}

void RaraClip::constructRaraClip(Ref<RaraPak> pak, Ref<RaraClipDefinition> definition, bool performInit)
{
    _pak = pak;
    _definition = definition;
    _totalFrames = frames().size();
    // No valid index is -1, so the first changeFrame() is not mistaken for a repetition.
    _currentFrame = -1;
    _instances.clear();
    _clientProperties = definition->cloneProperties();
    ++STATS()->instancesCreated;
    if (performInit)
        init();
}

void RaraClip::init()
{
    addEventListener("removedFromStage", {this, &RaraClip::onRemovedFromStage});
    // Only clips with an atlas get this listener, so bringAtlasBack() can use managedAtlas without
    // a check.
    if (_definition->managedAtlas)
        addEventListener("addedToStage", {this, &RaraClip::bringAtlasBack});
    try {
        if (_definition->isLocalized) {
            localizationChanged();
            return;
        }
        _isPlaying = false;
        gotoAndPlayFrame(_definition->getInitialFrame());
    } catch (const std::exception& error) {
        // changeFrame() sets _currentFrame only when the children are complete. A failure to build
        // the first frame therefore leaves it at -1, and the error is passed on.
        if (_currentFrame < 0)
            throw;
        // The frame was shown and only one of its commands has failed, so the error must not stop the surrounding
        // screen.
        reportUncaught(error);
    }
}

// The clip stops at the initial frame, because its frames stand for languages and not for a
// motion. getInitialFrame() is asked again on each call.
void RaraClip::localizationChanged()
{
    if (!_definition->isLocalized)
        return;
    rememberLanguage(this);
    gotoAndStopFrame(_definition->getInitialFrame());
}

void RaraClip::dispose()
{
    // This also ends a frame change that is still in progress, before the container is disposed.
    gotoEmpty();
    Container::dispose();
}

// ---- Playing ----

void RaraClip::play()
{
    // The check of _isPlaying keeps the enterFrame listener from being added twice. Clips with
    // fewer than two frames never count as playing.
    if (_totalFrames <= 1 || _isPlaying)
        return;
    _isPlaying = true;
    addEventListener("enterFrame", {this, &RaraClip::advancePlayHead});
}

void RaraClip::stop()
{
    if (_totalFrames <= 1 || !_isPlaying)
        return;
    _isPlaying = false;
    removeEventListener("enterFrame", {this, &RaraClip::advancePlayHead});
}

void RaraClip::advancePlayHead()
{
    // The timeline is a loop. With 3 frames, frame 2 is followed by frame 0.
    if (_isPlaying)
        changeFrame(_currentFrame == _totalFrames - 1 ? 0 : _currentFrame + 1);
}

// Puts the clip into a waiting state, in which _isPlaying is true but no enterFrame listener is
// registered. play() does nothing in this state, and onAddedToStagePlayAgain() ends it.
void RaraClip::requestToPlayWhenAddedToStage()
{
    if (stage() || _totalFrames <= 1)
        return;
    // stop() removes the enterFrame listener but also clears _isPlaying, so the flag must be set
    // after it.
    stop();
    _isPlaying = true;
    addEventListener("addedToStage", {this, &RaraClip::onAddedToStagePlayAgain});
}

void RaraClip::onRemovedFromStage()
{
    if (_isPlaying)
        requestToPlayWhenAddedToStage();
    if (auto atlas = _definition->managedAtlas; atlas && atlas->disposeOffStage)
        atlas->disposeAtlas(this);
}

// Necessary for clips that have stopped, because they would otherwise not load their pictures again.
void RaraClip::bringAtlasBack()
{
    if (_currentFrame >= 0 && _pak->mediaState() == RaraPakMediaState::InRAM)
        _definition->managedAtlas->uploadTexturesIfNeeded(this, _currentFrame);
}

void RaraClip::onAddedToStagePlayAgain()
{
    removeEventListener("addedToStage", {this, &RaraClip::onAddedToStagePlayAgain});
    // stop() does not remove the addedToStage listener. A clip that was stopped while it waited
    // still gets here and must stay stopped.
    if (!_isPlaying)
        return;
    // play() would return at once while _isPlaying is true. stop() clears the flag, so that play()
    // registers the enterFrame listener.
    stop();
    play();
}

// A missing label is ignored. The clip then keeps its frame and plays or stands still as before.
void RaraClip::gotoAndPlay(Text label) { gotoAndPlayIfExists(label); }
void RaraClip::gotoAndStop(Text label) { gotoAndStopIfExists(label); }

bool RaraClip::gotoAndPlayIfExists(Text label, Text defaultLabel)
{
    if (hasLabel(label)) {
        gotoAndPlayFrame(getFrameNumber(label));
        return true;
    }
    // The inner call has no default label of its own, so the search ends there. Its result is
    // dropped, because the caller is told only about the first label.
    if (!defaultLabel.isNull())
        gotoAndPlayIfExists(defaultLabel);
    return false;
}

bool RaraClip::gotoAndStopIfExists(Text label, Text defaultLabel)
{
    if (hasLabel(label)) {
        gotoAndStopFrame(getFrameNumber(label));
        return true;
    }
    if (!defaultLabel.isNull())
        gotoAndStopIfExists(defaultLabel);
    return false;
}

void RaraClip::gotoAndPlayFrame(int frame)
{
    // The order matters. changeFrame() can run code that calls stop(), and it stops the clip
    // itself if the package is not in RAM. Calling play() afterwards would undo both.
    play();
    changeFrame(frame);
}

void RaraClip::gotoAndStopFrame(int frame)
{
    stop();
    changeFrame(frame);
}

void RaraClip::gotoFrame(Text label)
{
    if (hasLabel(label))
        changeFrame(getFrameNumber(label));
}

void RaraClip::gotoFrameNumber(int frame) { changeFrame(frame); }
// changeFrame() limits the index, so nextFrame() stays on the last frame and prevFrame() on the
// first. From an empty clip, both lead to frame 0.
void RaraClip::nextFrame() { gotoAndStopFrame(_currentFrame + 1); }
void RaraClip::prevFrame() { gotoAndStopFrame(_currentFrame - 1); }

bool RaraClip::gotoAndPlayOnce(Text label)
{
    int start = getFrameNumber(label);
    if (start < 0)
        throw Error(
            "Play Once > starting frame label '" + label + "' not found in RaraClip - " + getFullyQualifiedName());
    Text endLabel = label + "_End";
    int end = getFrameNumber(endLabel);
    if (end < 0)
        throw Error(
            "Play Once > ending frame label '" + endLabel + "' not found in RaraClip - " + getFullyQualifiedName());
    // Both ends count as inside. With the labels on frames 10 and 20, a clip on frame 20 is left
    // alone, and one on frame 21 starts again at 10.
    if (_currentFrame >= start && _currentFrame <= end)
        return false;
    gotoAndPlay(label);
    return true;
}

void RaraClip::gotoEmpty()
{
    stop();
    // A changeFrame() that is still running compares this number and gives up, so it doesn't go on
    // filling the emptied clip.
    ++_changes;
    _currentFrame = -1;
    // The records go before the children, so that a frame change started by a listener doesn't
    // reuse children that are leaving.
    _instances.clear();
    removeChildren();
}

void RaraClip::runFunction(Text functionName) { CallFunctionCommand::invokeFunction(this, functionName); }

// The scripts of a frame run in the order in which they were added. One that is added after its
// frame has been shown waits until the clip comes back to that frame.
void RaraClip::addFrameScript(int frame, Function<void()> script) { _frameScripts[frame].push_back(script); }

void RaraClip::invokeFrameScripts()
{
    auto found = _frameScripts.find(_currentFrame);
    if (found == _frameScripts.end())
        return;
    // The list is copied because the scripts can add others.
    auto scripts = found->second;
    for (auto& script : scripts)
        if (script)
            script();
}

// The signal is created on the first call. Until then, changeFrame() has nothing to dispatch.
Ref<Signal<>> RaraClip::frameChanged()
{
    if (!_frameChanged)
        _frameChanged = make<Signal<>>();
    return _frameChanged;
}

// ---- The change of a frame ----

// Whether the objects are exactly those of the frame. While a clip builds its next frame, they aren't.
template <class Instances> static bool shows(const Instances& instances, const RaraClipFrame& frame)
{
    return std::ranges::equal(
        instances, frame.layers->items(), [](auto& instance, auto& layer) { return instance.depthState == layer; });
}

// A mask covers the depths above its own, up to and including its clipDepth. At depth 2 with
// clipDepth 5, it masks the depths 3, 4 and 5. A clipDepth of -1 marks an object that is not a
// mask.
static bool isMaskedBy(const DepthState& mask, const DepthState& object)
{
    return object.depth > mask.depth && object.depth <= mask.clipDepth;
}

// Makes the objects visible again that the timeline has masked with an object that now leaves the clip or changes its
// mask.
template <class Instances, class Instance> static void removeMask(const Instances& instances, const Instance& old)
{
    if (old.depthState->clipDepth == -1)
        return;
    // Only masks that point to the old object are removed, so a mask that other code has set is
    // kept.
    for (auto& instance : instances)
        if (isMaskedBy(*old.depthState, *instance.depthState) && instance.displayObject->mask() == old.displayObject)
            instance.displayObject->setMask(nullptr);
}

// Builds the whole frame first and runs its code afterwards, so that signal listeners, commands
// and scripts find the frame's children in place.
void RaraClip::changeFrame(int frame)
{
    // With 10 frames, 12 becomes 9 and -3 becomes 0. Without frames the result is -1, and the
    // method returns.
    frame = std::min(std::max(frame, 0), _totalFrames - 1);
    // A listener can ask for the old frame while the clip is halfway to a new one. On the way from
    // 3 to 5, _currentFrame is still 3 although some objects of frame 3 may be gone, so the
    // objects are compared too.
    if (frame < 0 || (frame == _currentFrame && shows(_instances, *frames()[frame])))
        return;
    // The clip keeps what it shows. It also stops, because otherwise it would try again in every
    // frame.
    if (_pak->mediaState() != RaraPakMediaState::InRAM) {
        stop();
        return;
    }
    ClipNesting nesting(_pak);
    auto atlas = _definition->managedAtlas;
    if (atlas)
        atlas->uploadTexturesIfNeeded(this, frame);

    // This is the number of the change that begins here. A later change or gotoEmpty() raises
    // _changes, and the two then differ.
    int change = ++_changes;
    Ref<RaraClipFrame> next = frames()[frame];
    // On false, a later change or gotoEmpty() has taken over the children, so this one must not
    // touch them or _currentFrame any more.
    if (!removeOldChildren(next, change) || !addOrUpdateChildren(next->layers, change))
        return;
    applyMasks(next->layers);
    // This is set before the frame's code runs, so that a command or script that calls nextFrame()
    // counts from the new frame. Code called while the children were built still reads the old
    // index.
    _currentFrame = frame;
    if (atlas)
        atlas->disposeTexturesIfNeeded(this, frame);

    if (_frameChanged)
        _frameChanged->dispatch();
    if (next->commands)
        RaraClipCommandInvoker::invokeFunctionCommands(this, next->commands);
    if (!_frameScripts.empty())
        invokeFrameScripts();
    // Changes that were dropped halfway don't get here and are not counted.
    ++STATS()->framesChanged;
}

// The pointer is valid only until _instances grows or shrinks. Callers must look the child up
// again after code that can change the list.
RaraClip::ChildInstance* RaraClip::findInstance(int instanceId, size_t likelyPlace)
{
    if (likelyPlace < _instances.size() && _instances[likelyPlace].instanceId == instanceId)
        return &_instances[likelyPlace];
    for (auto& instance : _instances)
        if (instance.instanceId == instanceId)
            return &instance;
    return nullptr;
}

// The index stays where it is after an entry is erased, because the next entry moves there. From
// the ids 1, 2, 3 to a frame with 1 and 3, id 2 is erased at index 1, and id 3 is then checked at
// index 1.
bool RaraClip::removeOldChildren(const Ref<RaraClipFrame>& frame, int change)
{
    auto& kept = frame->instanceIds->items();
    for (size_t i = 0; i < _instances.size();) {
        int id = _instances[i].instanceId;
        // The first comparison is enough while both lists run in step. Once they are shifted
        // against each other, the frame has to be searched.
        if ((i < kept.size() && kept[i] == id) || frame->hasInstanceId(id)) {
            ++i;
            continue;
        }
        // This is a copy, because the entry is erased before its object is used for the last time.
        auto old = _instances[i];
        // The entry goes before removeChild(), because listeners can change the frame during that
        // call, and the nested change must not find this child.
        _instances.erase(_instances.begin() + ptrdiff_t(i));
        removeMask(_instances, old);
        removeChild(old.displayObject);
        if (change != _changes)
            return false;
    }
    return true;
}

bool RaraClip::addOrUpdateChildren(const Layers& layers, int change)
{
    for (int i = 0; i < layers->size(); ++i) {
        const Ref<DepthState>& layer = layers->items()[size_t(i)];
        auto* instance = findInstance(layer->instanceId, size_t(i));
        // The timeline can use an id again for a different object. The definition then differs,
        // and the child is replaced instead of updated.
        if (!instance || instance->depthState->objectDefinition != layer->objectDefinition) {
            place(i, layer);
            if (change != _changes)
                return false;
            // place() may have inserted into _instances, which makes earlier pointers into it
            // invalid.
            instance = findInstance(layer->instanceId, size_t(i));
        }
        // The object may mask fewer others in this frame, or none.
        if (instance->depthState->clipDepth != layer->clipDepth)
            removeMask(_instances, *instance);
        // This overwrites depthState, so it must follow removeMask(), which needs the old
        // clipDepth.
        updateInstance(*instance, layer);
    }
    return true;
}

void RaraClip::place(int position, const Ref<DepthState>& layer)
{
    auto child = createChild(_pak, layer->objectDefinition, layer->clipDepth, layer->localizationKey, layer->filters);
    if (!layer->instanceName.isNull())
        child->setName(layer->instanceName);

    // This must come before any listener is called, because listeners can move or remove the new object.
    Ref<DisplayObject> replaced;
    // If the id is already in use, the new object takes over the entry. The mask is removed first,
    // because removeMask() recognises masked objects by the old display object. The new entry
    // starts with isInPlace false, so updateInstance() will position the object.
    if (auto* instance = findInstance(layer->instanceId, size_t(position))) {
        replaced = instance->displayObject;
        removeMask(_instances, *instance);
        *instance = {layer->instanceId, child, layer};
    } else {
        auto at = _instances.begin() + std::min(ptrdiff_t(position), ptrdiff_t(_instances.size()));
        _instances.insert(at, {layer->instanceId, child, layer});
    }

    addChildAt(child, position);
    // The new object can send this clip to another frame, whose objects must not count the old one.
    if (replaced)
        removeChild(replaced);
    // A listener can already have removed the new clip from this one. It is then not initialised.
    if (auto clip = as<RaraClip>(child); clip && clip->parent() == this) {
        clip->init();
        if (layer->clipDepth != -1)
            RaraPakUtils::replaceVectorShape(clip);
    }
}

// An alpha of -1 or a null blend mode means that the timeline sets nothing, and the child keeps
// its value.
void RaraClip::updateInstance(ChildInstance& instance, const Ref<DepthState>& layer)
{
    DisplayObject& child = *instance.displayObject;
    const DepthState& next = *layer;
    // The matrix is set the first time, and later only if lastUpdateFrameMatrix differs. If it is
    // 4 in both states, a position that code has given to the child survives. std::exchange()
    // stands first, so that the flag is set in either case.
    if (!std::exchange(instance.isInPlace, true)
        || instance.depthState->lastUpdateFrameMatrix != next.lastUpdateFrameMatrix)
        child.setTransformationMatrix(next.matrix);
    // Masks keep their own opacity.
    if (next.alpha != -1 && next.clipDepth == -1)
        child.setAlpha(next.alpha);
    if (!next.blendMode.isNull())
        child.setBlendMode(next.blendMode);
    // shows() compares this reference with the frame's layer, so it must change even if the object
    // looks the same.
    if (instance.depthState != layer)
        instance.depthState = layer;
}

// One index is used for both lists, so _instances must be in the order of the layers. All children
// must have been placed before, because a mask can apply to objects at any place in the list.
void RaraClip::applyMasks(const Layers& layers)
{
    auto& all = layers->items();
    for (size_t i = 0; i < all.size(); ++i) {
        if (all[i]->clipDepth == -1)
            continue;
        auto mask = _instances[i].displayObject;
        mask->setVisible(true);
        // The mask itself must not be seen. updateInstance() skips the opacity of masks and so
        // doesn't bring it back.
        mask->setAlpha(0);
        for (size_t k = 0; k < all.size(); ++k)
            if (isMaskedBy(*all[i], *all[k]))
                _instances[k].displayObject->setMask(mask);
    }
}

static Ref<DisplayObject> createExternalTextField(
    const Ref<RaraPak>& pak, const Ref<ExternalOrvixTextFieldDefinition>& definition, Text localizationKey)
{
    if (!notifyAspect<"RaraClip.ExternalOrvixTextField">()) {
        CommonSignals::notifyError->dispatch("External Bitmap Font is not supported anymore: \n" + pak->toString());
        // The empty container takes the place of the text, because the caller needs an object to
        // add.
        return make<Container>();
    }
    auto field = definition->createOrvixTextField(localizationKey);
    RaraPakLanguage::updateTextIfExists(field, pak, localizationKey);
    return field;
}

Ref<DisplayObject> RaraClip::createChild(Ref<RaraPak> pak, Ref<IRaraPakMediaDefinition> definition, int clipDepth,
    Text localizationKey, Ref<List<Ref<RaraPakFilter>>> filters)
{
    // The error names the package, because the missing definition can't tell anything about
    // itself.
    if (!definition)
        throw Error("A clip shows something that is not in RaraPak " + pak->name());
    ClipNesting nesting(pak);
    auto kind = definition->mediaType();
    if (kind == RaraPakMediaType::RaraClip) {
        auto clip = make<RaraClip>();
        // The clip stays empty for now. place() initialises it after adding it, so that its first
        // commands find a parent.
        clip->constructRaraClip(pak, as<RaraClipDefinition>(definition), false);
        return clip;
    }
    if (kind == RaraPakMediaType::ImageSprite) {
        auto sprite = make<ImageSprite>();
        sprite->constructImageSprite(pak, as<ImageSpriteDefinition>(definition));
        return sprite;
    }
    if (kind == RaraPakMediaType::AnimatedBitmap)
        return make<AnimatedBitmap2>(as<AnimatedBitmapDefinition>(definition));
    if (kind == RaraPakMediaType::BitmapData)
        return make<Image2>(pak, definition);
    if (kind == RaraPakMediaType::VectorShapeBitmap) {
        auto texture = pak->getTexture(definition->definitionId());
        // Only clipDepth tells whether the shape serves as a mask here. The definition is not
        // asked.
        return clipDepth != -1 ? make<TextureMask>(texture) : make<Image>(texture);
    }
    if (kind == RaraPakMediaType::StaticTextField)
        return make<StaticTextField>(as<StaticTextDefinition>(definition), pak, filters);
    if (kind == RaraPakMediaType::DynamicTextField) {
        auto text = as<DynamicTextDefinition>(definition);
        if (text->input)
            return make<InputTextField>(text, pak, localizationKey);
        return make<DynamicTextField>(text, pak, localizationKey, filters);
    }
    if (kind == RaraPakMediaType::OrvixTextField) {
        auto field = make<OrvixTextField>(as<OrvixTextFieldDefinition>(definition), localizationKey);
        RaraPakLanguage::updateTextIfExists(field, pak, localizationKey);
        return field;
    }
    if (kind == RaraPakMediaType::SimpleButton)
        return make<SimpleButton>(pak, as<SimpleButtonDefinition>(definition));
    if (kind == RaraPakMediaType::Rectangle)
        return as<RectangleDefinition>(definition)->createCanvas(ColorKeys::randomColorKey());
    if (kind == RaraPakMediaType::ExternalRaraClip)
        return as<ExternalRaraClipDefinition>(definition)->createRaraClip(false, pak);
    if (kind == RaraPakMediaType::ExternalOrvixTextField)
        return createExternalTextField(pak, as<ExternalOrvixTextFieldDefinition>(definition), localizationKey);
    if (kind == RaraPakMediaType::MarqueeElement)
        return MarqueeElementHelper::create(pak, as<MarqueeElementDefinition>(definition));
    if (kind == RaraPakMediaType::ImageClip)
        return make<Image3>(pak, as<ImageClipDefinition>(definition));
    if (kind == RaraPakMediaType::SwitchingImage)
        return make<AtlasDividedImage>(pak, as<AtlasDividedImageDefinition>(definition));
    throw Error("Unknown Rara Pak Media Definition '" + kind->name() + "' of definitionId " + definition->definitionId()
        + " in RaraPak " + pak->name());
}

// ---- Labels ----

const List<Ref<RaraClipFrame>>& RaraClip::frames() const { return *_definition->frames; }

// The search goes backwards, so the nearest frame wins. An empty clip starts at -1 and gets -1
// without any test.
template <class Test> int RaraClip::lastFrameWhere(Test test) const
{
    int frame = _currentFrame;
    while (frame >= 0 && !test(*frames()[frame]))
        --frame;
    return frame;
}

bool RaraClip::hasLabel(Text label) const { return _definition->hasFrameLabel(label); }
int RaraClip::getFrameNumber(Text label) const { return _definition->getFrameNumberByLabel(label); }

int RaraClip::getFrameDistance(Text labelA, Text labelB) const
{
    return std::abs(getFrameNumber(labelA) - getFrameNumber(labelB));
}

// The list is copied, so that callers can change it without changing the definition.
Ref<List<Text>> RaraClip::labels() const { return _definition->frameLabelNames->copy(); }
Ref<List<Text>> RaraClip::frameLabels() const { return labels(); }

Ref<Array> RaraClip::allFrameLabels() const
{
    auto all = make<Array>();
    for (auto label : _definition->frameLabelNames)
        all->push(make<FrameLabel>(label, getFrameNumber(label)));
    return all;
}

// A label applies until the next one. With "#Up" on frame 0 and "#Down" on frame 5, frame 4 gives
// "#Up" and frame 7 gives "#Down". If a frame has several labels, the first counts.
Text RaraClip::currentLabel() const
{
    int frame = lastFrameWhere([](auto& frame) { return frame.hasLabels(); });
    return frame < 0 ? Text() : frames()[frame]->labels->first();
}

Ref<List<Text>> RaraClip::currentLabels() const
{
    auto all = make<List<Text>>();
    for (int i = 0; i <= _currentFrame; ++i)
        if (auto labels = frames()[i]->labels)
            all->append(*labels);
    return all;
}

// Looks only at the current frame, whereas currentLabel() also considers earlier ones.
Text RaraClip::currentFrameLabel() const
{
    bool has = _currentFrame >= 0 && frames()[_currentFrame]->hasLabels();
    return has ? frames()[_currentFrame]->labels->first() : Text();
}

Text RaraClip::currentHashFrameLabel() const
{
    Text found;
    // The test stores the label itself, so the returned index is not needed. The nearest frame
    // with a "#" label wins, and within it the first such label.
    lastFrameWhere([&](auto& frame) {
        if (frame.hasLabels())
            for (auto label : frame.labels)
                if (found.isNull() && label.startsWith("#"))
                    found = label;
        return !found.isNull();
    });
    return found;
}

bool RaraClip::isCurrentFrameHasLabel(Text label) const
{
    return _currentFrame >= 0 && isFrameHasLabel(label, _currentFrame);
}

// The frame must be from 0 to totalFrames() - 1, because it is not limited here.
bool RaraClip::isFrameHasLabel(Text label, int frame) const { return frames()[frame]->hasLabel(label); }

// The frame of the label counts too. With the label on frame 5, the result is true on frames 5 and
// 9, and false on frame 4.
bool RaraClip::isAfterLabel(Text label) const
{
    return lastFrameWhere([&](auto& frame) { return frame.hasLabel(label); }) >= 0;
}

// ---- Client properties ----

void RaraClip::putClientProperty(Text key, Value value)
{
    // The record can be null until the first value is stored. The other property methods treat
    // null as an empty record.
    if (!_clientProperties)
        _clientProperties = make<Record>();
    _clientProperties->set(key, value);
}

Value RaraClip::getClientProperty(Text key, Value defaultValue) const
{
    return _clientProperties ? _clientProperties->get(key, defaultValue) : defaultValue;
}

bool RaraClip::containsClientProperty(Text key) const { return _clientProperties && _clientProperties->has(key); }

void RaraClip::removeClientProperty(Text key)
{
    if (_clientProperties)
        _clientProperties->remove(key);
}

// ---- Children ----

Ref<RaraClip> RaraClip::getRaraClipAt(int index) const { return Value(getChildAt(index)).to<Ref<RaraClip>>(); }

Ref<RaraClip> RaraClip::getRaraClip(Text instanceName) const
{
    return Value(getChildByName(instanceName)).to<Ref<RaraClip>>();
}

void RaraClip::removeAll() { removeChildren(); }

Ref<DisplayObject> RaraClip::fish(Text name) { return ContainerUtils::fish(this, name); }
Ref<RaraClip> RaraClip::fishRaraClip(Text instanceName) { return ContainerUtils_Gpu::fishRaraClip(this, instanceName); }
Ref<SmartButton> RaraClip::fishSmartButton(Text name, Function<void()> onClickedOnce)
{
    return ContainerUtils::fishSmartButton(this, name, onClickedOnce);
}
Ref<Object> RaraClip::fishSmartTextField(Text name) { return ContainerUtils::fishSmartTextField(this, name); }
Ref<List<Ref<RaraClip>>> RaraClip::fishRaraClips(Text name) { return ContainerUtils::fishRaraClips(this, name); }
Ref<List<Ref<RaraClip>>> RaraClip::fishClipsByIndex(Text prefix, int firstIndex)
{
    return ContainerUtils::fishClipsByIndex(this, prefix, firstIndex);
}

Ref<DisplayObject> RaraClip::hitTest(Point point)
{
    // The callback replaces the normal test completely. If it returns null, Container::hitTest()
    // is not tried.
    return hitTestCallback ? hitTestCallback(point) : Container::hitTest(point);
}

// ---- For the log ----

Text RaraClip::getFullyQualifiedName() const
{
    Text linkageName = _definition->linkageName();
    // A clip without a linkage name is identified by its number, as in
    // "screens::RaraClipDefinitionId=12".
    if (linkageName.isNull())
        return _pak->name() + "::RaraClipDefinitionId=" + _definition->definitionId();
    return _pak->name() + "::" + linkageName;
}

Text RaraClip::toStringSpecial() const
{
    // A clip named "close" gives, for example, "screens::Popup___close".
    return name().isNull() ? getFullyQualifiedName() : getFullyQualifiedName() + "___" + name();
}

void RaraClip::logMessage(Text message)
{
    Text linkageName = _definition->linkageName();
    logger.info("RaraClip '{0}' ({1}definitionId={2}) says: {3}", name(),
        linkageName.isNull() ? "" : linkageName + ", ", _definition->definitionId(), message);
}
