#pragma once

#include "common/gui/Destroyable.h"
#include "platform/display/Container.h"

class HashMap;
class IPlayable;
class IReelSpin3D;
class ReelSymbolDefinition;
class SlotReelViewLayoutDefinition;
class SymbolId;

// One symbol on a reel, from its appearance at the top until it leaves at the bottom. It displays a still picture, and
// creates its animated clip only when it has to play. Wins are painted above the reels, not by this class.
class ReelSymbol : public Container, public virtual Destroyable {
    CLASS()
public:
    // Creates a symbol that shows nothing until gotoBlur() or createBitmap() is called.
    ReelSymbol(Ref<ReelSymbolDefinition> symbolDef, int reelNumber, int stripIndex,
        Ref<SlotReelViewLayoutDefinition> definition);

    // ---- Still pictures ----
    void createBitmap();
    void gotoBlur();
    void gotoBitmapIfOnBlur();

    // ---- Animations. Each function does nothing if the symbol has no such animation ----
    void gotoOnStop();
    void playStopWhenAnticipationPossible();
    // Plays the symbol's animation for the time in which other reels spin longer to raise the suspense (anticipation).
    // If the stop animation is still playing, waits for its end.
    void gotoAnticipation();
    void stopAnticipation();
    void gotoAndPlayIfExist(Text label);
    // Returns the animated clip. If there is none yet, creates it at `frameLabel`.
    Ref<IPlayable> getPlayable(Text frameLabel = nullptr);
    // Dispatched when the reel stops while this symbol is visible.
    PROPERTY Ref<Signal<Ref<ReelSymbol>>> onReelSymbolStopping();

    // ---- The displayed content ----
    PROPERTY Ref<DisplayObject> content() const { return _content; }
    void changeContent(Ref<DisplayObject> newContent, std::optional<Point> point = {});
    Ref<SymbolId> getSymbolId() const { return symbolId; }
    void changeSymbolId(Ref<ReelSymbolDefinition> symbolDefinition, bool changeContentToBitmap = true);

    // ---- The distortion that makes the reel look curved ----
    PROPERTY void setSpin3D(Ref<IReelSpin3D> spin3D) { _spin3D = std::move(spin3D); }
    void setY(double y) override;
    // Distorts a container that lies over this symbol in the same way as the symbol, so that both look curved.
    void threeDfyObjectByReelSymbol(Ref<DisplayObject> container, bool ignoreX = false);

    PROPERTY Ref<SlotReelViewLayoutDefinition> definition() const { return _definition; }
    // Data that features and machines store for this symbol.
    PROPERTY Ref<HashMap> properties();

    void destroy() override;
    Text toString() const override;

    Ref<SymbolId> symbolId;
    Ref<ReelSymbolDefinition> symbolDef;
    int reelNumber;
    int stripIndex;
    // A value that scripts can use. The reels neither set nor read it.
    double yOffset = 0;

protected:
    void replaceContent(Ref<DisplayObject> newContent);

private:
    void showStill(const Text& label);
    void onStopAnimationComplete();
    void startAnticipation();
    // Tells the symbol's clip whether to repeat its animation for anticipation (other reels spin longer to raise the
    // suspense). Returns false if the clip doesn't support this.
    bool tellAnticipationLoop(bool running);
    void dropContent();

    Ref<DisplayObject> _content;
    Ref<SlotReelViewLayoutDefinition> _definition;
    Ref<IPlayable> _playable;
    Ref<HashMap> _properties;
    Ref<Signal<Ref<ReelSymbol>>> _onReelSymbolStopping;
    Ref<IReelSpin3D> _spin3D;
    bool isStopAnimationPlaying = false;
    bool isDuringAnticipationHighlight = false;
    bool hasBlurFrame = false;
    bool _anticipationWaits = false;
};
