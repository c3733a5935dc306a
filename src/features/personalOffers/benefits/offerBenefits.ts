import type { SceneUiControlBase } from '#app/ui/controls/SceneUiControlBase';
import { Signal } from '#core/signals/Signal';
import { type BenefitIconStateBase, StampCardBenefitIconState } from '../../common/benefits/benefitStates';
import type * as states from '../../common/benefits/benefitStates';
import type { BoostType } from '../../common/boost/boostRecords';

/** One kind of extra, with its icon state for each option, by the option's `pageAttributeId`. */
export class OfferBenefit<State extends BenefitIconStateBase = BenefitIconStateBase> {
  constructor(readonly iconStates: ReadonlyMap<number, State>) {}
}
export class ChestOfferBenefit extends OfferBenefit<states.ChestBenefitIconState> {
  readonly benefitInfos = this.iconStates;
}
export class ExtraPicksOfferBenefit extends OfferBenefit<states.ExtraPicksBenefitIconState> {
  readonly extraPicks = this.iconStates;
}
export class SkipMissionCardOfferBenefit extends OfferBenefit<states.SkipMIssionCardBenefitIconState> {
  readonly skipCardAmount = this.iconStates;
}
export class SnapsBoostersBenefit extends OfferBenefit<states.SnapsBoostersBenefitIconState> {}
export class MachineSpinsBenefit extends OfferBenefit {}
export class GoldenWheelBenefit extends OfferBenefit {}
export class PalaceGoldiesOfferBenefit extends OfferBenefit {}
export class DoubleGoldiesBenefit extends OfferBenefit {}
export class BoostOfferPurchaseBenefit extends OfferBenefit {}
export class QlmOfferBenefit extends OfferBenefit {}
export class TreatPointsBenefit extends OfferBenefit {}
export class ExtraBombsBenefit extends OfferBenefit {}
export class MegaBombBenefit extends OfferBenefit {}
export class PetProgressBoostBenefit extends OfferBenefit {}
export class DigitDashBoosterBenefit extends OfferBenefit {}
export class CraftingJokerBoxBenefit extends OfferBenefit {}
export class TokensBenefit extends OfferBenefit {}
export class StdTilesBenefit extends OfferBenefit {}
export class ExpressSuperBonusBenefit extends OfferBenefit {}
export class LuckyItemBenefit extends OfferBenefit {}
export class ProgressiveChestBenefit extends OfferBenefit {}
export class DavaZiridChipsBenefit extends OfferBenefit {}

/** The extras of each option for which no popup listens by name. */
export class OtherOfferBenefits {
  constructor(readonly iconStates: ReadonlyMap<number, readonly BenefitIconStateBase[]>) {}
}
export class BoostOfferBenefit {
  constructor(
    readonly boostUiControls: ReadonlyMap<number, SceneUiControlBase>,
    readonly type: BoostType,
  ) {}
}
/** It counts for the offer as a whole. */
export class StampCardOfferBenefit {
  constructor(readonly status: { readonly available: boolean }) {}
}

type Kind<B> = new (...values: any[]) => B;

/** Holds the latest benefit of each kind for one showing of an offer. */
export class OfferBenefitsProvider {
  readonly changed = new Signal();

  private readonly benefits = new Map<Kind<object>, object>();
  private readonly listeners = new Map<Kind<object>, Set<(benefit: any) => unknown>>();

  async addBenefitAsync<B extends object>(type: Kind<B>, benefit: B) {
    this.benefits.set(type, benefit);
    this.tell(type, benefit);
  }

  removeBenefit(type: Kind<object>) {
    if (this.benefits.delete(type)) this.tell(type, undefined);
  }

  /** The handler hears at once of a benefit that is there already. */
  addBenefitListener<B extends object>(type: Kind<B>, handler: (benefit: B | undefined) => unknown) {
    this.listeners.set(type, (this.listeners.get(type) ?? new Set()).add(handler));
    if (this.benefits.has(type)) handler(this.benefits.get(type) as B);
  }

  removeBenefitListener<B extends object>(type: Kind<B>, handler: (benefit: B | undefined) => unknown) {
    this.listeners.get(type)?.delete(handler);
  }

  statesOf(pageAttributeId: number): BenefitIconStateBase[] {
    return [...this.benefits.values()].flatMap((benefit) => {
      if (benefit instanceof StampCardOfferBenefit) return new StampCardBenefitIconState().with({ isEnabled: true });
      if (benefit instanceof OtherOfferBenefits) return benefit.iconStates.get(pageAttributeId) ?? [];
      return benefit instanceof OfferBenefit ? ((benefit as OfferBenefit).iconStates.get(pageAttributeId) ?? []) : [];
    });
  }

  private tell(type: Kind<object>, benefit: object | undefined) {
    for (const handler of this.listeners.get(type) ?? []) handler(benefit);
    this.changed.emit();
  }
}
export { OfferBenefitsProvider as IOfferBenefitsProvider };
