#pragma once

#include "engine/objects/Ref.h"

#include <string>

namespace Quendel
{
class InvestigationController;
class TavrinZoneController;

/// A running job, as the popup sees it that offers to finish it for gems. Its texts are keys of the sheet "UI".
class IGemsSpentsInfoProvider
{
public:
    virtual ~IGemsSpentsInfoProvider() = default;

    /// In whole seconds, as it is now. At 0 or less the job is done.
    virtual int TimeLeft() const = 0;
    /// Names it in the save while its payment has no answer: this job, and not the next one of its owner.
    virtual std::string Job() const = 0;
    /// When it is paid, which may be at the next start.
    virtual void Finish() = 0;

    virtual std::string Icon() const = 0;
    virtual std::string PopupTitle() const = 0;
    virtual std::string Title() const = 0;
    virtual std::string Description() const = 0;
    /// Words, not a key. Empty if the player knows which job it is.
    virtual std::string ElementName() const { return ""; }
};

/// The construction that the player looks at.
class ZoneGemsSpentsInfoProvider : public IGemsSpentsInfoProvider
{
public:
    explicit ZoneGemsSpentsInfoProvider(TavrinZoneController& zone);

    int TimeLeft() const override;
    std::string Job() const override;
    void Finish() override;
    std::string Icon() const override { return "icon_complete_construction"; }
    std::string PopupTitle() const override { return "UI_USE_GEMS"; }
    std::string Title() const override { return "UI_COMPLETE_CONSTRUCTION_TITLE"; }
    std::string Description() const override { return "UI_COMPLETE_CONSTRUCTION_DESC"; }

protected:
    Ref<TavrinZoneController> _zone;
};

/// Another one, which keeps a builder busy.
class ZoneOtherGemsSpentsInfoProvider : public ZoneGemsSpentsInfoProvider
{
public:
    using ZoneGemsSpentsInfoProvider::ZoneGemsSpentsInfoProvider;

    std::string PopupTitle() const override { return "UI_BUILDERS_BUSY"; }
    std::string Description() const override { return "UI_COMPLETE_OTHER_BUILDING_DESC"; }
    std::string ElementName() const override;
};

/// The research that the player looks at.
class InvestigationGemsSpentsInfoProvider : public IGemsSpentsInfoProvider
{
public:
    explicit InvestigationGemsSpentsInfoProvider(InvestigationController& research);

    int TimeLeft() const override;
    std::string Job() const override;
    void Finish() override;
    std::string Icon() const override { return "icon_investigation"; }
    std::string PopupTitle() const override { return "UI_USE_GEMS"; }
    std::string Title() const override { return "UI_COMPLETE_INVESTIGATION_TITLE"; }
    std::string Description() const override { return "UI_COMPLETE_INVESTIGATION_DES"; }

protected:
    Ref<InvestigationController> _research;
};

/// Another one, which keeps the lab busy.
class InvestigationOtherGemsSpentsInfoProvider : public InvestigationGemsSpentsInfoProvider
{
public:
    using InvestigationGemsSpentsInfoProvider::InvestigationGemsSpentsInfoProvider;

    std::string Icon() const override;
    std::string PopupTitle() const override { return "UI_INVESTIGATORS_BUSY"; }
    std::string Description() const override { return "UI_COMPLETE_OTHER_INVESTIGATION_DESC"; }
    std::string ElementName() const override;
};
} // namespace Quendel
