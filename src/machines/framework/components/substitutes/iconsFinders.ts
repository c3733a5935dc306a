import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import type { MachineEnvironment } from '../../core/MachineEnvironment';
import type { IGameStateMachine } from '../../core/states/ResponseGameStateMachine';
import { ReelsMatrixTools } from '../../net/features/ReelsMatrixTools';
import type { IconIndex } from '../../reels/data/cells';
import { ISubstituteIconsHolder } from './substituteIconsHolders';

export interface IIconsFinder {
  initialize(context: Pick<MachineEnvironment, 'getGameStateMachine'>): void;
  findIcons(iconIds?: readonly number[]): IconIndex[];
}
// Unprovided: each machine with icons that change registers the finder that suits it.
export const IIconsFinder = service<IIconsFinder>('IIconsFinder');

/** Finds icons in the current answer, reel by reel from the top. */
export class ViewReelsIconsFinder implements IIconsFinder {
  protected stateMachine!: IGameStateMachine;

  initialize(context: Pick<MachineEnvironment, 'getGameStateMachine'>) {
    this.stateMachine = context.getGameStateMachine();
  }

  findIcons(iconIds: readonly number[] = []) {
    return ReelsMatrixTools.find(this.response.viewReels, iconIds);
  }

  protected get response() {
    return this.stateMachine.stop.currentResponse;
  }
}

/** Finds them only in a spin that has won. */
export class WinningSpinIconsFinder extends ViewReelsIconsFinder {
  override findIcons(iconIds?: readonly number[]) {
    return this.isNoWin() ? [] : super.findIcons(iconIds);
  }

  protected isNoWin() {
    return !this.response.winLines.length;
  }
}

/** Finds nothing in free spins, nor in the spin after them. */
export class FreeSpinsNoWinIconsFinder extends WinningSpinIconsFinder {
  protected override isNoWin() {
    const { previousResponse } = this.stateMachine.makeRequest;
    return this.response.currentFreeSpins > 0 || !!previousResponse?.currentFreeSpins || super.isNoWin();
  }
}

export class ExplodeAnimationDetector {
  constructor(
    private readonly finder = inject(IIconsFinder),
    private readonly iconsHolder = inject(ISubstituteIconsHolder),
  ) {}

  getIcons() {
    return this.finder.findIcons(this.iconsHolder.activatedIcons);
  }

  isExplodeAnimation() {
    return this.getIcons().length > 0;
  }
}
