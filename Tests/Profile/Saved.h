/*
 * Saves the running profile, reads its folder again through a provider of its own, and compares
 * both profiles model by model as Json text. Since the second one is built from the files alone, a
 * change that never reached them shows as a difference.
 */
#pragma once

#include "Components/Json/JsonApi.h"
#include "Engine/Platform/Files.h"
#include "Profile/ProfileManager.h"
#include "Profile/Storage/ModelMigrators.h"
#include "Profile/Storage/ProfileLocalProvider.h"
#include "Profile/Storage/ProfileSaveProcessor.h"

#include <gtest/gtest.h>

namespace QARVO::Dunrail::Meta {

/// Whoever changes a model and tells nobody loses it at the end of the game.
inline void ExpectAllIsSaved() {
    ProfileManager& profiles = AppManagers::Profiles();
    profiles.ExecuteLocalSavePoint();
    while (profiles.HasPendingSaves()) {
        profiles.Update();
        ProfileSaveProcessor::WaitForWrites();
    }
    const auto files = std::make_shared<ProfileFiles>(Engine::Folders::Persistent() + "/profile");
    ProfileLocalProvider disk(files,
                              std::make_shared<const ModelStreamers>(files, std::make_shared<const ModelMigrators>()));
    ASSERT_TRUE(disk.Load());
    const std::unique_ptr<ProfileModel> saved = disk.Migrate();
    // The cast to const void* gives the address of the whole object, which is then serialized by
    // its Type(), so the fields of the derived models count too.
    const auto text = [](const ModelBase& model) {
        const std::string all = *Components::Json::JsonApi::Serialize(dynamic_cast<const void*>(&model), model.Type());
        return all.substr(all.find(','));  // behind the time of its last save
    };
    for (std::size_t i = 0; i < saved->Models().size(); ++i)
        EXPECT_EQ(text(*saved->Models()[i]), text(*ProfileManager::Current()->Models()[i]));
}

}  // namespace QARVO::Dunrail::Meta
