import { inject } from '#core/di/inject';
import type { GameSubType } from '#framework/api/lobby/GameSubType';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { IVezavManager } from '#framework/services/lobby/VezavManager';
import { IPopupQueue } from '../../ui/popups/IPopupQueue';
import type { IMachineUnlockedManager } from '../machineServices';
import type { LevelUpContext } from '../params/LevelUpContext';

/** Offers the machine that a new level has opened. */
export class MachineUnlockedManager implements IMachineUnlockedManager {
  private readonly vezavManager = inject(IVezavManager);
  private readonly popupQueue = inject(IPopupQueue);
  private latest: GameSubType | undefined;

  async unlockForLevel(level: number, { token }: LevelUpContext) {
    const { vezavManager } = this;
    const gameSubType = vezavManager.games.find((one) => one.levelTypeId === level && vezavManager.isAvailable(one));
    if (!gameSubType) return undefined;
    const { MachineUnlockedPopupController } = await import('./MachineUnlockedPopupController');
    this.latest = gameSubType;
    // In auto spins it may wait until the next level has opened another one.
    const when = () => this.latest === gameSubType;
    const order = { type: BlockingActionCommandType.SlotStage_NewMachinePopup, notUnique: true, token, when };
    const play = await this.popupQueue.openAsync(order, MachineUnlockedPopupController, gameSubType);
    return { gameSubType, play: !!play };
  }
  isReadyToRun(game: GameSubType) {
    return !this.vezavManager.isLocked(game);
  }
}
