import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { ExternalBonusGameType } from '#framework/enums/ExternalBonusGameType';
import { bonusModule } from '../common/BonusGameControllerBase';
import { BonusScreen, shortened } from '../common/BonusScreen';
import { PickUntilCollectControllerBase } from '../common/PickUntilCollectControllerBase';
import { PrizesStateController } from '../common/prizeMessages';
import type { ExternalBonusGame } from '../external/ExternalBonusGame';
import { bonus311Scene } from './FurtherBonuses.scene';

export class Bonus311BonusGameScreen extends ui(BonusScreen, bonus311Scene) {}
export class Bonus311StateProcessor extends PrizesStateController {}

export class Bonus311BonusGameController extends PickUntilCollectControllerBase {
  protected readonly stateController = inject(Bonus311StateProcessor);
  protected readonly screenType = Bonus311BonusGameScreen;

  protected getPicks() {
    return this.stateController.prizes.map(({ value }) =>
      value ? (['win', shortened(value)] as const) : (['collect', 'COLLECT'] as const),
    );
  }
  protected override async performBonusAsync() {
    await super.performBonusAsync();
    this.bonusGameData.rewardCoins = this.stateController.totalWin;
  }
}

export class Bonus311Module extends bonusModule(Bonus311BonusGameController) {}
export const bonus311: ExternalBonusGame = { type: ExternalBonusGameType.Slot311Bonus, module: Bonus311Module };
