// Runs each test in a process of its own, so that a test can't affect others, and a crash only fails one test. Some
// more tests run at the same time than there are cores, or as many as the environment variable TEST_JOBS says.
//
// The output of a test is written to the folder test-logs next to this program. Each test has a folder for temporary
// files, which is removed when the test has ended.

#include "InstallGame.h"
#include "runtime/Runtime.h"
#include "tests/journeys/Journey.h"

#include <gtest/gtest.h>

#include <csignal>
#include <fcntl.h>
#include <filesystem>
#include <fnmatch.h>
#include <fstream>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

Class::List testClasses();

namespace fs = std::filesystem;

// How many seconds a test may take. Long runs (see Journey::runLength) have no limit.
constexpr int kTimeLimit = 900;

static fs::path logOf(std::string test)
{
    std::ranges::replace(test, '/', '-');
    if (const char* seed = std::getenv("SEED"))
        test += std::string("-") + seed;
    return fs::read_symlink("/proc/self/exe").parent_path() / "test-logs" / (test + ".txt");
}

// Prints the failures of a test, and the properties that it has recorded.
struct Reporter : testing::EmptyTestEventListener {
    explicit Reporter(std::string test) : test(std::move(test)) {}

    void OnTestPartResult(const testing::TestPartResult& part) override
    {
        if (part.failed())
            dprintf(out, "FAILED %s at %s:%d\n%s\n", test.c_str(), part.file_name() ? part.file_name() : "",
                part.line_number(), part.message());
    }
    void OnTestEnd(const testing::TestInfo& info) override
    {
        // Free the objects that the test has released.
        turn([] {});
        for (int i = 0; i < info.result()->test_property_count(); ++i) {
            auto& property = info.result()->GetTestProperty(i);
            dprintf(out, "%s: %s\n", property.key(), property.value());
        }
    }

    std::string test;
    int out = dup(STDOUT_FILENO);
};

static int run(const std::string& test)
{
    auto& listeners = testing::UnitTest::GetInstance()->listeners();
    delete listeners.Release(listeners.default_result_printer());
    listeners.Append(new Reporter(test));
    int log = open(logOf(test).c_str(), O_CREAT | O_WRONLY | O_TRUNC, 0644);
    dup2(log, STDOUT_FILENO);
    dup2(log, STDERR_FILENO);
    close(log);
    GTEST_FLAG_SET(filter, test);
    return RUN_ALL_TESTS();
}

static bool isJourney(const std::string& test) { return test.find("Journey") != std::string::npos; }

// Returns the tests that match one of the patterns, which are separated by ":". After a "-", there are patterns of
// tests to leave out.
static std::vector<std::string> testsMatching(const std::string& filter)
{
    auto matches = [](const std::string& name, const std::string& patterns) {
        std::istringstream each(patterns);
        for (std::string pattern; std::getline(each, pattern, ':');)
            if (fnmatch(pattern.c_str(), name.c_str(), 0) == 0)
                return true;
        return false;
    };
    size_t minus = std::min(filter.find('-'), filter.size());
    std::string wanted = minus ? filter.substr(0, minus) : "*",
                unwanted = filter.substr(minus + (minus < filter.size()));
    std::vector<std::string> names;
    auto& all = *testing::UnitTest::GetInstance();
    for (int i = 0; i < all.total_test_suite_count(); ++i)
        for (int j = 0; j < all.GetTestSuite(i)->total_test_count(); ++j) {
            auto& test = *all.GetTestSuite(i)->GetTestInfo(j);
            std::string name = std::string(test.test_suite_name()) + "." + test.name();
            if (matches(name, wanted) && !matches(name, unwanted))
                names.push_back(name);
        }
    // Journeys start first, because they take longest.
    std::ranges::stable_partition(names, isJourney);
    return names;
}

// Explains that no test matches. If the filter is the name of a file, this also lists the filters that select its
// tests.
static void reportNoMatch(const std::string& filter)
{
    std::printf("No test matches \"%s\".\n", filter.c_str());
    std::string file = filter.substr(0, filter.find_first_of(".*"));
    auto& all = *testing::UnitTest::GetInstance();
    for (int i = 0; i < all.total_test_suite_count(); ++i)
        if (auto& suite = *all.GetTestSuite(i); fs::path(suite.GetTestInfo(0)->file()).stem() == file)
            std::printf("The tests in %s.cpp match \"%s.*\".\n", file.c_str(), suite.name());
}

static void tellOfCrash(const std::string& test, int status)
{
    std::ifstream log(logOf(test));
    std::vector<std::string> lines;
    for (std::string line; std::getline(log, line);)
        lines.push_back(line.substr(0, 300));
    std::printf("FAILED %s: %s, after\n", test.c_str(), WIFSIGNALED(status) ? strsignal(WTERMSIG(status)) : "it ended");
    for (size_t i = lines.size() - std::min<size_t>(lines.size(), 12); i < lines.size(); ++i)
        std::printf("    %s\n", lines[i].c_str());
}

// The name of the folder contains the process id of this run.
static fs::path newTemporaryFolder()
{
    std::string path = (fs::temp_directory_path() / ("test-" + std::to_string(getpid()) + "-XXXXXX")).string();
    return mkdtemp(path.data());
}

// Removes the folders of runs that were killed before they could do that themselves.
static void removeFoldersOfKilledRuns()
{
    std::error_code ignored;
    for (auto& entry : fs::directory_iterator(fs::temp_directory_path(), ignored)) {
        pid_t run = 0;
        int end = 0;
        std::string name = entry.path().filename().string();
        bool isOurs = std::sscanf(name.c_str(), "test-%d-%*6c%n", &run, &end) == 1 && size_t(end) == name.size();
        if (isOurs && kill(run, 0) != 0 && errno == ESRCH)
            fs::remove_all(entry.path(), ignored);
    }
}

// Ends the process of a test without destroying global objects, which takes longer than many tests. Sanitizers need to
// see them destroyed, because they look for leaks afterwards.
[[noreturn]] static void endNow(int result)
{
#if __has_feature(address_sanitizer)
    std::exit(result);
#else
    std::fflush(nullptr);
    _exit(result);
#endif
}

static volatile std::sig_atomic_t isInterrupted = false;

int main(int count, char** arguments)
{
    // The tests expect numbers such as 25,000, whatever language this computer uses.
    setenv("LC_ALL", "C", 1);
    testing::InitGoogleTest(&count, arguments);
    if (GTEST_FLAG_GET(list_tests))
        return RUN_ALL_TESTS();
    installGame();
    Class::know(testClasses());
    fs::create_directories(logOf("").parent_path());
    std::setvbuf(stdout, nullptr, _IOLBF, 0);
    auto tests = testsMatching(GTEST_FLAG_GET(filter));
    if (tests.empty()) {
        reportNoMatch(GTEST_FLAG_GET(filter));
        return 1;
    }
    // This lets a debugger follow the test.
    if (std::getenv("TEST_IN_PLACE") && tests.size() == 1)
        return run(tests[0]);

    if (std::ranges::count_if(tests, isJourney) > 1)
        Journey::prepare();

    const int failure = 77;
    // Tests also wait for the disk, and other tests can use the cores meanwhile.
    size_t jobs = std::thread::hardware_concurrency() * 5 / 4;
    if (const char* wanted = std::getenv("TEST_JOBS"))
        jobs = std::stoul(wanted);
    struct Running {
        std::string test;
        fs::path temporaryFolder;
    };
    std::map<pid_t, Running> running;
    std::vector<std::string> failed;
    // Ctrl+C also ends the running tests. Wait for them, and remove their folders.
    std::signal(SIGINT, [](int) { isInterrupted = true; });
    removeFoldersOfKilledRuns();
    for (size_t next = 0; (next < tests.size() && !isInterrupted) || !running.empty();) {
        if (next < tests.size() && !isInterrupted && running.size() < std::max<size_t>(jobs, 1)) {
            auto folder = newTemporaryFolder();
            pid_t child = fork();
            if (child == 0) {
                std::signal(SIGINT, SIG_DFL);
                // If the run is killed, end this test, too, because nobody would remove its folder.
                prctl(PR_SET_PDEATHSIG, SIGKILL);
                setenv("TMPDIR", folder.c_str(), 1);
                alarm(std::getenv("LONG_RUN") ? 0 : kTimeLimit);
                endNow(run(tests[next]) == 0 ? 0 : failure);
            }
            running[child] = {tests[next++], folder};
            continue;
        }
        int status = 0;
        auto [test, folder] = running.extract(wait(&status)).mapped();
        std::error_code ignored;
        fs::remove_all(folder, ignored);
        if (status != 0)
            failed.push_back(test);
        if (status != 0 && (WIFSIGNALED(status) || WEXITSTATUS(status) != failure))
            tellOfCrash(test, status);
    }
    for (auto& test : failed)
        std::printf("failed: %s\n", logOf(test).c_str());
    std::printf("%zu passed, %zu failed\n", tests.size() - failed.size(), failed.size());
    return failed.empty() && !isInterrupted ? 0 : 1;
}
