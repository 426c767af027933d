#pragma once

#include <csignal>
#include <cstdio>
#include <filesystem>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include <sys/wait.h>
#include <unistd.h>

namespace Quendel
{
/// Another process, whose standard output the test reads. It is killed with this object, and after two minutes: one
/// that hangs would hold up all tests, and their reports with it.
class TestProgram
{
public:
    /// One of the programs that are built beside the tests: `TestProgram({"campus", "--headless"})`
    explicit TestProgram(std::vector<std::string> words)
    {
        words[0] = std::filesystem::read_symlink("/proc/self/exe").replace_filename(words[0]);
        std::vector<char*> arguments;
        for (std::string& word : words)
            arguments.push_back(word.data());
        arguments.push_back(nullptr);
        Start([&] { execv(arguments[0], arguments.data()); });
    }
    /// A copy of the test that does only this. The test must not have other threads now.
    explicit TestProgram(const std::function<void()>& work) { Start(work); }
    TestProgram(const TestProgram&) = delete;

    ~TestProgram()
    {
        Reap(SIGKILL);
        fclose(_output);
    }

    /// Waits for the next line. Empty when there are no more.
    std::string ReadLine()
    {
        std::string line;
        int letter = 0;
        while ((letter = fgetc(_output)) != EOF && letter != '\n')
            line += static_cast<char>(letter);
        if (letter == EOF)
            End();
        return line;
    }

    /// Sends the signal, if any, and waits for the end. Returns the wait status: 0 if all went well.
    int End(int signal = 0)
    {
        Reap(signal);
        if (WIFSIGNALED(_status) && WTERMSIG(_status) == SIGALRM)
            throw std::runtime_error("a program that the test had started was still running after two minutes");
        return _status;
    }

private:
    static constexpr unsigned longestLife = 120; // seconds

    void Reap(int signal)
    {
        if (_process <= 0)
            return;
        kill(_process, signal);
        waitpid(std::exchange(_process, 0), &_status, 0);
    }

    void Start(const std::function<void()>& work)
    {
        int ends[2] = {};
        fflush(stdout);
        if (pipe(ends) != 0 || (_process = fork()) < 0)
            throw std::runtime_error("cannot start another process");
        if (_process == 0)
        {
            dup2(ends[1], STDOUT_FILENO);
            alarm(longestLife); // which also ends the program that takes this one's place
            [&]() noexcept { work(); }();
            _exit(1);
        }
        close(ends[1]);
        _output = fdopen(ends[0], "r");
    }

    pid_t _process = 0;
    int _status = -1;
    FILE* _output = nullptr;
};

/// Nobody but their owner can read the files in that folder.
inline bool IsPrivate(const std::string& folder)
{
    using std::filesystem::perms;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if ((entry.status().permissions() & (perms::group_all | perms::others_all)) != perms::none)
            return false;
    return true;
}
} // namespace Quendel
