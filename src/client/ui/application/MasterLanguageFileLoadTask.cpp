/*
 * Sets the shared master strings, either from a downloaded file or to an empty set. executeImpl()
 * asks the aspect hook which of the two it is, and use() parses the file's text.
 */
#include "ui/application/MasterLanguageFileLoadTask.h"

#include "common/utils/AspectHooks.h"
#include "localization/LanguageFileParser.h"
#include "platform/log/Log.h"

static constinit Log logger(MasterLanguageFileLoadTask::record);

void MasterLanguageFileLoadTask::executeImpl(Ref<ExecutionContext>)
{
    // Only the answer false leads to a download. Any other answer skips the file.
    bool skip = notifyAspect<"MasterLanguageFileLoadTask.run", Value>(this) != Value(false);
    if (!skip) {
        download("Downloading Master Language File ",
            "gpu/${brand_or_core}/localization/master-localized-strings.l11n.properties");
        return;
    }
    // Later lookups then find an empty set, not one from an earlier run.
    LocalizedStrings::setMaster(make<LocalizedStrings>());
    dispatchComplete();
}

void MasterLanguageFileLoadTask::use(Ref<Bytes> file)
{
    logger.info("Master Language File downloaded {0} bytes, parsing...", file->size());
    LocalizedStrings::setMaster(make<LanguageFileParser>(file->text())->parse());
    logger.info("Master Language File parsed successfully");
}
