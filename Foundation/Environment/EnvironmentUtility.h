/*
 * Gathers what the program can ask about its surroundings: platform, thread, command line and
 * environment variables. EnvironmentVariables holds the names, and the getters of
 * EnvironmentUtility pass them through Get to one lookup. Everything is static, so no object is
 * needed.
 */
#pragma once

#include <optional>
#include <string>

namespace QARVO::Components::Base {

struct BaseEnvironment {
    static bool IsRunningUnitTests() { return _isRunningUnitTests; }

private:
    // Inline, so all files that include this header share one flag.
    static inline bool _isRunningUnitTests = false;
};

}  // namespace QARVO::Components::Base

namespace QARVO::Components::Utilities {

enum class ActiveTargetPlatform { Unknown = 0, Android = 1, iOS = 2, Standalone = 3 };

/// What the build machine tells of a build.
struct EnvironmentVariables {
    // Each name needs its own asterisk, as the one before the first name doesn't carry over to the
    // rest.
    static constexpr const char *BASE_XCODE_DEVELOPER_PATH = "BASE_XCODE_DEVELOPER_PATH", *PATH = "PATH",
                                *BUILD_NUMBER = "BUILD_NUMBER", *BUILD_ID = "BUILD_ID", *BUILD_URL = "BUILD_URL",
                                *NODE_NAME = "NODE_NAME", *JOB_NAME = "JOB_NAME", *BUILD_TAG = "BUILD_TAG",
                                *JENKINS_URL = "JENKINS_URL", *EXECUTOR_NUMBER = "EXECUTOR_NUMBER",
                                *JAVA_HOME = "JAVA_HOME", *WORKSPACE = "WORKSPACE", *SVN_REVISION = "SVN_REVISION",
                                *CVS_BRANCH = "CVS_BRANCH", *GIT_COMMIT = "GIT_COMMIT", *GIT_URL = "GIT_URL",
                                *GIT_BRANCH = "GIT_BRANCH";
};

/// How and where the program runs. Nothing uses it yet.
struct EnvironmentUtility {
    // The constant hides the enum of the same name inside this struct, so the enum has to be
    // reached through its namespace.
    static constexpr auto ActiveTargetPlatform = Utilities::ActiveTargetPlatform::Android;
    // Not derived from the constant above: change both together.
    static constexpr const char* ActiveTargetPlatformString = "android";

    static bool IsMainThread();
    static bool IsBatchMode();  // the command line has "-batchmode"
    static bool IsRunningUnitTests() { return Base::BaseEnvironment::IsRunningUnitTests(); }

    static bool HasEnvironmentVariable(const char* name);  // an empty one counts as none
    // Unlike HasEnvironmentVariable, this tells an empty variable from a missing one: the first
    // gives empty text, the second no value.
    static std::optional<std::string> GetEnvironmentVariable(const char* name);
    static void SetEnvironmentVariable(const char* name, const std::optional<std::string>& value);

    // These read the environment anew at each call and give no value where the variable isn't set.
    static std::optional<std::string> BuildNumber() { return Get(EnvironmentVariables::BUILD_NUMBER); }
    static std::optional<std::string> Workspace() { return Get(EnvironmentVariables::WORKSPACE); }
    static std::optional<std::string> Path() { return Get(EnvironmentVariables::PATH); }
    static std::optional<std::string> GitCommit() { return Get(EnvironmentVariables::GIT_COMMIT); }
    static std::optional<std::string> GitBranch() { return Get(EnvironmentVariables::GIT_BRANCH); }

private:
    static std::optional<std::string> Get(const char* name) { return GetEnvironmentVariable(name); }
};

}  // namespace QARVO::Components::Utilities
