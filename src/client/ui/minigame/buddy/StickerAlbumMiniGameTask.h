#pragma once

#include "ui/minigame/buddy/BuddyMiniGameTask.h"

class FlyingClipTask;
class MiniGameData;
class RaraClip;
class StickerPack;
class StickerPackMiniGameData;

// Packs for a sticker album: they fly off, are opened at once, or wait to be collected.
class StickerAlbumMiniGameTask : public BuddyMiniGameTask {
    CLASS()
public:
    void setMiniGameData(Ref<MiniGameData> data) override;
    Ref<MiniGameData> gameData() override;
    void initImpl() override;
    void startGameImpl() override;
    Ref<List<Text>> getPakUrls() override;
    // The art of the pages on which the drawn stickers lie.
    Ref<List<Text>> findAdditionalPakUrls() const;
    void destroy() override;

protected:
    void grantImpl() override;

private:
    void showPackArt(Ref<RaraClip> art) const;
    void onAddedToStage();
    void onIntroductionComplete();
    void letPacksFly();
    void leave(bool opensAlbum);
    void onOutroductionComplete();
    void updateModel();

    Ref<StickerPackMiniGameData> _data;
    Ref<StickerPack> _pack;
    Ref<FlyingClipTask> _flyingPacks;
    bool _hasGlass = false, _isLeaving = false, _opensAlbum = false;
};
