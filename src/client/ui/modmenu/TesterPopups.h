#pragma once

#include "ui/stickerAlbum/CustomizedPopup.h"

class SimpleList;

// Base class of tester popups with a title and a list to choose from.
class TesterListPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit TesterListPopup(Text title);

protected:
    virtual Ref<ListBase> items() = 0;
    virtual Text labelOf(Value item) = 0;
    virtual bool isMarked(Value) { return false; }
    // Does what the item stands for. Called when the tester touches it. The list is redrawn afterwards.
    virtual void choose(Value item) = 0;

    void showImpl() override;
    void popupHidden() override;

private:
    void init();

    const Text _title;
    Ref<SimpleList> _list;
};

// Lets a tester choose asset patches, which are files that replace parts of the game's art. The server offers them, and
// they are applied at the next start.
class AssetPatchListPopup : public TesterListPopup {
    CLASS()
public:
    AssetPatchListPopup() : TesterListPopup("Patches, from the next start") {}

protected:
    Ref<ListBase> items() override;
    Text labelOf(Value item) override;
    bool isMarked(Value item) override;
    void choose(Value item) override;
};

// Lets a tester set the balance of any currency.
class ChangeCurrencyPopup : public TesterListPopup {
    CLASS()
public:
    ChangeCurrencyPopup() : TesterListPopup("Change a balance") {}

protected:
    Ref<ListBase> items() override;
    Text labelOf(Value item) override;
    void choose(Value item) override;
};

// Asks the player to like the game, and opens its page in the social network.
class FacebookLikePopup : public CustomizedPopup {
    CLASS()
public:
    FacebookLikePopup();
};
