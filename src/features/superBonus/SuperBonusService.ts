import { LobbyStageOnRunEvent } from '#app/lobby/lobbyEvents';
import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import { SkuRewards } from '#framework/api/rewards/SkuRewards';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { UnseenTurn } from '../common/UnseenTurn';
import { SuperBonusApi, type WheelTypeText } from './SuperBonusApi';
import { SuperBonusSpinResultDto, SuperBonusWheelConfigurationDto } from './superBonusModels';

export class SuperBonusExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.SuperBonus,
  feature: 'SuperBonus',
}) {}

export class SuperBonusService {
  /** The server books the jackpot of the dice together with the wheel's win, before the player has rolled. */
  readonly lastJackpot = new UnseenTurn('SuperBonusDice', async (_id, coins: number) => coins);
  private readonly api = inject(SuperBonusApi);
  private readonly listening = listens(
    this,
    on(LobbyStageOnRunEvent, this.tellOfLastJackpotAsync, 'Could not tell of the last jackpot'),
  );

  async getSuperBonusInfoAsync(wheelType: WheelTypeText) {
    return new SuperBonusWheelConfigurationDto(await this.api.getSuperBonusInfoAsync(wheelType));
  }
  async spinSuperBonusAsync(wheelType: WheelTypeText) {
    const result = await this.api.spinSuperBonusAsync(wheelType);
    return new SuperBonusSpinResultDto(result.bonusId, result.spinReward ?? result);
  }
  acknowledgeDiceExpirationAsync() {
    return this.api.acknowledgeDiceExpirationAsync();
  }
  private async tellOfLastJackpotAsync() {
    const order = { type: BlockingActionCommandType.UserCenter_CollectSuperBonus };
    await this.lastJackpot.tellAsync('From your last roll', (coins) => SkuRewards.ofCoins(coins), order);
  }
}
export { SuperBonusService as ISuperBonusService };
