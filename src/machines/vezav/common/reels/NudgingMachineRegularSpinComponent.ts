import { WinLinesAnimationBuilder } from '../../../framework/wins/presentation/WinLinesAnimationBuilder';
import { RegularSpinComponent } from '../../../framework/wins/spins/RegularSpinComponent';

export class NudgingMachineLineAnimation extends WinLinesAnimationBuilder {}

export class NudgingMachineRegularSpinComponent extends RegularSpinComponent {
  protected override readonly linesAnimationType = NudgingMachineLineAnimation;
}
