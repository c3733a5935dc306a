import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { ExternalBonusGameType } from '#framework/enums/ExternalBonusGameType';
import { bonusModule } from '../common/BonusGameControllerBase';
import { PrizesStateController } from '../common/prizeMessages';
import { WheelBonusControllerBase } from '../common/WheelBonusControllerBase';
import { WheelBonusScreen } from '../common/WheelBonusScreen';
import { Bonus333WheelConfigBase, Bonus333WheelSpinPhaseBuilder } from '../common/wheelMotion';
import type { ExternalBonusGame } from '../external/ExternalBonusGame';
import { bonus333Scene } from './FurtherBonuses.scene';

export class Bonus333Config extends Bonus333WheelConfigBase {
  override decelerateDuration = 4000;
}
export class Bonus333BonusGameScreen extends ui(WheelBonusScreen, bonus333Scene) {}

export class Bonus333BonusGameController extends WheelBonusControllerBase {
  protected readonly stateController = inject(PrizesStateController);
  protected readonly screenType = Bonus333BonusGameScreen;
  protected override readonly wheelConfig = inject(Bonus333Config);
  protected override readonly phaseBuilder = new Bonus333WheelSpinPhaseBuilder();
}

export class Bonus333Module extends bonusModule(Bonus333BonusGameController) {}
export const bonus333: ExternalBonusGame = { type: ExternalBonusGameType.Slot333Bonus, module: Bonus333Module };
