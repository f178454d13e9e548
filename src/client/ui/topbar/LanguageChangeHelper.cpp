/*
 * Replaces placeholders in a text field at once and after each change of language, and can update
 * a whole tree of display objects to the current language. listen() connects a helper to the
 * model's signal, and removal from the stage disconnects it. Without a model, the text is filled
 * just once.
 */
#include "ui/topbar/LanguageChangeHelper.h"

#include "common/gui/StageHelper.h"
#include "common/gui/TextFieldWrapper.h"
#include "common/utils/VelocityStringUtils.h"
#include "pm/LocalizationPm.h"
#include "starpak/definition/starclip/RaraClipDefinition.h"
#include "starpak/ui/RaraClip.h"

Ref<LanguageChangeHelper> LanguageChangeHelper::updateTextField(
    Ref<Object> textField, Ref<MapBase> dictionary, int iterations)
{
    if (!textField)
        return nullptr;
    auto helper = make<LanguageChangeHelper>(textField, dictionary, iterations);
    helper->listen();
    return helper;
}

LanguageChangeHelper::LanguageChangeHelper(Ref<Object> textField, Ref<MapBase> dictionary, int iterations)
    : _textField(as<DisplayObject>(textField)), _dictionary(dictionary), _iterations(iterations)
{
    // For a wrapper, the field inside is used, because listen() has to watch a display object on
    // the stage.
    if (auto wrapper = as<TextFieldWrapper>(textField))
        _textField = wrapper->textField();
}

void LanguageChangeHelper::listen()
{
    StageHelper::onRemovedFromStage(_textField, {this, &LanguageChangeHelper::onRemovedFromStage});
    if (auto model = LocalizationPm::instance)
        model->languageChanged()->add(this, &LanguageChangeHelper::fill);
    fill();
}

void LanguageChangeHelper::onRemovedFromStage()
{
    if (auto model = LocalizationPm::instance)
        model->languageChanged()->remove(this, &LanguageChangeHelper::fill);
}

void LanguageChangeHelper::fill()
{
    auto field = as<ITextField>(TextFieldWrapper::wrap(_textField));
    // Works on the field's current text, where placeholders that were already filled are gone. The
    // text must therefore return to its template before languageChanged() is dispatched.
    field->setText(VelocityStringUtils::replace(field->text(), _dictionary, _iterations));
}

void LanguageChangeHelper::updateStageLocalizedComponents(Ref<Container> container)
{
    for (int i = 0; i < container->numChildren(); ++i) {
        auto child = container->getChildAt(i);
        // Clips are tested before plain containers, because a clip is a container too and would
        // otherwise miss its own update. Its children are visited even if it isn't localized
        // itself.
        if (auto clip = as<RaraClip>(child)) {
            if (clip->definition() && clip->definition()->isLocalized)
                clip->localizationChanged();
            updateStageLocalizedComponents(clip);
        } else if (auto text = as<ILocalizedDisplayObject>(child)) {
            text->localizationChanged();
        } else if (auto inner = as<Container>(child)) {
            updateStageLocalizedComponents(inner);
        }
    }
}
