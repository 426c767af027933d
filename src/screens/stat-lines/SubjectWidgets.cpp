/*
 * Lets the player filter by subject, and paints or fills in subject parts. A button's click
 * reaches the bar through the handler bound in Awake; OnElementSelected compares it with the last
 * pick, moves the highlight by way of Pick, then tells the listeners. SelectFilter enters the same
 * path from code. The two display widgets hold no selection: they turn a stat type into colours,
 * labels or numbers when called.
 */
#include "screens/stat-lines/SubjectWidgets.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/data/Text.h"
#include "ui/UITools.h"

namespace Quendel
{
const Registered<SubjectFilterElement> subjectFilterElement;
const Registered<SubjectFilterWidget> subjectFilterWidget;
const Registered<StatColorApplicatorWidget> statColorApplicatorWidget;
const Registered<SimpleAcademicStatsDisplayerWidget> simpleAcademicStatsDisplayerWidget;

void SubjectFilterElement::Describe(Fields& fields)
{
    TavrinButton::Describe(fields);
    ParseAttribute(fields, "type", [this](const std::string& name) { type = ToStat(name); });
    fields("highlightedGroup", _highlightedGroup).Optional("tabHolderImage", _tabHolderImage);
    UI::DescribeColor(*this, fields, "holdingColor", _holdingColor);
    UI::DescribeColor(*this, fields, "notHoldingColor", _notHoldingColor);
}

void SubjectFilterElement::OnClickDown()
{
    TavrinButton::OnClickDown();
    if (_tabHolderImage)
        _tabHolderImage->SetColor(_holdingColor);
}

void SubjectFilterElement::OnClickUp()
{
    TavrinButton::OnClickUp();
    if (_tabHolderImage)
        _tabHolderImage->SetColor(_notHoldingColor);
}

void SubjectFilterWidget::Describe(Fields& fields)
{
    fields("subjectFilterElements", _subjectFilterElements);
}

void SubjectFilterWidget::Awake()
{
    for (SubjectFilterElement* element : _subjectFilterElements)
        element->onClick.Call(this, [this, element] { OnElementSelected(*element); });
}

void SubjectFilterWidget::SelectFilter(eStatType type)
{
    // A type that no element has changes nothing and tells nobody.
    for (SubjectFilterElement* element : _subjectFilterElements)
        if (element->type == type && element != _lastSubjectFilterElement)
            OnElementSelected(*element);
}

void SubjectFilterWidget::OnElementSelected(SubjectFilterElement& element)
{
    // Compared before Pick overwrites the last element; afterwards a first touch would look like a
    // second one.
    const bool again = &element == _lastSubjectFilterElement;
    Pick(again ? nullptr : &element);
    onSubjectFilterElementSelected(again ? eStatType::Unknown : element.type);
}

void SubjectFilterWidget::Pick(SubjectFilterElement* picked)
{
    _lastSubjectFilterElement = picked;
    // With null no element matches, so all highlights go out.
    for (SubjectFilterElement* element : _subjectFilterElements)
        element->SetSelected(element == picked);
}

void StatColorApplicatorWidget::Describe(Fields& fields)
{
    fields("images", _images)("labels", _labels);
}

void StatColorApplicatorWidget::SetStat(eStatType stat, bool setLabelsWithType)
{
    const std::string& id = ToStringLower(stat);
    const Color color = theme.GetAssociatedColor("career_" + id);
    // May be null; the colour is still applied then, and the labels keep their text.
    const TavrinStatStaticModel* row = object.Services().Get<TavrinStatStaticModelsService>().FindStatStaticModel(id);
    for (Image* image : _images)
        image->SetColor(color);
    for (Text* label : _labels)
    {
        label->SetColor(color);
        if (setLabelsWithType && row)
            label->SetLabel("UI_" + ToUpper(row->nameKey) + "_STAT");
    }
}

void SimpleAcademicStatsDisplayerWidget::Describe(Fields& fields)
{
    // For Techs the part is `techsLabel`. The lookup creates the map entry, and std::map keeps its
    // address when later ones are added.
    for (const eStatType subject : GetAcademicStats())
        fields(ToStringLower(subject) + "Label", _labels[subject]);
}

void SimpleAcademicStatsDisplayerWidget::SetStats(const StatModels& stats)
{
    // Plain digits, so 1000 reads "1000", while the overload for providers keeps their own format.
    for (const auto& [id, stat] : stats)
        Show(ToStat(id), std::to_string(stat.value));
}

void SimpleAcademicStatsDisplayerWidget::SetStats(const StatProviders& providers)
{
    for (const auto& provider : providers)
        Show(provider->GetStatType(), provider->GetAmount());
}

void SimpleAcademicStatsDisplayerWidget::Show(eStatType stat, const std::string& amount)
{
    // The test comes before the lookup, since `_labels[stat]` would add an empty entry for a type
    // that has no label.
    if (IsAcademic(stat))
        _labels[stat]->SetText(amount);
}
} // namespace Quendel
