/*
 * Edits a time through five pairs of buttons, with date as the only state. Each step converts date
 * to local fields, changes one of them, converts back and shows all fields again. The caller reads
 * approved and date after the popup has closed.
 */
#include "ui/application/demo/KV_DateTimeChooser.h"

#include "common/gui/ContainerUtils.h"
#include "common/gui/SmartButton.h"
#include "platform/data/DateFields.h"
#include "starpak/ui/RaraClip.h"

static constexpr struct {
    const char* name;
    int DateFields::* value;
} kFields[] = {{"year", &DateFields::year}, {"month", &DateFields::month}, {"day", &DateFields::day},
    {"hour", &DateFields::hours}, {"minute", &DateFields::minutes}};

KV_DateTimeChooser::KV_DateTimeChooser(Ref<RaraClip> clip, double time) : date(time)
{
    popup = clip;
    // The button names are put together from the table, as "year" + "Up", and each button carries
    // its field index and +1 or -1.
    for (int field = 0; field < int(std::size(kFields)); ++field)
        for (auto [way, by] : {std::pair{"Up", 1}, {"Down", -1}})
            clip->fishSmartButton(Text(kFields[field].name) + way)
                ->clicked()
                ->add(this, &KV_DateTimeChooser::step, field, by);
    clip->fishSmartButton("applyButton")->clicked()->addOnce(this, &KV_DateTimeChooser::end, true);
    clip->fishSmartButton("closeButton")->clicked()->addOnce(this, &KV_DateTimeChooser::end, false);
    showFields();
}

void KV_DateTimeChooser::step(int field, int by)
{
    auto fields = DateFields::local(date);
    fields.*kFields[field].value += by;
    // The fields are shown from the converted date, not from the raw sum.
    date = fields.fromLocal();
    showFields();
}

void KV_DateTimeChooser::showFields()
{
    for (auto& field : kFields)
        ContainerUtils::setText(popup, field.name, Text::of(DateFields::local(date).*field.value));
}

void KV_DateTimeChooser::end(bool isApproved)
{
    // Set before closing, so that listeners to the closing can read it. The steps change date even
    // if the tester does not approve.
    approved = isApproved;
    closePopup();
}
