/*
 * Writes a description into two text labels and switches off the second label's object when there
 * is no smaller line.
 */
#include "UI/Looks/DescriptionTextPair.h"

#include "Engine/SceneObject.h"
#include "Engine/Types.h"
#include "Engine/Ui/TextLabel.h"

namespace QARVO::Dunrail {

void DescriptionTextPairContainer::SetTexts(const DescriptionTextPair& textPair) {
    // Both labels are used without a check, so they must be set before this is called.
    _mainText->SetText(textPair.MainText);
    if (textPair.SubText.empty())
        _subText->Object().SetActive(false);
    else
        _subText->SetText(textPair.SubText);
}

static void Describe(Engine::TypeBuilder<DescriptionTextPair>& type) {
    type.Field<&DescriptionTextPair::MainText>().Field<&DescriptionTextPair::SubText>();
}
// Not static, unlike the one above: the friend declaration in the class has already given it
// external linkage.
void Describe(Engine::TypeBuilder<DescriptionTextPairContainer>& type) {
    type.Base<Engine::Component>()
        .Field<&DescriptionTextPairContainer::_mainText>()
        .Field<&DescriptionTextPairContainer::_subText>();
}
static const Engine::Described<DescriptionTextPair> pair;
static const Engine::Described<DescriptionTextPairContainer> container;

}  // namespace QARVO::Dunrail
