/*
 * Each line is printed to stderr and then handed to the readers on the thread that wrote it. The
 * overloads for tags and exceptions build one LogLine and end in the virtual Write. Readers share
 * one list under a mutex, which is held only to copy or change it, never while a reader runs. The
 * views in a line point into the caller's strings, so a reader that keeps a line must copy its
 * text.
 */
#include "Engine/Platform/Log.h"

#include "Engine/EngineObject.h"
#include "Engine/Event.h"
#include "Engine/Platform/Exception.h"

#include <cstdio>
#include <mutex>
#include <vector>

namespace Engine {
namespace {

using Reader = std::function<void(const LogLine&)>;

class ConsoleLogger final : public Logger {
public:
    void Write(const LogLine& line) override {
        Print(line);
        // One flag per thread: a line logged by a reader stops after the console, while other
        // threads still reach their readers.
        thread_local bool isReading = false;
        if (isReading)
            return;
        isReading = true;
        // Clears the flag also when something other than a std::exception leaves the loop;
        // otherwise this thread's readers would get nothing more.
        struct End {
            ~End() { isReading = false; }
        } end;
        for (const auto& reader : Readers()) {
            try {
                (*reader)(line);
            } catch (const std::exception& failure) {
                WriteException(failure, "a reader of the log");
            }
        }
    }

    std::shared_ptr<void> Add(Reader reader) {
        auto held = std::make_shared<const Reader>(std::move(reader));
        const std::scoped_lock lock(_mutex);
        _readers.push_back(held);
        // A shared_ptr runs its deleter even for a null pointer, so dropping the last copy removes
        // the reader. Removal compares pointers, so a function added twice leaves one at a time.
        return {nullptr, [this, held](void*) {
                    const std::scoped_lock last(_mutex);
                    std::erase(_readers, held);
                }};
    }

private:
    // A copy, so readers may add or remove readers while being called. One removed meanwhile can
    // still get the current line.
    std::vector<std::shared_ptr<const Reader>> Readers() {
        const std::scoped_lock lock(_mutex);
        return _readers;
    }
    void Print(const LogLine& line) {
        // Indexed by LogType, so the order must follow the enum: Warning is 1 and gives "warning:
        // ".
        static constexpr const char* names[] = {"", "warning: ", "error: ", "error: "};
        std::string text = names[static_cast<int>(line.type)];
        text += line.text;
        if (line.context)
            text += " (" + line.context->Name() + ")";
        text += '\n';
        if (!line.stackTrace.empty())
            (text += line.stackTrace) += '\n';
        std::fwrite(text.data(), 1, text.size(), stderr);  // in one call: lines of threads don't mix
    }

    std::mutex _mutex;
    std::vector<std::shared_ptr<const Reader>> _readers;
};

ConsoleLogger& TheLog() {
    static auto* const log = new ConsoleLogger;  // outlives whoever logs at exit
    return *log;
}

}  // namespace

void Logger::Write(LogType type, std::string_view tag, std::string_view text, const EngineObject* context) {
    std::string tagged;
    if (!tag.empty()) {
        tagged.reserve(tag.size() + text.size() + 3);
        tagged.append("[").append(tag).append("] ").append(text);
    }
    // The line only views tagged, which therefore has to live until Write returns.
    Write({type, tag.empty() ? text : tagged, {}, context});
}
void Logger::WriteException(const std::exception& failure, std::string_view where) {
    const auto* ours = dynamic_cast<const Exception*>(&failure);
    const std::string trace = ours ? ours->StackTrace() : "";
    const std::string text = where.empty() ? TypeAndMessage(failure) : std::string(where) + ": " + failure.what();
    Write({LogType::Exception, text, trace, nullptr});
}
void Logger::WriteException(const std::exception_ptr& failure, std::string_view where) {
    try {
        // Rethrowing is how the held exception becomes readable; the pointer must not be null.
        std::rethrow_exception(failure);
    } catch (const std::exception& exception) {
        WriteException(exception, where);
    } catch (...) {
        WriteException(std::runtime_error("something that is no exception"), where);
    }
}

Logger& EngineLog() { return TheLog(); }
Subscription ReadLog(Reader reader) { return Subscription(TheLog().Add(std::move(reader))); }

}  // namespace Engine
