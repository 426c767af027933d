#pragma once

#include "screens/draft/DraftWidgets.h"

namespace Quendel
{
class DraftSystem;
class InvestigationSystem;
class TavrinButton;
class WorkersSystem;

/// The hiring page of the teachers' menu: the candidates in a carousel, and the offer to the selected one.
class DraftSubMenu : public BaseWidget, public IPaginationScrollHandler
{
public:
    /// Deals the cards anew, and goes back to the first.
    void Refresh();
    /// The same in place of those before. A tap that was meant for them must not reach the new ones.
    void ShowNewCandidates();
    /// When there may be more or fewer teachers, desks for them, or prestige. The selected card and its offer stay.
    void RefreshChances();
    void RefreshCountdowns();
    /// None without candidates.
    AvailableTeacherDraftWidget* GetFirstAvailableTeacherDraftWidget() const;

    void OnScroll() override { HideTabs(); }
    void OnSelect(int index) override;

private:
    void Describe(Fields& fields) override;
    void InitializeInternal() override;
    void DisposeInternal() override;
    void SubscribeToEventsInternal() override;

    void HideTabs();
    void Select(DraftCandidateController* candidate);
    CanvasGroup& TabFor(const DraftCandidateController& candidate) const;
    bool IsResearchLeftForDesks() const;
    void RefreshTeachersCount();
    void RefreshOfferTab();
    void ShowAnswer(const DraftCandidateController& candidate);
    void ShowOffer(const DraftCandidateController& candidate);
    void ChangeOffer(int change);
    void OnMakeOfferButtonClick();

    CanvasGroup& _page = object.Need<CanvasGroup>();
    Ref<PaginationScroll> _paginationScroll;
    Ref<Text> _autoRenewLabel;
    Ref<Image> _teachersCountTab;
    Ref<Text> _teachersCountLabel;
    Ref<CanvasGroup> _offerTab;
    Ref<CanvasGroup> _alertMsgTab; // in its place when the staff is full
    Ref<Text> _alertLabel;
    Ref<GameObject> _offerAmountPanel;
    Ref<Text> _salaryOfferLabel;
    Ref<ProbabilityLabelWidget> _probabilityLabel;
    Ref<TavrinButton> _subtractOfferButton;
    Ref<TavrinButton> _addOfferButton;
    Ref<TavrinButton> _makeOfferButton;
    Ref<Image> _offerReceivedPanel;
    Ref<Text> _offeredLabel;
    Ref<GameObject> _offerAcceptedTab;
    Ref<GameObject> _offerRejectedTab;
    Ref<RenewButtonWidget> _renewButtonWidget;
    Ref<TavrinButton> _shopButton;
    Color _greyColor;
    Color _greenColor;
    Color _redColor;

    TavrinDraftService* _draftService = nullptr;
    DraftSystem* _draftSystem = nullptr;
    DurationFormat* _durations = nullptr;
    InvestigationSystem* _research = nullptr;
    WorkersSystem* _workersSystem = nullptr;

    Pool<AvailableTeacherDraftWidget> _pool;
    std::vector<Ref<AvailableTeacherDraftWidget>> _widgets;
    Ref<DraftCandidateController> _selectedCandidate;
    int _salary = 0; // what the player is about to offer
    int _stepSalaryAmount = 1;
};
} // namespace Quendel
