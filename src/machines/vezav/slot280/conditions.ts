import { inject } from '#core/di/inject';
import { Random } from '#core/Random';
import * as kit from '../../kit';
import { IGoodFortuneConfig, Slot280GameMode } from './Slot280Config';
import { freeSpinsModeHolder, reSpinsModeHolder } from './slotModes';

export const Slot280ConditionConstants = {
  IS_FREE_SPINS_ACTIVE: 'IS_FREE_SPINS_ACTIVE',
  IS_SUPER_FREE_SPINS_ACTIVE: 'IS_SUPER_FREE_SPINS_ACTIVE',
  IS_SUPER_FREE_SPINS_START: 'IS_SUPER_FREE_SPINS_START',
  IS_SUPER_FREE_SPINS_END: 'IS_SUPER_FREE_SPINS_END',
  /** The re-spins are those that five icons have started. */
  IS_FIVE_ICONS_RE_SPINS: 'IS_FIVE_ICONS_RE_SPINS',
  /** The player has never spun here. */
  IS_FIRST_TIME_OPENED: 'IS_FIRST_TIME_OPENED',
  IS_FRAME_AVAILABLE: 'IS_FRAME_AVAILABLE',
  /** A paid spin that is to be announced. Each question throws the dice anew. */
  IS_GOOD_FORTUNE: 'IS_GOOD_FORTUNE',
} as const;

export class Slot280ConditionRegistrar implements kit.IConditionRegistrar {
  private readonly goodFortuneConfig = inject(IGoodFortuneConfig);
  private readonly bets = inject(kit.GameFeatureManager);
  private readonly random = new Random();

  registerConditions(registry: kit.IConditionRegistry) {
    const isSuper: kit.ResponseTest = (response) =>
      freeSpinsModeHolder.getModeFromServerResponse(response) === Slot280GameMode.FreeSpinsMode3;
    const isActive: kit.ResponseTest = ({ freeSpins, currentFreeSpins }) => freeSpins.count > 0 || currentFreeSpins > 0;
    const tests: Record<keyof typeof Slot280ConditionConstants, kit.ResponseTest> = {
      IS_FREE_SPINS_ACTIVE: isActive,
      IS_SUPER_FREE_SPINS_ACTIVE: (...all) => isActive(...all) && isSuper(...all),
      IS_SUPER_FREE_SPINS_START: (...all) => all[0].freeSpins.count > 0 && isSuper(...all),
      IS_SUPER_FREE_SPINS_END: (...all) => all[0].currentFreeSpins > 0 && isSuper(...all),
      IS_FIVE_ICONS_RE_SPINS: (response) =>
        reSpinsModeHolder.getModeFromServerResponse(response) === Slot280GameMode.ReSpinsMode2,
      IS_FIRST_TIME_OPENED: ({ viewReels }) => !viewReels.length,
      IS_FRAME_AVAILABLE: ({ gameStage, currentFreeSpins }) => gameStage !== undefined && currentFreeSpins > 0,
      IS_GOOD_FORTUNE: (response, previous) => this.isGoodFortune(response, previous),
    };
    for (const [key, test] of Object.entries(tests)) {
      registry.registerCondition(key, new kit.ResponseFuncCondition(test));
    }
  }

  private isGoodFortune: kit.ResponseTest = ({ winAmount, freeSpins, reSpinCount, isBonus }, previous) => {
    if (previous?.freeSpins.count || previous?.reSpinCount) return false;
    const { probability, minimalWinMultiplier } = this.goodFortuneConfig;
    const isGood = winAmount > minimalWinMultiplier * this.bets.totalFeatureValue;
    return (isGood || freeSpins.count > 0 || reSpinCount > 0 || isBonus) && this.random.next(100) < probability;
  };
}
