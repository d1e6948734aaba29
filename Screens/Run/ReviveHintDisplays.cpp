/*
 * Fills the hint panels from a ReviveHintInfo. Each SetData first writes the header and
 * description that come with the info, then downcasts it to learn whether there is more to show,
 * such as faces. The score display may write its texts a second time: at once when there is no
 * rival, or later, when his name has come.
 */
#include "Screens/Run/ReviveHintDisplays.h"

#include "App/Texts/LocalizationHelper.h"
#include "Engine/Platform/Format.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"
#include "RunnerCore/Run/ReviveHints.h"
#include "Screens/Settings/ProfileImageLoaderWidget.h"

#include <algorithm>

namespace QARVO::Dunrail {

using Player = std::shared_ptr<const Meta::MetaPlayer>;

// Without a player the image keeps whatever it showed before.
static void ShowFace(const Engine::Ref<ProfileImageLoaderWidget>& image, const Player& player) {
    if (player)
        image->SetData(player, ProfileImageSize::Big, true);
}

void BaseReviveHintDisplay::Write(const std::string& header, const std::string& description) {
    _headerText->SetText(header);
    _descriptionText->SetText(description);
}
void BaseReviveHintDisplay::SetData(const ReviveHintInfo& info) { Write(info.HeaderText, info.DescriptionText); }

void ScoreReviveHintDisplay::SetData(const ReviveHintInfo& info) {
    BaseReviveHintDisplay::SetData(info);
    // Another kind of info gives null here, and the texts written above simply stay.
    const auto* const milestone = dynamic_cast<const ReviveScoreMilestoneInfo*>(&info);
    if (!milestone || !info.HintData)
        return;
    // A missing milestone and a milestone without a player count the same: nobody is left to beat.
    const Player rival = milestone->NextMilestone ? milestone->NextMilestone->Player : nullptr;
    if (!rival)
        return Write(LocalizationHelper::GetString(info.HintData->MilestoneReachedHeadlineTextKey),
                     LocalizationHelper::GetString(info.HintData->MilestoneReachedDescritionTextKey));
    // Faces need exactly two slots. With any other number they are left out, but the rival is
    // still described.
    if (_profileImages.size() == 2) {
        ShowFace(_profileImages[0], milestone->PlayerMetaPlayer);
        ShowFace(_profileImages[1], rival);
    }
    DescribeRival(*milestone);
}
/// His name may have to be asked for.
void ScoreReviveHintDisplay::DescribeRival(const ReviveScoreMilestoneInfo& info) {
    // A rival at 12500 against a high score of 12000 leaves 500 points. If the high score is
    // already past his, 0 is shown instead of a negative number.
    const auto missing = std::max<std::int64_t>(0, info.NextMilestone->Score - info.PlayerHighScore);
    // All it needs goes in as parameters, because a coroutine keeps those in its own frame, while
    // captures would die with this temporary lambda. The display may be gone when the name
    // arrives, hence the test of self after the wait.
    Engine::Detach([](Engine::Ref<ScoreReviveHintDisplay> self, std::shared_ptr<Meta::MetaPlayer> rival,
                      std::string header, std::string text,
                      std::int64_t points) -> Engine::Task<void> {
        co_await rival->GetName();
        if (self)
            self->Write(header, Engine::Format(text, LocalizationHelper::ToFormattedNumber(points),
                                               LocalizationHelper::GetPlayerName(rival->Name)));
    }(Engine::Ref(this), std::const_pointer_cast<Meta::MetaPlayer>(info.NextMilestone->Player), info.HeaderText,
                                           LocalizationHelper::GetString(info.HintData->DescritionTextKey), missing));
}

void DailyChallengeReviveHintDisplay::SetData(const ReviveHintInfo& info) {
    BaseReviveHintDisplay::SetData(info);
    // Other infos get their texts, but no face.
    if (const auto* const challenge = dynamic_cast<const DailyChallengeMilestoneInfo*>(&info))
        ShowFace(_profileImage, challenge->PlayerMetaPlayer);
}

void Describe(Engine::TypeBuilder<BaseReviveHintDisplay>& type) {
    type.Base<Engine::Component>()
        .Field<&BaseReviveHintDisplay::_headerText>()
        .Field<&BaseReviveHintDisplay::_descriptionText>();
}
void Describe(Engine::TypeBuilder<ScoreReviveHintDisplay>& type) {
    type.Base<BaseReviveHintDisplay>().Field<&ScoreReviveHintDisplay::_profileImages>();
}
void Describe(Engine::TypeBuilder<DailyChallengeReviveHintDisplay>& type) {
    type.Base<BaseReviveHintDisplay>().Field<&DailyChallengeReviveHintDisplay::_profileImage>();
}
static const Engine::Described<BaseReviveHintDisplay> baseReviveHintDisplay;
static const Engine::Described<ScoreReviveHintDisplay> scoreReviveHintDisplay;
static const Engine::Described<DailyChallengeReviveHintDisplay> dailyChallengeReviveHintDisplay;

}  // namespace QARVO::Dunrail
