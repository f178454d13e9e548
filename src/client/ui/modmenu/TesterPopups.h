#pragma once

#include "ui/stickerAlbum/CustomizedPopup.h"

class SimpleList;

// A title, and a list to choose from.
class TesterListPopup : public BaseMessagePopup {
    CLASS()
public:
    explicit TesterListPopup(Text title);

protected:
    virtual Ref<ListBase> items() = 0;
    virtual Text labelOf(Value item) = 0;
    virtual bool isMarked(Value) { return false; }
    // The list is drawn anew afterwards.
    virtual void choose(Value item) = 0;

    void showImpl() override;
    void popupHidden() override;

private:
    void init();

    const Text _title;
    Ref<SimpleList> _list;
};

// Chooses among the patches that the login offers. They count from the next one.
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

// Sets the balance of any currency.
class ChangeCurrencyPopup : public TesterListPopup {
    CLASS()
public:
    ChangeCurrencyPopup() : TesterListPopup("Change a balance") {}

protected:
    Ref<ListBase> items() override;
    Text labelOf(Value item) override;
    void choose(Value item) override;
};

// Leads to the game's page in the social network.
class FacebookLikePopup : public CustomizedPopup {
    CLASS()
public:
    FacebookLikePopup();
};
