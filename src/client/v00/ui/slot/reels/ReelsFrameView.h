/*
 * Declares the view that holds the reels of a slot machine together with their overlays, dimmer,
 * win layer and paylines. The reel view comes in through the constructor, and the accessors hand
 * out the parts kept in the private fields. ReelsManagerBase builds this view, listens to the
 * reels through slotReelView() and reads the grid from definition().
 */
#pragma once

#include "v00/ui/slot/reels/IReelsFrameView.h"

class IPaylinesViewBuilder;
class IReelSpin3D;
class RaraClip;
class SlotMachinePm;
class SpinProperties;
class Tween;

// Builds working reels in the frame that artists have drawn: measures the grid from the markers in the clip
// "reelsPlaceholder", and replaces that clip with the reels. It destroys the reels together with itself.
class ReelsFrameView : public Object, public virtual IReelsFrameView {
    CLASS()
public:
    // The builder of the paylines may be left out; ReelsManagerBase passes the one from
    // getPaylinesViewBuilder().
    ReelsFrameView(Ref<RaraClip> view, int reelCount, int lineCount, Ref<SlotMachinePm> slotPm,
        Ref<ISlotReelView> slotReelView, Ref<SpinProperties> spinProperties,
        Ref<IPaylinesViewBuilder> paylinesViewBuilder = nullptr);

    PROPERTY Ref<Container> view() override;
    PROPERTY Ref<ISlotReelView> slotReelView() override { return _slotReelView; }
    // The manager takes the number of reels, the places of the symbols and the optional spin3D
    // shapes from this definition.
    PROPERTY Ref<SlotReelViewLayoutDefinition> definition() override { return _definition; }

    PROPERTY Ref<Container> reelsOverlay() override { return _reelsOverlay; }
    PROPERTY Ref<Container> dimmerOverlay() override { return _dimmerOverlay; }
    Ref<WinPaintLayer> getWinPaintLayer() override;
    Ref<DisplayObject> getDimmer() override { return slotDimmer; }
    PROPERTY Ref<IPaylinesView> paylinesView() override { return _paylinesView; }
    Ref<ReelsClickableLayer> getReelsClickableLayer() override { return reelsClickableLayer; }

    void installDimmer(double durationSeconds = 0) override;
    void uninstallDimmer(double durationSeconds = 0) override;

    void clear(bool shouldUninstallDimmer = true) override;
    // Clears with false, so the dimmer isn't asked to go. ReelsManagerBase calls this each time it
    // installs a frame view.
    void test123() override { clear(false); }
    void destroy() override;

private:
    void readLayout(const Ref<RaraClip>& placeholder);
    Ref<List<Ref<IReelSpin3D>>> readShapes(const Ref<RaraClip>& placeholder) const;
    void placeReels(const Ref<RaraClip>& placeholder);
    Ref<Container> addOverlay(const Text& name, const Ref<DisplayObject>& below);
    void checkScale();
    void buildPaylines(const Ref<IPaylinesViewBuilder>& builder);

    Ref<RaraClip> _view;
    int reelCount;
    int lineCount;
    Ref<SlotMachinePm> slotPm;
    Ref<SlotReelViewLayoutDefinition> _definition;
    Ref<ISlotReelView> _slotReelView;
    Ref<DisplayObject> slotDimmer;
    Ref<Tween> dimmerTween;
    Ref<Container> _reelsOverlay;
    Ref<Container> _dimmerOverlay;
    Ref<ReelsClickableLayer> reelsClickableLayer;
    Ref<WinPaintLayer> winPaintLayer;
    Ref<IPaylinesView> _paylinesView;
};
