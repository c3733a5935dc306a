import type { ContainerBuilder } from '#core/di/ContainerBuilder';
import { ControlNode } from '#engine/nodes/ControlNode';
import { FuncIntervalAction } from '#engine/scene/actions/FuncIntervalAction';
import { Slot150JackpotLadderBonusGame } from '../../bonus/minigame/games/levels/Slot150JackpotLadderBonusGame';
import { ProgressiveBonusComponent, registerMiniGames } from '../../bonus/minigame/ProgressiveBonusComponent';
import * as kit from '../../kit';
import { Slot150Constants } from './Slot150Constants';

const { INITIAL_FAKE_REEL_ICON_INDEXES, BONUS_ICON_INDEX, WILD_ICON_INDEX, JACKPOT_ICON_INDEX, MAIN_SLOT_ID } =
  Slot150Constants;

/** Three icons win the lowest jackpot, and each further one the next. */
export class Slot150Helper {
  static calculateIconsCount(viewReels: kit.ReelIcons) {
    return viewReels.flat().filter((icon) => icon === JACKPOT_ICON_INDEX).length;
  }

  static isJackpotWin(iconsCount: number) {
    return iconsCount >= 3;
  }
}

export class Slot150RandomIconsComponent extends kit.BoundedRandomIconsComponent {
  constructor() {
    super(INITIAL_FAKE_REEL_ICON_INDEXES);
  }
}

export class Slot150WinLinesAnimation extends kit.WinLinesBlinkAnimation {
  protected override createSingleLineSoundBlinkAction(item: kit.AnimationLinesDataItem) {
    return this.createSoundItemAction(item, [BONUS_ICON_INDEX, WILD_ICON_INDEX]);
  }
}

export class Slot150MiniSlotAnimator extends kit.MiniSlotAnimator {}

/** Also lights the jackpot for which the open mini slot plays. */
export class Slot150MiniSlotComponent extends kit.MiniSlotComponent {
  constructor() {
    super(MAIN_SLOT_ID, Slot150MiniSlotAnimator);
  }

  getJackpotTopPanelAnimAction(jackpot: number, state: string) {
    return new FuncIntervalAction(() => {
      const index = this.getJackpotItemIndex(jackpot);
      for (const id of [`jackpot_${index}`, `jackpot_${index}_top`]) {
        kit.requiredNode(this.machineEnvironment.slotScene, ControlNode, id).postStateMachineEvent(state);
      }
    });
  }

  protected override async lightJackpotAsync(jackpot: number, state: string) {
    await this.runActionAsync(this.getJackpotTopPanelAnimAction(jackpot, state));
  }

  private getJackpotItemIndex(jackpot: number) {
    return jackpot;
  }
}

/** The popup of a jackpot tells its win, so no message does. The win box keeps it all the same. */
export class Slot150WinMessageComponent extends kit.GameZoneWinMessageComponent {
  protected override subscribeWinAmount() {
    this.subscribeLateWinAmount();
  }

  protected override isSilent({ viewReels }: kit.SpinResponse) {
    return Slot150Helper.isJackpotWin(Slot150Helper.calculateIconsCount(viewReels));
  }

  protected override sendWinMessage(current: kit.SpinResponse, previous?: kit.SpinResponse) {
    super.sendWinMessage(current, previous);
    if (this.isSilent(current)) this.machineEnvironment.footer.setWin(current.winAmount, current.freeSpinsAmount);
  }
}

export class Slot150Module extends kit.MiniSlotsModule {
  protected readonly randomIcons = Slot150RandomIconsComponent;
  protected readonly miniSlotComponent = Slot150MiniSlotComponent;
  protected readonly winLinesAnimation = Slot150WinLinesAnimation;

  protected override registerStateMachine(builder: ContainerBuilder) {
    builder.registerType(Slot150WinMessageComponent).as(kit.WinMessageComponent);
  }

  protected override registerBonus(builder: ContainerBuilder) {
    registerMiniGames(builder, Slot150JackpotLadderBonusGame);
    builder.registerType(ProgressiveBonusComponent).as(kit.ISlotComponent);
  }
}

export class Slot150Bootstrapper extends kit.MiniSlotsBootstrapper {}

export const machine: kit.Machine = { module: Slot150Module, bootstrapper: Slot150Bootstrapper };
