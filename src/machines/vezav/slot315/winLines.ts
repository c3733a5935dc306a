import * as kit from '../../kit';

export class Slot315BlinkLinesAnimation extends kit.SingleWinLineAction {}
export class Slot315SoundBlinkLinesAnimation extends kit.IconBatchSoundAction {}

/** After the whole win, each line blinks in its turn. */
class Slot315WinLinesAnimation extends kit.WinLinesAnimationBuilder {
  protected override readonly lineActionType = Slot315BlinkLinesAnimation;
  protected override readonly soundActionType = Slot315SoundBlinkLinesAnimation;
}

export class Slot315RegularSpinComponent extends kit.RegularSpinComponent {
  protected override readonly linesAnimationType = Slot315WinLinesAnimation;
}
