import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SeriesAction } from '#engine/scene/actions/SequenceInterval';
import type { WinLine } from '../../core/answers/SpinResponse';
import type { IIconActivator } from '../../reels/anticipation/IIconActivator';
import { LinesBlinkWinAction, type ShownWin } from '../presentation/blinkActions';
import { WinLinesAnimationBuilder } from '../presentation/WinLinesAnimationBuilder';
import type { IWildEnumerator } from './wildEnumerators';
import { WildOperations } from './WildOperations';

abstract class WildLinesAction extends LinesBlinkWinAction {
  constructor(
    win: ShownWin,
    protected readonly wildEnumerator: IWildEnumerator,
    protected readonly wildActivator: IIconActivator | undefined,
    protected readonly wildReels: readonly number[] = [],
  ) {
    super(win);
  }
}

const pauseAfterExpanding = 500;

/** The wilds expand whether they win or not. */
export class ExpandingWildLinesAction extends WildLinesAction {
  protected override build(): AbstractAction {
    const { wildEnumerator, wildActivator, wildReels } = this;
    const { viewReels, wildIcons, winLines } = this.win;
    const expanding = WildOperations.expandWildAction(viewReels, wildIcons, wildEnumerator, wildActivator, wildReels);
    return new SeriesAction([
      expanding.action,
      new EmptyIntervalAction(pauseAfterExpanding),
      winLines.length ? super.build() : new EmptyIntervalAction(),
      WildOperations.getStopWildAction(wildActivator, expanding.parameters),
    ]);
  }
}

/** Only the wilds that win expand. */
export class WildAwareAllLinesAction extends WildLinesAction {
  protected override allLineBlinkAction(): AbstractAction {
    const { wildEnumerator, wildActivator, wildReels } = this;
    const { viewReels, winLines, wildIcons } = this.win;
    const blink = super.allLineBlinkAction(!wildReels.length);
    // prettier-ignore
    return WildOperations.allLinesBlinkAction(blink, viewReels, winLines, wildIcons, wildEnumerator, wildActivator, wildReels);
  }
}

/** The base for machines that treat the wilds of a line in their own way and have no activator. */
export class WildAwareWinLinesAnimationBuilder extends WinLinesAnimationBuilder {}

/** The win of a regular spin, in whose turns the wilds of each line are expanded. */
export class WildAwareWinLinesAnimation extends WinLinesAnimationBuilder {
  constructor(
    win: ShownWin,
    protected readonly wildEnumerator: IWildEnumerator,
    protected readonly wildActivator: IIconActivator | undefined,
    protected readonly wildReels: readonly number[] = [],
  ) {
    super(win);
  }

  protected override getSingleLineWithoutSoundAction(line: WinLine) {
    return this.collectLineAction(line, super.getSingleLineWithoutSoundAction(line));
  }

  protected override getSingleLineWithSoundAction(line: WinLine, noSoundAction?: AbstractAction) {
    return this.collectLineAction(line, super.getSingleLineWithSoundAction(line, noSoundAction));
  }

  protected collectLineAction(line: WinLine, action: AbstractAction): AbstractAction {
    const { wildEnumerator, wildActivator, wildReels } = this;
    const { viewReels, wildIcons } = this.win;
    // prettier-ignore
    return WildOperations.allLinesBlinkAction(action, viewReels, [line], wildIcons, wildEnumerator, wildActivator, wildReels);
  }
}
