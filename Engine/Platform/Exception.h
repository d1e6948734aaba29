#pragma once

#include <exception>
#include <memory>
#include <stdexcept>
#include <string>

namespace Engine {

class CallStack;

/// An error that remembers where it was made, and what error led to it.
class Exception : public std::runtime_error {
public:
    explicit Exception(const std::string& message, std::exception_ptr inner = nullptr);

    std::string Message() const { return what(); }
    const std::exception_ptr& Inner() const { return _inner; }
    virtual std::string StackTrace() const;
    virtual std::string ToString() const;  // type, message, inner error, stack trace

private:
    std::exception_ptr _inner;
    std::shared_ptr<const CallStack> _madeAt;  // shared by copies: copying an exception must not fail
};

// What any failure says of itself, also one that is no Exception.
std::string MessageOf(const std::exception_ptr& failure);
std::string StackTraceOf(const std::exception_ptr& failure);  // empty when it has none
std::string TypeAndMessage(const std::exception& failure);
std::string ToString(const std::exception& failure);
std::string ToString(const std::exception_ptr& failure);

class ArgumentException : public Exception {
public:
    explicit ArgumentException(const std::string& message, std::string argument = {})
        : Exception(message), _argument(std::move(argument)) {}
    const std::string& Argument() const { return _argument; }

private:
    std::string _argument;
};
class MissingArgumentException : public ArgumentException {
public:
    explicit MissingArgumentException(const std::string& argument, const std::string& message = {})
        : ArgumentException(message.empty() ? "The argument \"" + argument + "\" is missing." : message, argument) {}
};
class RangeException : public ArgumentException {
    using ArgumentException::ArgumentException;
};
class FileNotFoundException : public Exception {
public:
    FileNotFoundException(const std::string& message, std::string path) : Exception(message), _path(std::move(path)) {}
    const std::string& Path() const { return _path; }

private:
    std::string _path;
};

// Others differ only in their type.
struct IndexException : Exception {
    using Exception::Exception;
};
struct FormatException : Exception {
    using Exception::Exception;
};
struct CastException : Exception {
    using Exception::Exception;
};
struct DuplicateKeyException : Exception {
    using Exception::Exception;
};
struct MissingKeyException : Exception {
    using Exception::Exception;
};
struct MissingComponentException : Exception {
    using Exception::Exception;
};
struct MissingReferenceException : Exception {
    using Exception::Exception;
};
struct NotImplementedException : Exception {
    using Exception::Exception;
};
struct NotSupportedException : Exception {
    using Exception::Exception;
};
struct InvalidOperationException : Exception {
    using Exception::Exception;
};
struct DirectoryNotFoundException : Exception {
    using Exception::Exception;
};
struct FileException : Exception {
    using Exception::Exception;
};  // whatever else goes wrong with a file
struct CancelledException : Exception {
    using Exception::Exception;
};

}  // namespace Engine
