import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { EmptyIntervalAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SeriesAction } from '#engine/scene/actions/SequenceInterval';
import type { ISoundPlayer } from '#engine/scene/actions/soundActions';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import type { WinLine } from '../../core/answers/SpinResponse';
import type { IIconActivator } from '../../reels/anticipation/IIconActivator';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import type { ILinesRenderer } from '../lines/ILinesRenderer';
import type { LineModel } from '../lines/LineModel';
import { type BlinkConfig, LinesBlinkWinAction } from '../presentation/blinkActions';
import { WinLinesAnimationBuilder } from '../presentation/WinLinesAnimationBuilder';
import type { IWildEnumerator } from './wildEnumerators';
import { WildOperations } from './WildOperations';

abstract class WildLinesAction extends LinesBlinkWinAction {
  constructor(
    engine: IReelEngine,
    protected readonly viewReels: ReelIcons,
    winLines: readonly WinLine[],
    lineModel: LineModel,
    lineRenderer: ILinesRenderer,
    config: BlinkConfig,
    winSound: ISoundPlayer | undefined,
    protected readonly wildIcons: readonly number[],
    protected readonly wildEnumerator: IWildEnumerator,
    protected readonly wildActivator: IIconActivator | undefined,
    protected readonly wildReels: readonly number[],
  ) {
    super(engine, winLines, lineModel, lineRenderer, config, winSound);
  }
}

const pauseAfterExpanding = 500;

/** The wilds expand whether they win or not. */
export class ExpandingWildLinesAction extends WildLinesAction {
  protected override build(): AbstractAction {
    const { viewReels, wildIcons, wildEnumerator, wildActivator, wildReels } = this;
    const expanding = WildOperations.expandWildAction(viewReels, wildIcons, wildEnumerator, wildActivator, wildReels);
    return new SeriesAction([
      expanding.action,
      new EmptyIntervalAction(pauseAfterExpanding),
      this.winLines.length ? super.build() : new EmptyIntervalAction(),
      WildOperations.getStopWildAction(wildActivator, expanding.parameters),
    ]);
  }
}

/** Only the wilds that win expand. */
export class WildAwareAllLinesAction extends WildLinesAction {
  protected override allLineBlinkAction(): AbstractAction {
    const { viewReels, winLines, wildIcons, wildEnumerator, wildActivator, wildReels } = this;
    const blink = super.allLineBlinkAction(!wildReels.length);
    // prettier-ignore
    return WildOperations.allLinesBlinkAction(blink, viewReels, winLines, wildIcons, wildEnumerator, wildActivator, wildReels);
  }
}

/** The base for machines that treat the wilds of a line, `wildIndexes`, in their own way and have no activator. */
export class WildAwareWinLinesAnimationBuilder extends WinLinesAnimationBuilder {}

/** The win of a regular spin, in whose turns the wilds of each line are expanded. */
export class WildAwareWinLinesAnimation extends WinLinesAnimationBuilder {
  constructor(
    protected readonly wildActivator: IIconActivator | undefined,
    protected readonly wildEnumerator: IWildEnumerator,
    protected readonly wildReels: readonly number[],
    ...values: ConstructorParameters<typeof WinLinesAnimationBuilder>
  ) {
    super(...values);
  }

  protected override getSingleLineWithoutSoundAction(line: WinLine) {
    return this.collectLineAction(line, super.getSingleLineWithoutSoundAction(line));
  }
  protected override getSingleLineWithSoundAction(line: WinLine, noSoundAction?: AbstractAction) {
    return this.collectLineAction(line, super.getSingleLineWithSoundAction(line, noSoundAction));
  }
  protected collectLineAction(line: WinLine, action: AbstractAction): AbstractAction {
    const { viewReels, wildIndexes, wildEnumerator, wildActivator, wildReels } = this;
    // prettier-ignore
    return WildOperations.allLinesBlinkAction(action, viewReels, [line], wildIndexes, wildEnumerator, wildActivator, wildReels);
  }
}
