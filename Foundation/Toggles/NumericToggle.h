/*
 * Holds a number, an on/off switch and a message, each beside an original to which it can return.
 * Initialize sets both halves of each pair. From then on SetValue changes the current number alone
 * and, through OnChanged, decides whether the message is to be shown. Reset copies the originals
 * back. The base class handles all that does not depend on the number's type and asks the template
 * for the comparison.
 */
#pragma once

#include <string>

namespace QARVO::Components::Utilities::Data {

struct IChangeable {
    virtual ~IChangeable() = default;
    virtual void OnChanged() = 0;
};

/// A number that can be switched on, and that knows whether it is still as it was. Nothing uses it yet.
class NumericToggle : public IChangeable {
public:
    static constexpr const char* DefaultMessage = "(Default)";
    static constexpr int UnsetInt = -1;

    bool IsEnabled() const { return _isEnabled; }
    void SetIsEnabled(bool isEnabled) { _isEnabled = isEnabled; }
    bool IsEnabledOriginal() const { return _isEnabledOriginal; }
    // Changes what Reset goes back to, not the current switch.
    void SetIsEnabledOriginal(bool isEnabled) { _isEnabledOriginal = isEnabled; }
    const std::string& InspectorMessage() const { return _inspectorMessage; }
    void SetInspectorMessage(std::string message) { _inspectorMessage = std::move(message); }
    const std::string& InspectorMessageOriginal() const { return _inspectorMessageOriginal; }
    void SetInspectorMessageOriginal(std::string message) { _inspectorMessageOriginal = std::move(message); }
    bool ShowInspectorMessage() const { return _showInspectorMessage; }  // while the value is the first one
    void SetShowInspectorMessage(bool show) { _showInspectorMessage = show; }

    virtual bool IsOriginalValue() const = 0;
    // Runs on each SetValue, even with an equal value. After Initialize with 5, SetValue(7) clears
    // the flag and SetValue(5) sets it.
    void OnChanged() override { _showInspectorMessage = IsOriginalValue(); }

protected:
    void Start(bool isEnabled, const std::string& message) {
        _isEnabled = _isEnabledOriginal = isEnabled;
        _inspectorMessage = _inspectorMessageOriginal = message;
    }
    void GoBack() {
        _isEnabled = _isEnabledOriginal;
        _inspectorMessage = _inspectorMessageOriginal;
    }

private:
    bool _isEnabled = false;
    bool _isEnabledOriginal = false;
    std::string _inspectorMessage = DefaultMessage;
    std::string _inspectorMessageOriginal = DefaultMessage;
    // Neither Start nor GoBack touches this, so it stays false until OnChanged or its setter runs.
    bool _showInspectorMessage = false;
};

template <class T>
class NumericToggleOf final : public NumericToggle {
public:
    NumericToggleOf() = default;
    NumericToggleOf(T value, bool isEnabled, const std::string& inspectorMessage) {
        Initialize(value, isEnabled, inspectorMessage);
    }
    void Initialize(T value, bool isEnabled, const std::string& message) {
        _value = _valueOriginal = value;
        Start(isEnabled, message);
    }

    T Value() const { return _value; }
    void SetValue(T value) {
        _value = value;
        OnChanged();
    }
    // Compares exactly, so a float that comes back by arithmetic with a rounding error does not
    // count as original.
    bool IsOriginalValue() const override { return _value == _valueOriginal; }

    void Reset() {  // tells nobody
        _value = _valueOriginal;
        GoBack();
    }
    void SoftReset() { Reset(); }

private:
    // Both start at -1, converted to T, so a toggle made without arguments already counts as
    // original.
    T _value = UnsetInt;
    T _valueOriginal = UnsetInt;
};
using NumericFloatToggle = NumericToggleOf<float>;
using NumericIntToggle = NumericToggleOf<int>;

}  // namespace QARVO::Components::Utilities::Data
