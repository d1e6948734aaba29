#pragma once

#include "Engine/World.h"
#include "Foundation/EventChannel.h"

#include <gtest/gtest.h>

#include <initializer_list>
#include <map>

namespace QARVO::Dunrail {

/// A small world to play a rule in. An error line that no test asked for fails the test.
class TestWorld : public Engine::World {
public:
    using Fields = std::initializer_list<std::pair<std::string_view, Engine::Value>>;

    ~TestWorld() { EXPECT_EQ(Log, ExpectedErrors); }

    /// An object with one component, whose fields are filled by their content names before any hook runs.
    template <class T>
    T& Spawn(std::string name, Fields fields = {}) {
        Engine::SceneObject& object = CreateObject(std::move(name));
        object.SetActive(false);
        T& component = object.AddComponent<T>();
        for (const auto& [field, value] : fields) {
            const Engine::FieldInfo* info = Engine::Types::Of<T>().FindField(field);
            if (!info)
                throw std::runtime_error(Engine::Types::Of<T>().name + " has no field \"" +
                                         std::string(field) + "\"");
            info->type->set(reinterpret_cast<std::byte*>(&component) + info->offset, value);
        }
        object.SetActive(true);
        return component;
    }

    /// The channel of that name, made and counted from its first use on.
    Engine::Ref<Common::EventChannel> Channel(const std::string& name) {
        auto& channel = _channels[name];
        if (!channel) {
            channel = CreateData<Common::EventChannel>(name);
            channel->AddListener({channel.Get(), [this, name] { ++_raised[name]; }});
        }
        return channel;
    }
    int Raised(const std::string& name) { return _raised[name]; }

    void Run(float seconds) {
        for (float end = Engine::Time::Now() + seconds; Engine::Time::Now() < end;)
            Step(1.0f / 60.0f);
    }

    std::vector<std::string> ExpectedErrors;

private:
    std::map<std::string, Engine::Ref<Common::EventChannel>> _channels;
    std::map<std::string, int> _raised;
};

}  // namespace QARVO::Dunrail
