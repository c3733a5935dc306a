import { ExternalBonusGameType } from '#framework/enums/ExternalBonusGameType';
import { bonus281 } from '../../bonus/bonus281/bonus281';
import { wheelBonus326 } from '../../bonus/bonus326/bonus326';
import type * as kit from '../../kit';
import { Slot326BootstrapperBase, Slot326Module, WheelAndPickTypeProvider } from '../slot326/machine';

export class DudezurUrivedeBonusGameTypeProvider extends WheelAndPickTypeProvider {
  protected readonly wheel = ExternalBonusGameType.DudezurUrivedeWheelBonus;
  protected readonly pick = ExternalBonusGameType.DudezurUrivedePickBonus;
}

export class DudezurUrivedeModule extends Slot326Module {
  protected override readonly bonusGameTypeProvider = DudezurUrivedeBonusGameTypeProvider;
  protected override readonly bonusGames = [
    { ...wheelBonus326, type: ExternalBonusGameType.DudezurUrivedeWheelBonus },
    bonus281,
  ];
}
export class DudezurUrivedeBootstrapper extends Slot326BootstrapperBase {}

export const machine: kit.Machine = { module: DudezurUrivedeModule, bootstrapper: DudezurUrivedeBootstrapper };
