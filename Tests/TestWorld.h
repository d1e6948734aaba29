#pragma once

#include "Engine/World.h"
#include "Foundation/Events/EventChannel.h"
#include "Foundation/Systems/DataAssetSystem.h"
#include "GameData/GameDataManager.h"
#include "Tests/ErrorLog.h"
#include "Tests/TestFolders.h"

#include <gtest/gtest.h>

#include <initializer_list>
#include <map>

namespace QARVO::Dunrail {

struct WithErrorLog {
    ErrorLog errors;
};

/// A small world to play a rule in. An error line that no test asked for fails the test, also one that the
/// end of the world brings up. What the game writes goes into folders of the test's own.
class TestWorld : private TestFolders, public WithErrorLog, public Engine::World {
public:
    /// Game data in which every record is there, and empty.
    TestWorld() {
        const auto data = std::make_shared<Meta::Data::DunrailGameData>();
        for (const Engine::FieldInfo& part : Engine::Types::Of<Meta::Data::DunrailGameData>().fields)
            part.type->point(part.In(data.get()), part.type->record()->MakeShared());
        Meta::GameDataManager::Instance().SetDataObject(data, "", false);
    }

    /// What content would set: plain values, references, or a list of exactly the field's type.
    struct Setting {
        template <class T>
        Setting(std::string_view field, T value)
            : name(field), apply([value](const Engine::FieldInfo& info, void* place) {
                  if constexpr (std::constructible_from<Engine::Value, const T&>)
                      if (info.type->set) {
                          info.type->set(place, value);
                          return;
                      }
                  *static_cast<T*>(place) = value;  // a record or a list
              }) {}

        std::string_view name;
        std::function<void(const Engine::FieldInfo&, void*)> apply;
    };
    using Fields = std::initializer_list<Setting>;

    /// An object with one component, whose fields are filled by their content names before any hook runs.
    template <class T>
    T& Spawn(std::string name, Fields fields = {}) {
        Engine::SceneObject& object = CreateObject(std::move(name));
        object.SetActive(false);
        T& component = object.AddComponent<T>();
        Fill(component, fields);
        object.SetActive(true);
        return component;
    }

    /// A data object with its fields, as content would have it.
    template <class T>
    T& Data(std::string name, Fields fields = {}) {
        auto& data = static_cast<T&>(BeginData(Engine::Types::Of<T>(), std::move(name)));
        Fill(data, fields);
        EnableData(data);
        return data;
    }

    /// Lets the things of this world find a system.
    void Provide(Engine::Ref<Common::DataAssetSystem> system) {
        Spawn<Common::SystemProvider>("Systems", {{"_systems", std::vector{std::move(system)}}});
    }

    /// Fills fields by their content names.
    template <class T>
    static void Fill(T& object, Fields fields) {
        for (const Setting& setting : fields) {
            const Engine::FieldInfo* info = Engine::Types::Of<T>().FindField(setting.name);
            if (!info)
                throw std::runtime_error(Engine::Types::Of<T>().name + " has no field \"" + std::string(setting.name) +
                                         "\"");
            setting.apply(*info, reinterpret_cast<std::byte*>(&object) + info->offset);
        }
    }

    /// The channel of that name, made and counted from its first use on.
    Engine::Ref<Common::EventChannel> Channel(const std::string& name) {
        auto& channel = _channels[name];
        if (!channel) {
            channel = FindData<Common::EventChannel>(name);  // content may have it
            if (!channel)
                channel = CreateData<Common::EventChannel>(name);
            channel->AddListener({channel.Get(), [this, name] { ++_raised[name]; }});
        }
        return channel;
    }
    int Raised(const std::string& name) { return _raised[name]; }

    void Run(float seconds) {
        for (double end = Engine::Time::Now() + seconds; Engine::Time::Now() < end;)
            Step(1.0f / 60.0f);
    }

private:
    std::map<std::string, Engine::Ref<Common::EventChannel>> _channels;
    std::map<std::string, int> _raised;
};

}  // namespace QARVO::Dunrail
