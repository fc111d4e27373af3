#pragma once

#include "economy/effects/IEffect.h"

namespace wendlow {

class Trait;
class TraitModifier;

class BaseEffect : public Object, public IEffect {
public:
    std::string localizationKey;  // empty: the class name

    std::string GetFormattedValue(int applicationCount) const override;
    std::string GetLocalizedDescription(int applicationCount) const override;
    std::string GetLocalizationKey() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int) const override { return {}; }
    std::shared_ptr<IEffect> Clone() const override;
    bool IsUsingCustomLocalizationKey() const { return !localizationKey.empty(); }

    WENDLOW_DESCRIBE(BaseEffect, (IEffect), (localizationKey))

protected:
    virtual std::string GetFormattedValueLocalizationKey() const;
    virtual std::string FormatValue(double value) const;
    std::string LocalizeValue(double value) const;
};

class BaseTraitEffect : public BaseEffect {
public:
    // Then a configured name is a prefix, and the effect touches the trait of each investment on the board.
    bool applyToAllActiveInvestments = false;

    std::shared_ptr<IEffectApplicator> GetApplicator(const std::shared_ptr<IEffect>& self, std::string_view id,
                                                     int applicationCount) final;
    // Knows the modifier, too.
    std::shared_ptr<IEffect> Clone() const override;
    // The trait's value as it will be with this effect applied.
    virtual std::string GetFormattedTraitValueAfterApplyingEffect(int applicationCount) const;

    WENDLOW_DESCRIBE(BaseTraitEffect, (BaseEffect), (applyToAllActiveInvestments))

protected:
    virtual std::vector<std::string> GetConfiguredNames() const = 0;
    virtual std::shared_ptr<IEffectApplicator> BuildEffectApplicator(const std::shared_ptr<IEffect>& self,
                                                                     std::string_view id,
                                                                     std::vector<std::string> traitNames,
                                                                     std::shared_ptr<TraitModifier> traitModifier,
                                                                     int applicationCount) = 0;
    // Of the modifier that this effect made last.
    std::string m_traitModifierId;
};

class BaseSingleTraitEffect : public BaseTraitEffect {
public:
    std::string trait;

    WENDLOW_DESCRIBE(BaseSingleTraitEffect, (BaseTraitEffect), (trait))

protected:
    std::vector<std::string> GetConfiguredNames() const override { return {trait}; }
};

class BaseComboTraitEffect : public BaseTraitEffect {
public:
    std::string comboTrait;  // under which like effects are combined
    std::vector<std::string> comboTraitNames;

    WENDLOW_DESCRIBE(BaseComboTraitEffect, (BaseTraitEffect), (comboTrait, comboTraitNames))

protected:
    std::vector<std::string> GetConfiguredNames() const override;
};

class AdditiveTraitEffect : public BaseSingleTraitEffect {
public:
    double amount = 0;

    EffectValue GetValue(int applicationCount) const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;
    std::string GetFormattedTraitValueAfterApplyingEffect(int applicationCount) const override;

    WENDLOW_DESCRIBE(AdditiveTraitEffect, (BaseSingleTraitEffect), (amount))

protected:
    std::string FormatValue(double value) const override;
    std::shared_ptr<IEffectApplicator> BuildEffectApplicator(const std::shared_ptr<IEffect>& self, std::string_view id,
                                                             std::vector<std::string> traitNames,
                                                             std::shared_ptr<TraitModifier> traitModifier,
                                                             int applicationCount) override;
};

// Shown in seconds.
class AdditiveTimeTraitEffect : public AdditiveTraitEffect {
public:
    WENDLOW_DESCRIBE(AdditiveTimeTraitEffect, (AdditiveTraitEffect), ())

protected:
    std::string FormatValue(double value) const override;
};

class MultiplyTraitEffect : public BaseSingleTraitEffect {
public:
    float multiple = 0;

    EffectValue GetValue(int applicationCount) const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;
    std::string GetFormattedTraitValueAfterApplyingEffect(int applicationCount) const override;

    WENDLOW_DESCRIBE(MultiplyTraitEffect, (BaseSingleTraitEffect), (multiple))

protected:
    std::string GetFormattedValueLocalizationKey() const override;
    std::string FormatValue(double value) const override;
    std::shared_ptr<IEffectApplicator> BuildEffectApplicator(const std::shared_ptr<IEffect>& self, std::string_view id,
                                                             std::vector<std::string> traitNames,
                                                             std::shared_ptr<TraitModifier> traitModifier,
                                                             int applicationCount) override;
};

class MultiplyComboTraitEffect : public BaseComboTraitEffect {
public:
    float multiple = 0;

    EffectValue GetValue(int applicationCount) const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;
    std::string GetFormattedTraitValueAfterApplyingEffect(int applicationCount) const override;

    WENDLOW_DESCRIBE(MultiplyComboTraitEffect, (BaseComboTraitEffect), (multiple))

protected:
    std::string GetFormattedValueLocalizationKey() const override;
    std::string FormatValue(double value) const override;
    std::shared_ptr<IEffectApplicator> BuildEffectApplicator(const std::shared_ptr<IEffect>& self, std::string_view id,
                                                             std::vector<std::string> traitNames,
                                                             std::shared_ptr<TraitModifier> traitModifier,
                                                             int applicationCount) override;
};

// Raises the base of a trait, once whatever the count.
class ModifyTraitBaseEffect : public BaseEffect {
public:
    std::string trait;
    double delta = 0;

    std::shared_ptr<IEffectApplicator> GetApplicator(const std::shared_ptr<IEffect>& self, std::string_view id,
                                                     int applicationCount) override;
    EffectValue GetValue(int applicationCount) const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const override;

    WENDLOW_DESCRIBE(ModifyTraitBaseEffect, (BaseEffect), (trait, delta))

protected:
    std::string FormatValue(double value) const override;
};

// Changes nothing: it is enough that it is there.
class BaseExistentialEffect : public BaseEffect {
public:
    std::shared_ptr<IEffectApplicator> GetApplicator(const std::shared_ptr<IEffect>& self, std::string_view id,
                                                     int applicationCount) override;
    EffectValue GetValue(int) const override { return {}; }
    std::string GetFormattedValue(int) const override { return {}; }

    WENDLOW_DESCRIBE(BaseExistentialEffect, (BaseEffect), ())
};

}  // namespace wendlow
