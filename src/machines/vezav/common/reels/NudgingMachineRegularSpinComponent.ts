import type { SpinResponse } from '../../../framework/core/answers/SpinResponse';
import type { IReelsSoundModel } from '../../../framework/reels/sounds/ReelsSoundModel';
import { WinLinesAnimationBuilder } from '../../../framework/wins/presentation/WinLinesAnimationBuilder';
import { RegularSpinComponent } from '../../../framework/wins/spins/RegularSpinComponent';
import { valuesOf } from '../../../framework/wins/spins/SpinComponentBase';

export class NudgingMachineLineAnimation extends WinLinesAnimationBuilder {}

export class NudgingMachineRegularSpinComponent extends RegularSpinComponent {
  protected override createLineAnimation(response: SpinResponse, soundModel: IReelsSoundModel) {
    const { wildIconIds, bonusIconIds, scatterIconIds } = this;
    const winSound = soundModel.getWinSound();
    return this.overWins(
      response,
      (win) => new NudgingMachineLineAnimation(...valuesOf(win), wildIconIds, bonusIconIds, scatterIconIds, winSound),
    );
  }
}
