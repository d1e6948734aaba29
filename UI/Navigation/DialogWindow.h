#pragma once

#include "UI/Navigation/Slice.h"

#include <functional>

namespace Engine {
class TextLabel;
}

namespace QARVO::Dunrail {

enum class UIDialogWindowType { Message, Choice };  // one button, or two
enum class UIDialogWindowResult { Positive, Negative };

/// What a dialog says, and who waits for its answer. Its texts are in the player's language already.
struct UIDialogWindowStateInfo : StateInfo {
    UIDialogWindowType DialogWindowType = UIDialogWindowType::Message;
    bool ShowCornerCloseButton = false;
    UIDialogWindowResult CornerCloseButtonResult = UIDialogWindowResult::Positive;
    std::string HeaderText;
    std::string ContentText;
    std::string PositiveButtonText;
    std::string NegativeButtonText;
    std::function<void(UIDialogWindowResult)> OnResultCallback;  // may be none
};

/// A message or a question. It goes back by itself, and answers once in its life: its slice must not be cached.
class UIDialogWindow : public Slice {
public:
    void PrepareShow() override;
    void UpdateContext() override;
    void UpdateSlice() override;

    // For its buttons.
    void HandleOnClickCornerCloseButton() { ReportResultAndClose(_cornerCloseResult); }
    void ReportPositiveResult() { ReportResultAndClose(UIDialogWindowResult::Positive); }
    void ReportNegativeResult() { ReportResultAndClose(UIDialogWindowResult::Negative); }

protected:
    virtual void SetDialogContentFromContext();
    void SetDialogContentFromStateInfo(const UIDialogWindowStateInfo& stateInfo);
    void CloseUnanswered() { _hasNothingToSay = true; }

private:
    friend void Describe(Engine::TypeBuilder<UIDialogWindow>& type);
    void ReportResultAndClose(UIDialogWindowResult dialogWindowResult);

    // Set in content.
    Engine::Ref<Engine::TextLabel> _headerText;
    Engine::Ref<Engine::TextLabel> _contentText;
    Engine::Ref<Engine::TextLabel> _positiveButtonText;
    Engine::Ref<Engine::TextLabel> _negativeButtonText;
    Engine::Ref<Engine::SceneObject> _cornerCloseButton;
    Engine::Ref<Engine::SceneObject> _negativeButton;

    UIDialogWindowResult _cornerCloseResult = UIDialogWindowResult::Positive;
    std::function<void(UIDialogWindowResult)> _onResultCallback;
    bool _reportedResult = false;
    bool _hasNothingToSay = false;  // it closes as soon as it can
};

/// The usual words on buttons.
struct UIDialogWindowHelper {
    static constexpr const char* OkKey = "ui.common.ok";
    static constexpr const char* CancelKey = "ui.common.cancel";
    static constexpr const char* YesKey = "ui.common.yes";
    static constexpr const char* NoKey = "ui.common.no";
    static constexpr const char* LeaveKey = "ui.common.leave";
    static constexpr const char* StayKey = "ui.common.stay";
    static std::string DefaultOKText();
    static std::string DefaultCancelText();
    static std::string DefaultYesText();
    static std::string DefaultNoText();
    static std::string DefaultLeaveText();
    static std::string DefaultStayText();
};

}  // namespace QARVO::Dunrail
