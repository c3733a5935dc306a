import { Signal } from '#core/signals/Signal';
import { CancellationToken } from '#core/tasks/CancellationToken';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import type { GameSubType } from '#framework/api/lobby/GameSubType';
import type { IRequestFacade } from '../../requests/IRequestFacade';

/** Where and how the popups of a level-up are shown in the current stage. */
export class LevelUpContext {
  /** The player wants to play the machine that the new level has unlocked. */
  readonly playUnlockedMachine = new Signal<[game: GameSubType]>();
  popupHolder: ContainerNode | undefined;
  toasterHolder: ContainerNode | undefined;
  requestFacade: Pick<IRequestFacade, 'callAndRepeatWhileFails'> | undefined;
  token = CancellationToken.NONE;

  initialize(
    popupHolder: ContainerNode | undefined,
    toasterHolder: ContainerNode | undefined,
    requestFacade: LevelUpContext['requestFacade'],
    token: CancellationToken,
  ): this {
    return Object.assign(this, { popupHolder, toasterHolder, requestFacade, token });
  }
}
