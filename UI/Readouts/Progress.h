#pragma once

#include "Engine/Component.h"

namespace QARVO::Dunrail {

/// A value between two ends, which bars show.
class Progress : public Engine::Component {
public:
    bool IsInitializeOnAwake() const { return _isInitializeOnAwake; }
    float MinimumValue() const { return _minimumValue; }
    float MaximumValue() const { return _maximumValue; }
    bool IsWholeNumbers() const { return _isWholeNumbers; }
    bool UpdateVisualsOnValueChanged() const { return _updateVisualsOnValueChanged; }
    void SetMinimumValue(float value) { _minimumValue = value; }
    void SetMaximumValue(float value) { _maximumValue = value; }
    void SetUpdateVisualsOnValueChanged(bool updates) { _updateVisualsOnValueChanged = updates; }

    float Value() const { return _value; }
    void Set(float input);
    float ValueNormalized() const;         // 0 to 1
    void SetValueNormalized(float value);  // a share of the maximum, also with a minimum above 0
    void UpdateVisuals(bool updateImmediate);

    virtual void Initialize() = 0;
    virtual void UpdateVisualsImmediate() = 0;
    virtual void UpdateVisualsAnimated() = 0;

protected:
    void OnCreated() override;

    bool _isInitialized = false;

private:
    friend void Describe(Engine::TypeBuilder<Progress>& type);

    // Set in content.
    bool _isInitializeOnAwake = false;
    float _minimumValue = 0.0f;
    float _maximumValue = 1.0f;
    bool _isWholeNumbers = false;  // no bar has it any more
    bool _updateVisualsOnValueChanged = false;
    float _value = 0.0f;
};
void Describe(Engine::TypeBuilder<Progress>& type);

}  // namespace QARVO::Dunrail
