#pragma once

#include "engine/objects/Service.h"

namespace Quendel
{
class Browser;
class ChoicePopupController;
struct GameSettings;
class Localization;
class Preferences;
class TutorialsService;

/// Asks for a review in the game's store, until the player has once agreed. A game without a store page never
/// asks, and nobody is asked during a lesson.
class ReviewService : public Service
{
public:
    static constexpr const char* HAS_REVIEWED_KEY = "HasReviewedTheGame";

    void AskForReview();
    bool HasReviewed() const { return _hasReviewed; }

private:
    void Inject(Container& container) override;
    void Load();
    void SaveHasReviewed(bool hasReviewed);
    void OnReviewAccepted();

    const GameSettings* _gameSettings = nullptr;
    Preferences* _preferences = nullptr;
    Localization* _texts = nullptr;
    Browser* _browser = nullptr;
    ChoicePopupController* _popup = nullptr;
    TutorialsService* _tutorials = nullptr;
    bool _hasReviewed = false;
};
} // namespace Quendel
