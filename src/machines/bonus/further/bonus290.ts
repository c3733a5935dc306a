import { ui } from '#app/ui/controls/ui';
import { inject } from '#core/di/inject';
import { Random } from '#core/Random';
import { MathHelper } from '#engine/graphics/math/MathHelper';
import { ActionExtensions } from '#engine/scene/actions/ActionExtensions';
import { InterpolateIntervalAction } from '#engine/scene/actions/InterpolateIntervalAction';
import { ExternalBonusGameType } from '#framework/enums/ExternalBonusGameType';
import { NamedJackpot } from '../../framework/components/jackpots/NamedJackpot';
import { bonusModule } from '../common/BonusGameControllerBase';
import { Bonus290WinPopupController } from '../common/bonusPopups';
import { type BonusPrizeMessage, PrizesStateController } from '../common/prizeMessages';
import { WheelBonusControllerBase } from '../common/WheelBonusControllerBase';
import { WheelBonusScreen } from '../common/WheelBonusScreen';
import type { BonusWheelProcessController } from '../common/wheelMotion';
import type { ExternalBonusGame } from '../external/ExternalBonusGame';
import { bonus290Scene } from './FurtherBonuses.scene';

const nudgeDuration = 500;

export enum EBonus290NudgingDirection {
  None,
  Up,
  Down,
}
export class Bonus290Config {
  readonly exceptionalNudgingJackpotIds: readonly number[] = [NamedJackpot.Mini];
}

export class Bonus290NudgingDirectionProvider {
  private readonly stateProcessor = inject(PrizesStateController);
  private readonly bonusConfig = inject(Bonus290Config);

  constructor(private readonly random: Pick<Random, 'nextDouble'> = new Random()) {}

  getDirection() {
    const { None, Up, Down } = EBonus290NudgingDirection;
    const isAboveHalf = () => Math.floor(100 * this.random.nextDouble()) > 50;
    if (this.bonusConfig.exceptionalNudgingJackpotIds.includes(this.stateProcessor.jackpotId) || !isAboveHalf()) {
      return None;
    }
    return isAboveHalf() ? Down : Up;
  }
}

export class Bonus290BonusGameScreen extends ui(WheelBonusScreen, bonus290Scene) {}

/** The wheel may stop beside the prize, and is then nudged onto it. */
export class Bonus290BonusGameController extends WheelBonusControllerBase {
  protected readonly stateController = inject(PrizesStateController);
  protected readonly screenType = Bonus290BonusGameScreen;
  private readonly nudging = inject(Bonus290NudgingDirectionProvider);

  protected override async stopWheelAsync(process: BonusWheelProcessController, sectorId: number) {
    const direction = this.nudging.getDirection();
    if (direction === EBonus290NudgingDirection.None) return super.stopWheelAsync(process, sectorId);
    const { wheel } = process;
    const step = direction === EBonus290NudgingDirection.Up ? 1 : -1;
    await super.stopWheelAsync(process, wheel.sectors.at((sectorId - step) % wheel.sectors.length)!.index);
    this.view.setHint('NUDGE!');
    await this.waitAsync(nudgeDuration);
    const end = wheel.currentAngle + (step * 360) / wheel.sectors.length;
    const nudge = new InterpolateIntervalAction().withParameters(
      nudgeDuration,
      wheel.currentAngle,
      end,
      MathHelper.linearInterpolation,
      (angle) => wheel.turnTo(angle),
    );
    await ActionExtensions.startActionAsync(this.view.rootNode, nudge, this.stopToken);
  }

  protected override showWinAsync({ value }: BonusPrizeMessage) {
    return this.showPopupAsync(Bonus290WinPopupController, { winAmount: value });
  }
}

export class Bonus290Module extends bonusModule(Bonus290BonusGameController) {}
export const bonus290: ExternalBonusGame = { type: ExternalBonusGameType.ZadozoduVazurirBonus, module: Bonus290Module };
