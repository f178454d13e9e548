/*
 * Builds list popups in which a tester picks an entry, and a popup whose button leads to the
 * game's page in a social network. The base class initializes itself from the shared dialog
 * package, fills its list from items(), and asks labelOf() and isMarked() when it renders a row. A
 * touch goes to choose(), which either saves a changed selection and leaves the popup open, or
 * closes the popup and hands over to another dialog.
 */
#include "ui/modmenu/TesterPopups.h"

#include "Brand.h"
#include "common/gui/ContainerUtils.h"
#include "common/gui/GuiUtils.h"
#include "common/gui/SimpleList.h"
#include "common/utils/DateFormatUtils.h"
#include "common/utils/DestroyUtils.h"
#include "common/utils/NumberFormatUtils.h"
#include "data/app/ApplicationLoginResponse2.h"
#include "data/app/AssetPatch.h"
#include "data/currencies/Currency.h"
#include "pm/currencies/CurrencyPm.h"
#include "services/share/ShareService.h"
#include "starpak/ui/RaraClip.h"
#include "ui/application/demo/TesterActions.h"
#include "ui/application/lazy/LazyFeature.h"
#include "ui/currencies/CurrencyView.h"

TesterListPopup::TesterListPopup(Text title) : _title(title)
{
    _closePopupOnBackButton = true;
    _isDisposingRaraPakMedia = false;
}

void TesterListPopup::showImpl() { initOnRaraPakInGpu(TesterActions::kDialogsPackage, {this, &TesterListPopup::init}); }

void TesterListPopup::init()
{
    popup = GuiUtils::createClip("com.orvanta.TesterListPopup");
    ContainerUtils::updateSmartTextField(popup, "titleLabel", _title);
    addPopupClosingListener(popup->fish("closeButton"));
    _list = make<SimpleList>(popup->fishRaraClip("list"), items());
    _list->setRenderer({this, [this](Ref<RaraClip> row, Value item) {
                            ContainerUtils::updateSmartTextField(row, "label", labelOf(item));
                            row->fishRaraClip("background")->gotoAndStop(isMarked(item) ? "#Selected" : "#Unselected");
                        }});
    _list->selected->add(this, [this](Ref<SimpleListSelectionEvent> event) {
        choose(event->item);
        // choose() may have closed the popup, and then the list must not be touched any more.
        // Otherwise, the redraw makes the renderer call isMarked() again, so that a changed
        // selection becomes visible.
        if (!isClosing())
            _list->refresh();
    });
    ContainerUtils::setVisible(popup, "emptyLabel", _list->getEntryCount() == 0);
}

void TesterListPopup::popupHidden() { _list = DestroyUtils::destroy(_list); }

Ref<ListBase> AssetPatchListPopup::items()
{
    auto login = ApplicationLoginResponse2::instance();
    auto patches = make<List<Ref<AssetPatch>>>();
    // Without a login response or patches, the list stays empty and init() shows the empty label.
    // Entries of another type are dropped here, so the casts in the methods below can rely on the
    // type.
    if (login && login->patches)
        for (auto offered : login->patches)
            if (auto patch = as<AssetPatch>(offered))
                patches->push(patch);
    return patches;
}

Text AssetPatchListPopup::labelOf(Value item)
{
    auto patch = item.as<AssetPatch>();
    return patch->description + " (" + patch->author + ", " + DateFormatUtils::formatDate(patch->dateUpdated) + ")";
}

bool AssetPatchListPopup::isMarked(Value item)
{
    return AssetPatch::readSelectedPatchIds()->contains(item.as<AssetPatch>()->id);
}

void AssetPatchListPopup::choose(Value item)
{
    auto chosen = AssetPatch::readSelectedPatchIds();
    chosen->remove("");
    // remove() tells whether the id was there, which makes each touch a toggle. If "a" and "b" are
    // saved, touching "b" leaves "a", and touching it again appends "b".
    if (Text id = item.as<AssetPatch>()->id; !chosen->remove(id))
        chosen->push(id);
    AssetPatch::saveSelectedPatchIds(chosen);
}

Ref<ListBase> ChangeCurrencyPopup::items()
{
    // The filter below erases entries, so it has to work on a copy and not on the list that
    // CurrencyPm holds.
    auto currencies = CurrencyPm::instance->currencies()->copy();
    // Only buddy teams have gems and energy.
    if (!Brand::Mirtaz->isActive())
        std::erase_if(currencies->items(), [](auto& currency) { return currency->isGems() || currency->isEnergy(); });
    return currencies;
}

Text ChangeCurrencyPopup::labelOf(Value item)
{
    auto currency = item.as<Currency>();
    return currency->name + ": " + NumberFormatUtils::formatNumber(currency->balance());
}

void ChangeCurrencyPopup::choose(Value item)
{
    popupCloseRequest();
    CurrencyView::askForBalanceOf(item.as<Currency>());
}

FacebookLikePopup::FacebookLikePopup()
    : CustomizedPopup(LazyFeature::FacebookLikePopup->urlsAsStrings()->first(), "com.orvanta.FacebookLikePopup")
{
    closeButton()->closeButton("likeButton", [] { ShareService::instance->launchFacebookAppPage(); });
}
