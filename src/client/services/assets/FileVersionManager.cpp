/*
 * Answers which version of a file the server offers and where to download it. Versions are read
 * from the latest login response at each call and not stored, so an answer can change between two
 * calls. The address settings, in contrast, are read once when the object is created.
 */
#include "services/assets/FileVersionManager.h"

#include "OrvixEnvironment.h"
#include "common/ApplicationRestartSignal.h"
#include "common/utils/AspectHooks.h"
#include "common/utils/HostVarsManager.h"
#include "common/utils/UrlUtils.h"
#include "data/app/ApplicationLoginResponse.h"

void FileVersionManager::init()
{
    _instance = make<FileVersionManager>();
    notifyAspect<"FileVersionManager.init">();
}

FileVersionManager::FileVersionManager()
    : localFileMode(OrvixEnvironment::current->isLabMode()
          && HostVarsManager::getBoolean("fileVersionManager.localFileModeEnabled", true)),
      localFileBase(HostVarsManager::getString("staticApplicationUrl")),
      cloudBaseUrl(HostVarsManager::getCloudAssetsUrl())
{
    // A restart just clears the static reference, so init() must run again before instance() is
    // used.
    ApplicationRestartSignal::signal()->addOnce(this, &FileVersionManager::destroyByContext);
}

// Uses the latest application login, which can change at any time.
static double versionOf(const Text& path)
{
    auto response = ApplicationLoginResponse::response;
    return response && response->applicationDeployment ? response->applicationDeployment->getVersion(path) : -1;
}

bool FileVersionManager::hasFileVersion(Text path)
{
    auto replaced = notifyAspect<"FileVersionManager.hasFileVersion", bool>(path);
    // A version of -1 stands for an unknown file, and also for a missing login response or
    // deployment.
    return replaced ? *replaced : versionOf(path) != -1;
}

Text FileVersionManager::getFileVersion(Text path)
{
    double version = versionOf(path);
    // Callers should ask hasFileVersion() first, as MobileAssetsHelper does.
    if (version == -1)
        throw Error("Missing Application Remote File: " + path);
    return Text::of(version);
}

Text FileVersionManager::getDownloadLink(Text relativePath, Text version)
{
    if (auto replaced = notifyAspect<"FileVersionManager.getDownloadLink", Text>(this, relativePath, version))
        return *replaced;
    // The local address doesn't contain the version, unlike the cloud's file name.
    if (localFileMode)
        return localFileBase + "/local-file/" + relativePath;
    return cloudBaseUrl + UrlUtils::convertToCloudFileName(relativePath, version);
}
