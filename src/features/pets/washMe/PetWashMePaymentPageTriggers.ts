import { inject } from '#core/di/inject';
import {
  type PetWashMePaymentPageTriggerType,
  PetWashMePaymentPageTriggerTypeTools,
} from '#framework/enums/PetWashMePaymentPageTriggerType';
import { IGameSettings } from '#framework/services/settings/GameSettings';

export class PetWashMePaymentPageTriggers {
  private readonly settings = inject(IGameSettings);

  /** There are none until the game's settings are loaded. `Cooldown` is in minutes. */
  get cooldownValues(): ReadonlyMap<PetWashMePaymentPageTriggerType, number> | undefined {
    if (!this.settings.isLoaded) return undefined;
    const entries = [...this.settings.petWashMePaymentPageTriggerCooldown].flatMap(([name, value]) => {
      const type = PetWashMePaymentPageTriggerTypeTools.tryParse(name, true);
      return type === undefined ? [] : [[type, value] as const];
    });
    return new Map(entries);
  }
}
