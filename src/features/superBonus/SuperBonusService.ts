import { exceptionHandler } from '#app/ui/errors/FeatureExceptionHandlerBase';
import { inject } from '#core/di/inject';
import { GameErrorsEventType } from '#framework/enums/GameErrorsEventType';
import { SuperBonusApi, type WheelTypeText } from './SuperBonusApi';
import { SuperBonusSpinResultDto, SuperBonusWheelConfigurationDto } from './superBonusModels';

export class SuperBonusExceptionHandler extends exceptionHandler({
  type: GameErrorsEventType.SuperBonus,
  feature: 'SuperBonus',
}) {}

export class SuperBonusService {
  private readonly api = inject(SuperBonusApi);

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
}
export { SuperBonusService as ISuperBonusService };
