/*
 * Presents the teacher that a spin has brought, with the reveal animation, the salary and its
 * reduction, and a choice to accept or fire. The controller's ShowMenu finds the teacher from the
 * prize, works out the numbers, fills the view, plays the sound and only then opens the menu.
 * Ticks keep the background and the reveal moving while the view is ticked, and hiding stops the
 * reveal. The controller keeps the teacher for the fire button.
 */
#include "screens/spins/TeacherGachaMenu.h"

#include "campus/stats/GeneratorRows.h"
#include "campus/workers/TeacherController.h"
#include "campus/workers/WorkersSystem.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Text.h"
#include "engine/canvas/Theme.h"
#include "engine/data/Log.h"
#include "engine/platform/Localization.h"
#include "game-data/GameStaticModel.h"
#include "screens/spins/SpinInfoPopup.h"
#include "screens/spins/TeacherReveal.h"
#include "screens/stat-lines/PeopleStatProviders.h"
#include "screens/stat-lines/StatWidgets.h"
#include "screens/teachers/FireTeacherPopup.h"
#include "screens/teachers/TeacherWidgets.h"
#include "ui/TavrinSounds.h"
#include "ui/UITools.h"
#include "ui/widgets/BackgroundParallax.h"

#include <cmath>

namespace Quendel
{
namespace
{
const Registered<TeacherGachaMenu> teacherGachaMenu;

void PlayRevealSound(Component& menu, eRarityType rank)
{
    using namespace TavrinSounds;
    // Ordered by rank from Draft to Genius. The index is rank minus 1, so rank 1 plays the first
    // sound and rank 4 the last; this relies on the enum counting up from 1 without gaps. A rank
    // outside that range stays silent.
    constexpr std::array sounds{GACHA_TEACHER, GACHA_PROFESSOR, GACHA_EMINENCE, GACHA_GENIUS};
    if (rank >= eRarityType::Draft && rank <= eRarityType::Genius)
        UI::PlaySound(menu, sounds[static_cast<size_t>(rank) - 1]);
}
} // namespace

void TeacherGachaMenu::Describe(Fields& fields)
{
    TavrinMenu::Describe(fields);
    fields("backgroundParallax", _backgroundParallax)("reveal", _reveal)("teacherInfoWidget", _teacherInfoWidget);
    fields("salaryStatElement", _salaryStatElement)("salaryReducedLabel", _salaryReducedLabel);
    fields("topBar", _topBar)("topGradient", _topGradient)("topText", _topText);
    fields("tokensAmountLabel", _tokensAmountLabel)("acceptButton", _acceptButton)("fireButton", _fireButton);
}

void TeacherGachaMenu::InitializeInternal()
{
    _backgroundParallax->Initialize();
}

void TeacherGachaMenu::SetData(TeacherController& teacher, eGachaRarity rarity, int tokens, int salaryReduction)
{
    Container& services = object.Services();
    _teacherInfoWidget->SetData(teacher);
    _salaryStatElement->SetData(
        StatsProviderGenerator::CreateTeacherStatProvider(&teacher, eStatType::Salary, services, true));
    _salaryStatElement->Refresh();
    _tokensAmountLabel->SetText(FormatText("x{0}", tokens));
    _topText->SetLabel(SpinTitleKey(rarity));
    const auto [top, bottom] = SpinColors(*this, rarity);
    // A channel of 0.5 becomes 0.4. Alpha is set to 1 whatever the theme's colour holds, so the
    // bar is opaque.
    _topBar->SetColor(Color::From(vec4(0.8f * bottom.Rgb(), 1))); // dark enough for white letters
    _topGradient->SetCornerColors(Gradient{top, bottom});
    _salaryReducedLabel->SetText(FormatText(UI::Translate(*this, "UI_SALARY_REDUCTION_FORMAT"), salaryReduction));
    // With no reduction the label is hidden, not shown as 0.
    _salaryReducedLabel->object.SetActive(salaryReduction > 0);
    // Takes two rarities: the spin's, which was paid for, and that of the teacher who came out of
    // it.
    _reveal->Play(rarity, teacher.Rarity());
}

void TeacherGachaMenu::SubscribeToEventsInternal()
{
    Listen(_acceptButton->onClick, &Controller(), &TeacherGachaMenuController::OnAcceptButtonClicked);
    Listen(_fireButton->onClick, &Controller(), &TeacherGachaMenuController::OnFireButtonClicked);
}

void TeacherGachaMenu::PreShow()
{
    _backgroundParallax->ShowParallax(false);
}

void TeacherGachaMenu::PostHide()
{
    _reveal->Stop();
}

void TeacherGachaMenu::TickInternal(float deltaTime)
{
    _backgroundParallax->Tick(deltaTime);
    _reveal->Tick(deltaTime);
}

void TeacherGachaMenuController::Inject(Container& container)
{
    container.Fill(_firePopup, _staticModel, _workersSystem);
}

/// 0 for a generator that the tables lack.
int TeacherGachaMenuController::SalaryReduction(const TeacherController& teacher, const std::string& generator) const
{
    const auto* row = _staticModel->Find<RarityGeneratorStaticModel>(generator);
    // Rarities count from 1 and the bonuses from 0, hence the minus 1. A missing row gives a share
    // of 1, the full salary.
    const float share = row ? row->GetCacheBonus(static_cast<int>(teacher.Rarity()) - 1) : 1;
    // The share is what remains of the salary: 0.85 gives 15. Rounding matters, since the float
    // result lies just under 15 and a plain cast would make it 14.
    return static_cast<int>(std::lround((1 - share) * 100));
}

// The teacher must already be among the campus's workers when this is called. If not, a warning is
// logged, the menu stays as it is and the teacher from an earlier call is kept. The prize's json
// field is used as the id of the generator row for the salary.
void TeacherGachaMenuController::ShowMenu(eGachaRarity rarity, const TeacherGachaPrizeModel& prize)
{
    TeacherController* teacher = _workersSystem->FindTeacherByExchangeId(prize.exchangeId);
    if (!teacher)
        return LogWarning("The spin's prize \"" + prize.exchangeId + "\" is no teacher of this campus.");
    _teacher = teacher;
    View().SetData(*teacher, rarity, _firePopup->TokensFor(*teacher), SalaryReduction(*teacher, prize.json));
    PlayRevealSound(View(), teacher->Rarity());
    MenuControllerBase::ShowMenu();
}

// With a teacher, the menu is hidden only through the callback handed to the fire popup, not by
// the tap itself. Without one there is nobody to fire, so it just closes.
void TeacherGachaMenuController::OnFireButtonClicked()
{
    if (_teacher)
        _firePopup->AskToFire(*_teacher, [this] { HideMenu(); });
    else
        HideMenu();
}
} // namespace Quendel
