import { ValueRecord } from '#core/records/ValueRecord';

// What the lobby's pieces say of machines.

export class PromotionMultiplierInfo<Promotion = unknown> extends ValueRecord {
  promotions: readonly Promotion[] = [];
  percent = 0;
  multiplier = 0;

  static create<Promotion>(promotions: readonly Promotion[] | undefined, percent: number, multiplier: number) {
    return Object.assign(new PromotionMultiplierInfo<Promotion>(), {
      promotions: promotions ?? [],
      percent,
      multiplier,
    });
  }
}
