#include "platform/files/Directories.h"
#include "platform/files/File.h"

#include <filesystem>
#include <pwd.h>
#include <unistd.h>

// Returns the home folder from the user database, not from the environment. Nobody else may be able to write to it,
// because it stores the id that the player's account belongs to.
static std::string homeOfUser()
{
    const passwd* user = ::getpwuid(::getuid());
    return user && user->pw_dir && *user->pw_dir ? user->pw_dir : "/";
}

static std::string environment(const char* name, const std::string& otherwise)
{
    const char* value = std::getenv(name);
    return value && *value ? value : otherwise;
}

Ref<Directories> Directories::ofDesktop(Text program)
{
    std::error_code none;
    std::string home = environment("HOME", homeOfUser());
    auto found = make<Directories>();
    found->application = std::filesystem::read_symlink("/proc/self/exe", none).parent_path().string();
    found->storage = environment("XDG_DATA_HOME", home + "/.local/share") + "/" + program;
    found->cache = environment("XDG_CACHE_HOME", home + "/.cache") + "/" + program;
    found->documents = environment("XDG_DOCUMENTS_DIR", home + "/Documents");
    found->user = home;
    // An older version of the program, or somebody else, may have created the folders with access for everybody.
    for (auto& own : {found->storage, found->cache})
        std::filesystem::permissions(own.str(), std::filesystem::perms::owner_all, none);
    return found;
}
