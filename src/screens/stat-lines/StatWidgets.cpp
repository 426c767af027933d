/*
 * Draws stat lines from their providers, singly, in a panel of up to three, or in panels for a
 * teacher. SetData only hands over the providers; the texts and pictures change with Refresh,
 * which has to follow it and must not come before it. In the filtered panel one line at a time is
 * lit, and its amount travels from the line through the panel to whoever listens there.
 */
#include "screens/stat-lines/StatWidgets.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/data/Text.h"
#include "ui/UIAnimations.h"
#include "ui/UITools.h"

namespace Quendel
{
namespace
{
const Registered<StatElementWidget> statElementWidget;
const Registered<FilteredStatElementWidget> filteredStatElementWidget;
const Registered<StatsDisplayerWidget> statsDisplayerWidget;
const Registered<TeacherStatsPanelWidget> teacherStatsPanelWidget;
const Registered<TeacherFilteredStatsPanelWidget> teacherFilteredStatsPanelWidget;

constexpr float NON_VAULT_EXCEPTION_WIDTH = 356, VAULT_EXCEPTION_WIDTH = 675;
constexpr size_t MAX_STAT_WIDGETS = 3;

// Accepts a missing label, since the layouts may leave labels out. An empty text switches the
// whole object off, and the next text that isn't empty switches it on again.
void ShowUnlessEmpty(Text* label, const std::string& text)
{
    if (!label)
        return;
    label->SetText(text);
    label->object.SetActive(!text.empty());
}
} // namespace

void StatElementWidget::Describe(Fields& fields)
{
    fields.Optional("rectTransform", _rectTransform).Optional("iconImage", _iconImage);
    fields.Optional("titleLabel", _titleLabel).Optional("amountLabel", _amountLabel);
    fields.Optional("nextAmountLabel", _nextAmountLabel);
}

void StatElementWidget::SetData(std::shared_ptr<StatProvider> provider)
{
    _statProvider = std::move(provider);
    // The vault's line is wider than the others. The width is set both ways, because a widget may
    // be given another stat later.
    if (_rectTransform)
        _rectTransform->SetWidth(StatType() == eStatType::Vault ? VAULT_EXCEPTION_WIDTH : NON_VAULT_EXCEPTION_WIDTH);
}

void StatElementWidget::Refresh()
{
    // The provider is used unchecked from here on, so SetData must have run with one.
    if (_iconImage)
        UI::ShowPicture(*_iconImage, _statProvider->GetIconPath());
    if (_titleLabel)
        _titleLabel->SetText(_statProvider->GetName());
    ShowUnlessEmpty(_amountLabel, _statProvider->GetAmount());
    ShowUnlessEmpty(_nextAmountLabel, _statProvider->GetNextAmount());
}

void StatElementWidget::Empty()
{
    // Icon and title stay as they were, and the provider is kept, so a Refresh brings the amounts
    // back.
    ShowUnlessEmpty(_amountLabel, "-");
    ShowUnlessEmpty(_nextAmountLabel, "");
}

void FilteredStatElementWidget::Describe(Fields& fields)
{
    StatElementWidget::Describe(fields);
    fields("highlightGroup", _highlightGroup)("filteredIconImage", _filteredIconImage);
    fields.Optional("filteredAmountLabel", _filteredAmountLabel);
}

void FilteredStatElementWidget::SetFilter(bool filter)
{
    _isFiltered = filter;
    _highlightGroup->SetActive(filter);
    // Switching the light off announces nothing; listeners hear only of the line that is lit.
    if (!filter)
        return;
    // The number is taken from the shown text, so "1,000" becomes 1000. A text without digits,
    // such as "-", counts as 0.
    std::string digits = _statProvider->GetAmount(); // a subject goes up to "1,000"
    std::erase_if(digits, [](char letter) { return letter < '0' || letter > '9'; });
    onFiltered(static_cast<int>(ParseInteger(digits).value_or(0)));
}

void FilteredStatElementWidget::Refresh()
{
    StatElementWidget::Refresh();
    // The lit copies of icon and amount are left alone while they are out of sight, so SetFilter
    // has to come before Refresh.
    if (!_isFiltered)
        return;
    UI::ShowPicture(*_filteredIconImage, _statProvider->GetIconPath());
    ShowUnlessEmpty(_filteredAmountLabel, _statProvider->GetAmount());
}

void StatsDisplayerWidget::Describe(Fields& fields)
{
    fields("statWidgets", _statWidgets);
}

void StatsDisplayerWidget::Refresh()
{
    // The layout must have at least three widgets, or `at` throws. With two providers the third
    // line is switched off, and providers after the third aren't shown.
    for (size_t i = 0; i < MAX_STAT_WIDGETS; ++i)
    {
        StatElementWidget& line = *_statWidgets.at(i);
        line.object.SetActive(i < _statProviders.size());
        if (i < _statProviders.size())
        {
            line.SetData(_statProviders[i]);
            line.Refresh();
        }
    }
}

void StatsDisplayerWidget::Empty()
{
    for (StatElementWidget* line : _statWidgets)
        line->Empty();
}

void TeacherStatsPanelWidget::Describe(Fields& fields)
{
    fields.Optional("canvasGroup", _canvasGroup)("widgets", _widgets);
}

void TeacherStatsPanelWidget::SetData(const StatProviders& providers)
{
    for (size_t i = 0; i < _widgets.size(); ++i)
        _widgets[i]->SetData(providers.at(i));
}

void TeacherStatsPanelWidget::Refresh()
{
    for (StatElementWidget* line : _widgets)
        line->Refresh();
}

void TeacherStatsPanelWidget::Fade(bool in)
{
    if (!_canvasGroup)
        return;
    // Completing the previous fade lets its last callback run now, so it can't switch
    // `interactable` on in the middle of the new one.
    _sequence.Complete();
    // Sets the start of the fade, whatever the group looked like before.
    _canvasGroup->alpha = in ? 0 : 1;
    _canvasGroup->interactable = false;
    _sequence = UI::Sequence(*this)
                    .Append(in ? UIAnimations::FadeIn(*_canvasGroup) : UIAnimations::FadeOut(*_canvasGroup))
                    .AppendCallback([this] { _canvasGroup->interactable = true; });
}

void TeacherFilteredStatsPanelWidget::Describe(Fields& fields)
{
    fields("statElements", _statElements);
}

void TeacherFilteredStatsPanelWidget::SetData(const StatProviders& providers, eStatType teacherMainStat)
{
    // Kept as the stat to light when Refresh is given no filter.
    _teacherMainStat = teacherMainStat;
    for (size_t i = 0; i < _statElements.size(); ++i)
    {
        _statElements[i]->SetData(providers.at(i));
        // Passes a line's amount on, so that a listener needs to know only the panel and not its
        // lines.
        _statElements[i]->onFiltered.Call(this, [this](int amount) { onFiltered(amount); });
    }
}

void TeacherFilteredStatsPanelWidget::Refresh(eStatType filterType)
{
    // Unknown stands for no filter. If the teacher's main stat is Techs, the Techs line is lit
    // then.
    const eStatType lit = filterType == eStatType::Unknown ? _teacherMainStat : filterType;
    for (FilteredStatElementWidget* line : _statElements)
    {
        // The filter is set first because the line's Refresh reads it. The lit line announces its
        // amount on each call, even if it was lit before.
        line->SetFilter(line->StatType() == lit);
        line->Refresh();
    }
}

void TeacherFilteredStatsPanelWidget::ClearFilters()
{
    // No Refresh is needed, as this only puts out the highlight.
    for (FilteredStatElementWidget* line : _statElements)
        line->SetFilter(false);
}
} // namespace Quendel
