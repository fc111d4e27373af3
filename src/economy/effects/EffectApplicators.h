/*
 * Declares the applicators, objects that stand for one application of an effect and can undo it.
 * The base holds the effect, the id and the applied flag, and calls two hooks. One branch shares a
 * modifier among traits and leaves to its subclasses how it is added; another shifts base values;
 * the last changes nothing itself.
 */
#pragma once

#include <optional>

#include "economy/effects/IEffectApplicator.h"

namespace wendlow {

class TraitModifier;

class BaseEffectApplicator : public IEffectApplicator {
public:
    BaseEffectApplicator(std::shared_ptr<IEffect> effect, std::string_view id, int applicationCount);

    bool IsApplied() const override { return m_applied; }
    // Final, so that a subclass cannot bypass the applied flag; it supplies ApplyInternal and
    // RemoveInternal instead.
    void Apply() final;
    void Remove() final;
    const std::shared_ptr<IEffect>& GetEffect() const override { return m_effect; }
    const std::string& GetId() const override { return m_id; }
    int GetApplicationCount() const override { return m_applicationCount; }
    EffectValue GetValue() const override;
    std::string GetFormattedValue() const override;
    const std::string& GetLocalizedDescription() override;
    bool IsAppliedToInvestment(std::string_view) const override { return false; }

protected:
    // The two hooks work as a pair: RemoveInternal runs after a completed ApplyInternal and has to
    // undo what that did.
    virtual void ApplyInternal() = 0;
    virtual void RemoveInternal() = 0;
    void WarnFieldInvalid(std::string_view field) const;

private:
    std::shared_ptr<IEffect> m_effect;
    std::string m_id;
    int m_applicationCount;
    bool m_applied = false;
    // Without a value until the description is first asked for, which tells that case apart from a
    // description that is an empty string.
    std::optional<std::string> m_localizedDescription;
};

// Gives one modifier to several traits.
class TraitModifierEffectApplicator : public BaseEffectApplicator {
public:
    TraitModifierEffectApplicator(std::shared_ptr<IEffect> effect, std::string_view id, int applicationCount,
                                  std::vector<std::string> traitNames, std::shared_ptr<TraitModifier> traitModifier);

protected:
    void ApplyInternal() override;
    void RemoveInternal() override;
    virtual void AddTo(const std::string& traitName, const std::shared_ptr<TraitModifier>& modifier) = 0;
    virtual void RemoveFrom(const std::string& traitName, const std::string& modifierId) = 0;

private:
    std::vector<std::string> m_traitNames;
    // ApplyInternal hands this same pointer on for each name, and RemoveInternal takes the id from
    // it.
    std::shared_ptr<TraitModifier> m_traitModifier;
};

class AddTraitAdditiveEffectApplicator : public TraitModifierEffectApplicator {
public:
    using TraitModifierEffectApplicator::TraitModifierEffectApplicator;

protected:
    void AddTo(const std::string& traitName, const std::shared_ptr<TraitModifier>& modifier) override;
    void RemoveFrom(const std::string& traitName, const std::string& modifierId) override;
};

class AddTraitMultiplierEffectApplicator : public TraitModifierEffectApplicator {
public:
    using TraitModifierEffectApplicator::TraitModifierEffectApplicator;

protected:
    void AddTo(const std::string& traitName, const std::shared_ptr<TraitModifier>& modifier) override;
    void RemoveFrom(const std::string& traitName, const std::string& modifierId) override;
};

class ModifyTraitBaseEffectApplicator : public BaseEffectApplicator {
public:
    ModifyTraitBaseEffectApplicator(std::shared_ptr<IEffect> effect, std::string_view id, int applicationCount,
                                    std::vector<std::string> traitNames, double delta)
        : BaseEffectApplicator(std::move(effect), id, applicationCount),
          m_traitNames(std::move(traitNames)),
          m_delta(delta) {}

protected:
    void ApplyInternal() override;
    void RemoveInternal() override;

private:
    std::vector<std::string> m_traitNames;
    // Kept for the whole life of the applicator, since RemoveInternal needs the same number with
    // the opposite sign.
    double m_delta;
};

// For effects that work by being applied at all: the hooks do nothing, while the applied flag, the
// id and the description are kept as in the others.
class ExistentialEffectApplicator : public BaseEffectApplicator {
public:
    using BaseEffectApplicator::BaseEffectApplicator;

protected:
    void ApplyInternal() override {}
    void RemoveInternal() override {}
};

}  // namespace wendlow
