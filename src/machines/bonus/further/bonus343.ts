import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { enumOf, int } from '#core/records/fields';
import { BonusPrizeType, BonusPrizeTypeTools } from '#framework/enums/BonusPrizeType';
import { ExternalBonusGameType } from '#framework/enums/ExternalBonusGameType';
import { bonusModule } from '../common/BonusGameControllerBase';
import {
  Bonus343ChoosePopupController,
  Bonus343JackpotPopupController,
  Bonus343WinPopupController,
} from '../common/bonusPopups';
import { type BonusPrizeMessage, PrizesStateController } from '../common/prizeMessages';
import { WheelBonusControllerBase } from '../common/WheelBonusControllerBase';
import { WheelBonusScreen } from '../common/WheelBonusScreen';
import { Bonus343WheelConfigBase, Bonus343WheelSpinPhaseBuilder } from '../common/wheelMotion';
import type { ExternalBonusGame } from '../external/ExternalBonusGame';
import { bonus343Scene } from './FurtherBonuses.scene';

export class Bonus343PrizeMessage {
  id = int();
  type = enumOf(BonusPrizeTypeTools, BonusPrizeType.ADDITIONAL_PICKS);
  coinsPrize = 0;
  /** This is the amount of a jackpot. */
  amount = 0;
  jackpotId = int();
}
export class Bonus343StateController extends PrizesStateController {
  override get prizes() {
    return this.response
      .getBonusPrizeMessages(Bonus343PrizeMessage)
      .map(({ coinsPrize, amount, ...prize }) => ({ ...prize, value: coinsPrize + amount }));
  }
}
export class Bonus343BonusGameScreen extends ui(WheelBonusScreen, bonus343Scene) {}

export class Bonus343BonusGameController extends WheelBonusControllerBase {
  protected readonly stateController = inject(Bonus343StateController);
  protected readonly screenType = Bonus343BonusGameScreen;
  protected override readonly wheelConfig = inject(Bonus343WheelConfigBase);
  protected override readonly phaseBuilder = new Bonus343WheelSpinPhaseBuilder();

  protected override showIntroAsync() {
    return this.showPopupAsync(Bonus343ChoosePopupController, {});
  }

  protected override showWinAsync({ type, jackpotId, value }: BonusPrizeMessage) {
    return type === BonusPrizeType.JACKPOT
      ? this.showPopupAsync(Bonus343JackpotPopupController, { jackpot: jackpotId, levelAmount: value })
      : this.showPopupAsync(Bonus343WinPopupController, { coins: value });
  }
}

export class Bonus343Module extends bonusModule(Bonus343BonusGameController) {}
export const bonus343: ExternalBonusGame = { type: ExternalBonusGameType.Slot343Bonus, module: Bonus343Module };
