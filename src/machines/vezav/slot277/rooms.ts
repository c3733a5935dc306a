import { NotSupportedException } from '#core/errors';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { ExternalBonusGameType as Type } from '#framework/enums/ExternalBonusGameType';
import { BonusGameController } from '../../bonus/external/BonusGameController';
import type { BonusGameData } from '../../bonus/external/BonusGameData';
import * as kit from '../../kit';
import { slot277Scene } from './Slot277.scene';
import { Slot277BonusTypes } from './Slot277Config';
import { TopPanelJackpotWinView } from './topPanel';

// Three bonus icons of one kind, on the first, third and fifth reel, open a room.

export class Slot277BonusGameTypeProvider implements kit.ISlotBonusGameTypeProvider {
  protected readonly types: Readonly<Record<Slot277BonusTypes, Type>> = {
    [Slot277BonusTypes.FreeSpinsBonusRoom]: Type.CorbelotTheMagnificent_freeSpins,
    [Slot277BonusTypes.JackpotBonusRoom]: Type.CorbelotTheMagnificent_jackpot,
    [Slot277BonusTypes.SuperBonusRoom]: Type.CorbelotTheMagnificent_superbonus,
  };

  getBonusGameType(bonusType: Slot277BonusTypes) {
    const type = this.types[bonusType] as Type | undefined;
    if (type === undefined) throw new NotSupportedException(`There is no bonus room ${bonusType}`);
    return type;
  }
}

/** Lights the pot that the player has won in the jackpot room. */
export class Slot277BonusGameController extends BonusGameController {
  private readonly pots = new TopPanelJackpotWinView(kit.slotNodes(slot277Scene).jackpot_panel);

  protected override async showResultAsync({ wonJackpots }: BonusGameData, token: CancellationToken) {
    for (const jackpot of wonJackpots) await this.pots.playWinAnimation(jackpot - 1, token);
  }
}

/** Shows what else the spin has won before the room opens. */
export class ExtraWinBeforeBonusStateMachineBehaviour extends kit.StateMachineBehaviorBase {
  override getRequiredBehavior() {
    return [kit.StateMachineBehavior.ExtraWin, kit.StateMachineBehavior.BonusGame];
  }

  override configureTransitions(builder: kit.StateMachineBuilder) {
    const { STOP, EXTRA_WIN } = kit.GameStateMachineStates;
    builder.from(STOP).refreshTransitionTo(kit.StopToExtraWin, EXTRA_WIN);
  }
}

/** Returns a line for each bonus icon of which exactly three are in sight. */
export function bonusLinesOf({
  viewReels,
  bonusIcons,
}: Pick<kit.EngineWin, 'viewReels' | 'bonusIcons'>): kit.WinLine[] {
  return bonusIcons.flatMap((icon) => {
    const iconsIndexes = kit.ReelsMatrixTools.find(viewReels, [icon]).map(
      ({ reel, line }) => reel + viewReels.length * line,
    );
    return iconsIndexes.length === 3 ? [Object.assign(new kit.WinLine(), { iconsIndexes })] : [];
  });
}

/** The icons that have opened the room count as a line. */
export class Slot277BonusLinesAnimation extends kit.BonusLinesAnimation {
  constructor(win: kit.ShownWin) {
    super({ ...win, winLines: [...win.winLines, ...bonusLinesOf(win)] });
  }

  protected override createBonusItem() {
    const positions = bonusLinesOf(this.win).flatMap(({ iconsIndexes }) => iconsIndexes);
    return new kit.AnimationLinesDataItem(
      [],
      positions.map((position) => this.getIconInfo(position)),
    );
  }
}
export class Slot277BonusComponent extends kit.BonusComponent {
  protected override readonly bonusAnimationType = Slot277BonusLinesAnimation;
}

/** Lands bonus icons on every other reel, as long as each of these has had one. */
export class AlternateReelsLandingCalculator extends kit.LandingCalculator {
  override processViewReels(viewReels: kit.ReelIcons) {
    this.landingConditions = viewReels.map(() => false);
    const [first] = this.iconIds;
    for (let reel = 0; reel < viewReels.length; reel += 2) {
      const wanted = reel ? this.iconIds : [first!];
      if (!viewReels[reel]!.some((icon) => wanted.includes(icon))) return;
      this.landingConditions[reel] = true;
    }
  }
}
export class Slot277ParametricLandingAnimator extends kit.ParametricLandingAnimator {
  protected override readonly calculatorType = AlternateReelsLandingCalculator;
}
export class Slot277LandingAnimatorComponent extends kit.MultiEngineLandingAnimatorComponent<Slot277ParametricLandingAnimator> {
  constructor(bonusIcon: number) {
    super(Slot277ParametricLandingAnimator, [0], false, [bonusIcon]);
  }
}

export class BonusFinishedMessageWorker extends kit.FixedMessageWorker {
  constructor() {
    super(kit.SlotEventsBonusFinished);
  }
}
export class BalanceMessageWorker extends kit.FixedMessageWorker {
  constructor() {
    super(kit.SlotEventsUpdateUserBalance);
  }
}
export class BonusRoomWorker extends kit.inSequence(
  kit.BonusGameWorker,
  BonusFinishedMessageWorker,
  BalanceMessageWorker,
) {}
