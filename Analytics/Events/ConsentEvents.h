#pragma once

#include "Analytics/AnalyticsDataEvent.h"
#include "Profile/Models/DataConsentModel.h"

namespace QARVO::Dunrail::Meta {

/// The player told his age.
class AgeDefinedDataEvent final : public AnalyticsDataEvent {
public:
    AgeDefinedDataEvent() : AnalyticsDataEvent("age_gate") {}
    AgeDefinedDataEvent& Configure(int age) {
        Clear();
        AddParameter("age", age);
        return *this;
    }
};

/// His answer, or that he is too young to be asked.
class DataConsentEvent final : public AnalyticsDataEvent {
public:
    DataConsentEvent() : AnalyticsDataEvent("data_consent") {}
    DataConsentEvent& Configure(ConsentStatus status) {
        Clear();
        if (status == ConsentStatus::Default || status == ConsentStatus::NotAsked)
            AddParameter("outcome", std::string("NotAsked"));
        else if (status == ConsentStatus::Given || status == ConsentStatus::Refused)
            AddParameter("outcome", std::string(status == ConsentStatus::Given ? "Given" : "Refused"));
        return *this;
    }
};

/// What he did with the notice about his data: "TermsOfUse", "PrivacyPolicy" or "Confirm".
class DataHandlingEvent final : public AnalyticsDataEvent {
public:
    DataHandlingEvent() : AnalyticsDataEvent("data_handling") {}
    DataHandlingEvent& Configure(const std::string& action) {
        Clear();
        AddParameter("action", action);
        return *this;
    }
};

/// The phone asks whether the game may track him.
class ATTPromptShow final : public AnalyticsDataEvent {
public:
    ATTPromptShow() : AnalyticsDataEvent("att_prompt_show") {}
};
class ATTPromptResponse final : public AnalyticsDataEvent {
public:
    ATTPromptResponse() : AnalyticsDataEvent("att_prompt_response") {}
    ATTPromptResponse& Configure(int status) {
        Clear();
        AddParameter("outcome", status);
        return *this;
    }
};

}  // namespace QARVO::Dunrail::Meta
