import { ReelSoundModelType } from '../../../framework/reels/sounds/ReelsSoundModel';
import { WinLineActionType } from '../../../framework/wins/presentation/WinLineActionFactory';
import { WinLineActionProvider } from '../../../framework/wins/presentation/WinLineActionProvider';

/** Shows the wins of free spins on one engine, whichever others are in sight. */
export class Slot278FreeSpinWinLineActionProvider extends WinLineActionProvider {
  constructor(
    private readonly engineIndex = 0,
    soundModelName: string = ReelSoundModelType.FREE_SPINS,
  ) {
    super(WinLineActionType.FreeSpin, soundModelName);
  }

  override getAction() {
    return this.createAction(this.engineActions.winOn(this.engineIndex, this.responses.current));
  }
}
