#pragma once

#include "common/gui/Destroyable.h"
#include "platform/display/Container.h"

class HashMap;
class IPlayable;
class IReelSpin3D;
class ReelSymbolDefinition;
class SlotReelViewLayoutDefinition;
class SymbolId;

// One symbol on a reel, from when it comes in above until it leaves below. It shows a still picture, and makes its
// animated clip only when asked to play. Wins are painted over it, not by it.
class ReelSymbol : public Container, public virtual Destroyable {
    CLASS()
public:
    // Empty until gotoBlur() or createBitmap().
    ReelSymbol(Ref<ReelSymbolDefinition> symbolDef, int reelNumber, int stripIndex,
        Ref<SlotReelViewLayoutDefinition> definition);

    // ---- Still pictures ----
    void createBitmap();
    void gotoBlur();
    void gotoBitmapIfOnBlur();

    // ---- Animations; each does nothing when the art lacks it ----
    void gotoOnStop();
    void playStopWhenAnticipationPossible();
    // Waits for the end of the one above.
    void gotoAnticipation();
    void stopAnticipation();
    void gotoAndPlayIfExist(Text label);
    // Made at that label when there is none yet.
    Ref<IPlayable> getPlayable(Text frameLabel = nullptr);
    // When its reel comes to rest with it in view.
    PROPERTY Ref<Signal<Ref<ReelSymbol>>> onReelSymbolStopping();

    // ---- What it shows ----
    PROPERTY Ref<DisplayObject> content() const { return _content; }
    void changeContent(Ref<DisplayObject> newContent, std::optional<Point> point = {});
    Ref<SymbolId> getSymbolId() const { return symbolId; }
    void changeSymbolId(Ref<ReelSymbolDefinition> symbolDefinition, bool changeContentToBitmap = true);

    // ---- The curve of the reel ----
    PROPERTY void setSpin3D(Ref<IReelSpin3D> spin3D) { _spin3D = std::move(spin3D); }
    void setY(double y) override;
    // Gives an overlay the same shape.
    void threeDfyObjectByReelSymbol(Ref<DisplayObject> container, bool ignoreX = false);

    PROPERTY Ref<SlotReelViewLayoutDefinition> definition() const { return _definition; }
    // Free for features and machines.
    PROPERTY Ref<HashMap> properties();

    void destroy() override;
    Text toString() const override;

    Ref<SymbolId> symbolId;
    Ref<ReelSymbolDefinition> symbolDef;
    int reelNumber;
    int stripIndex;
    // The reels neither set nor read it.
    double yOffset = 0;

protected:
    void replaceContent(Ref<DisplayObject> newContent);

private:
    void showStill(const Text& label);
    void onStopAnimationComplete();
    void startAnticipation();
    // Answers whether the clip ends its loop by itself.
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
