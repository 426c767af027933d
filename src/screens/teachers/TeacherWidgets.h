#pragma once

#include "campus/stats/StatType.h"
#include "engine/canvas/RectTransform.h"
#include "engine/data/Color.h"

namespace Quendel
{
class AvatarVisualWidget;
class DraftCandidateController;
class Image;
class SimpleAcademicStatsDisplayerWidget;
class TeacherController;
class Text;
struct AvatarStaticModel;

/// A teacher's portrait on the colours of their rank.
class TeacherVisualWidget : public UIComponent
{
public:
    void SetData(const AvatarStaticModel* avatar, int rarity);

private:
    void Describe(Fields& fields) override;

    Ref<Image> _background;
    Ref<AvatarVisualWidget> _avatarVisual;
};

/// Name, rank and portrait. The width of its optional part `typeLayoutElement` follows the rank's text.
class TeacherBasicInfoWidget : public UIComponent
{
public:
    virtual void SetData(TeacherController& teacher);
    virtual void SetData(const DraftCandidateController& candidate);

protected:
    /// Who overrides it calls it too.
    void Describe(Fields& fields) override;
    /// On the tag of the rank.
    void ShowType(const std::string& key, Color background);

    Ref<Text> _nameLabel;
    Ref<TeacherVisualWidget> _teacherVisual;

private:
    void ShowIdentity(const AvatarStaticModel* avatar, int nameId, int rarity);

    Ref<Text> _typeLabel;
    Ref<Image> _typeLabelBackground;
    Ref<RectTransform> _typeLayoutElement;
    float _maxTypeWidth = 300;
};

/// A teacher's whole card: also prestige, motivation, the best subject and all six.
class TeacherInfoWidget : public TeacherBasicInfoWidget
{
public:
    void SetData(TeacherController& teacher) override;
    void SetData(const DraftCandidateController& candidate) override;

private:
    void Describe(Fields& fields) override;
    void ShowValues(eStatType mainStat, const std::function<std::string(eStatType)>& amountOf);

    Ref<Text> _prestigeLabel;
    Ref<Text> _motivationLabel;
    Ref<Image> _mainStatIcon;
    Ref<Text> _mainStatName;
    Ref<Text> _mainStatLabel;
    Ref<SimpleAcademicStatsDisplayerWidget> _statsDisplayerWidget;
};
} // namespace Quendel
