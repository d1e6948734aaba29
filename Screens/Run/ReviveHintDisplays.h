#pragma once

#include "Engine/Component.h"
#include "GameData/Records/RunConfiguration.h"

#include <memory>
#include <vector>

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

class ProfileImageLoaderWidget;
struct DailyChallengeMilestoneInfo;
struct ReviveHintInfo;
struct ReviveScoreMilestoneInfo;

/// Says on the revive screen what is so near that going on pays.
class BaseReviveHintDisplay : public Engine::Component {
public:
    virtual void SetData(const ReviveHintInfo& info);

protected:
    void Write(const std::string& header, const std::string& description);

private:
    friend void Describe(Engine::TypeBuilder<BaseReviveHintDisplay>& type);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _headerText;
    Engine::Ref<Engine::TextLabel> _descriptionText;
};
void Describe(Engine::TypeBuilder<BaseReviveHintDisplay>& type);

/// Somebody is only a little ahead.
class ScoreReviveHintDisplay final : public BaseReviveHintDisplay {
public:
    void SetData(const ReviveHintInfo& info) override;

private:
    friend void Describe(Engine::TypeBuilder<ScoreReviveHintDisplay>& type);
    void DescribeRival(const ReviveScoreMilestoneInfo& info);

    std::vector<Engine::Ref<ProfileImageLoaderWidget>> _profileImages;  // set in content: the player, his rival
};

/// The next prize of the day's challenge is near.
class DailyChallengeReviveHintDisplay final : public BaseReviveHintDisplay {
public:
    void SetData(const ReviveHintInfo& info) override;

private:
    friend void Describe(Engine::TypeBuilder<DailyChallengeReviveHintDisplay>& type);
    Engine::Ref<ProfileImageLoaderWidget> _profileImage;  // set in content
};

struct ReviveHintWidgetMapping {
    Meta::Data::ReviveHintType HintType = Meta::Data::ReviveHintType::None;
    Engine::Ref<BaseReviveHintDisplay> HintDisplay;
};

}  // namespace QARVO::Dunrail
