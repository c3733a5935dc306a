import { inject } from '#core/di/inject';
import type { RecordClass } from '#core/records/fields';
import { ApiRequestCheat, ApiRequestCheatTools } from '#framework/enums/ApiRequestCheat';
import { ICheatValueProvider } from '#framework/services/cheats/CheatValueProvider';
import { GameFeatureManager } from '../../screen/bets/GameFeatureManager';
import { ITouchAreaProvider } from '../../screen/touch/TouchAreaHolder';
import { MaasRoutes } from '../routes/MaasRoutes';
import { MaasRequest, MaasSpinRequest, RequestDtoConfigurationBase } from '../routes/requestBodies';

const { SPIN, FREE_SPIN, RE_SPIN, POWER_PLAY_SPIN } = MaasRoutes;

/** The configuration of a machine whose paid routes send the bet and a GUID, and whose free routes only a GUID. */
export function requestBodies(
  paidRoutes: readonly string[],
  freeRoutes: readonly string[],
  freeBody: RecordClass<MaasRequest> = MaasRequest,
): new () => RequestDtoConfigurationBase {
  return class extends RequestDtoConfigurationBase {
    private readonly featureManager = inject(GameFeatureManager);
    private readonly touchAreas = inject.optional(ITouchAreaProvider);
    private readonly cheatValues = inject(ICheatValueProvider);

    constructor() {
      super();
      const addCheat = (spin: MaasRequest) => this.addCheat(spin);
      this.dtoForRoutes(MaasSpinRequest, paidRoutes, (body) =>
        body
          .set((spin) => (spin.spinBet = this.featureManager.featureValue))
          .set(addCheat)
          .setAutoGuid(),
      );
      this.dtoForRoutes(freeBody, freeRoutes, (body) => body.set(addCheat).setAutoGuid());
    }

    private addCheat(spin: MaasRequest) {
      spin.cheat = this.touchAreas?.touchArea?.takeCheat() || undefined;
      const cheat = ApiRequestCheatTools.tryParse(spin.cheat) ?? ApiRequestCheat.NoCheat;
      spin.cheatValue = this.cheatValues.getCheatValue(cheat);
    }
  };
}

// For each machine its paid routes, and behind them its free ones.
export class RevevUvaraMaasRequestDtoConfiguration extends requestBodies([SPIN], [FREE_SPIN]) {}
export class Slot336MaasRequestDtoConfiguration extends requestBodies([SPIN], [FREE_SPIN, RE_SPIN]) {}
export class Slot349MaasRequestDtoConfiguration extends requestBodies([SPIN], [FREE_SPIN, RE_SPIN]) {}
export class Slot354MaasRequestDtoConfiguration extends requestBodies([SPIN], [FREE_SPIN, RE_SPIN]) {}
export class Slot355MaasRequestDtoConfiguration extends requestBodies([SPIN, POWER_PLAY_SPIN], [FREE_SPIN]) {}
export class Slot361MaasRequestDtoConfiguration extends requestBodies([SPIN], [FREE_SPIN]) {}
export class Slot366MaasRequestDtoConfiguration extends requestBodies([SPIN], [FREE_SPIN, RE_SPIN]) {}
export class Slot367MaasRequestDtoConfiguration extends requestBodies([SPIN], [FREE_SPIN, RE_SPIN]) {}
export class CorbelotMaasRequestDtoConfiguration extends requestBodies(
  [SPIN],
  ['freeSpinSpins', 'freeSpinWins', 'freeSpinPrize', 'freeSpinWilds'],
  MaasSpinRequest,
) {}
