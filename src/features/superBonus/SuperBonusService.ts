import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { TurnInSteps } from '../common/turns/TurnInSteps';
import { UnseenTurn } from '../common/turns/UnseenTurn';
import { SuperBonusApi, type WheelTypeText } from './SuperBonusApi';
import { SuperBonusSpinResultDto, SuperBonusWheelConfigurationDto } from './superBonusModels';

export class SuperBonusExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.SuperBonus,
  feature: 'Super Bonus',
}) {}

export class SuperBonusService {
  /** The server books the jackpot of the dice together with the wheel's win, before the player has rolled. */
  private readonly jackpots = new UnseenTurn('SuperBonusDice', {
    send: async (_id: string, coins: number, _bonusId: number) => coins,
    rewardsOf: (coins) => SkuRewards.ofCoins(coins),
    title: 'From your last roll',
    belongsTo: (_coins, bonusId) => bonusId,
  });
  private jackpot: TurnInSteps<number> | undefined;
  private readonly api = inject(SuperBonusApi);

  async getSuperBonusInfoAsync(wheelType: WheelTypeText) {
    return new SuperBonusWheelConfigurationDto(await this.api.getSuperBonusInfoAsync(wheelType));
  }

  async spinSuperBonusAsync(wheelType: WheelTypeText) {
    const result = await this.api.spinSuperBonusAsync(wheelType);
    return new SuperBonusSpinResultDto(result.bonusId, result.spinReward ?? result);
  }

  /** Tells whether a spin on the golden wheel that the player has bought still waits. */
  async hasPaidSpinAsync(token: CancellationToken) {
    return (await this.api.getStateAsync(token)).extraReward;
  }

  acknowledgeDiceExpirationAsync() {
    return this.api.acknowledgeDiceExpirationAsync();
  }

  /** Notes the jackpot of a win until the player has it. */
  noteJackpot({ jackpotWin, bonusId }: SuperBonusSpinResultDto, token: CancellationToken) {
    this.jackpot = new TurnInSteps((show) => this.jackpots.runAsync([jackpotWin, bonusId], show, token));
  }

  async endJackpotAsync() {
    await this.jackpot?.endAsync();
  }
}
export { SuperBonusService as ISuperBonusService };
