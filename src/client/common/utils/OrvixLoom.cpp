#include "common/utils/OrvixLoom.h"

#include "common/utils/Base64.h"
#include "common/utils/HostVarsManager.h"

Text OrvixLoom::weave(Text text)
{
    Text key = HostVarsManager::getString("receiptScramblingKey");
    auto letters = (key ? key : Text("kWqBzTnRfXoLdV")).utf16();
    auto units = text.utf16();
    // The letters of the key are used in turn, starting with the last one.
    for (size_t i = 0; i < units.size(); ++i)
        units[i] = char16_t(units[i] + letters[(i + letters.size() - 1) % letters.size()]);
    return Base64::encode(make<Bytes>(Text::ofUtf16(units).view()));
}
