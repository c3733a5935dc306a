import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { type ISoundPlayer, StopSoundAction } from '#engine/scene/actions/soundActions';
import type { WinLine } from '../../core/answers/SpinResponse';
import { AnimationLinesDataItem } from './animationData';
import { BaseAnimWinLineAction } from './BaseAnimWinLineAction';
import type { ShownWin } from './blinkActions';
import { holdsAnyIcon, iconsOnReels, withSound } from './winCells';

/** The win of a spin that starts free spins: the scatters are shown last, right before what they bring. */
export abstract class ScatterLineAnimationBase extends BaseAnimWinLineAction {
  constructor(
    win: ShownWin,
    protected readonly startSpinSound?: ISoundPlayer,
  ) {
    super(win);
  }

  /** The first win off the pay lines, if a scatter is part of it. */
  protected getScatterLine(): WinLine | undefined {
    const { winLines, viewReels, scatterIcons } = this.win;
    const line = winLines.find(({ lineIndex }) => lineIndex === 0);
    return line && holdsAnyIcon(line, viewReels, scatterIcons) ? line : undefined;
  }

  /** Without a line it gives the scatters: those of their win or, where they pay nothing, all that are seen. */
  protected override createAnimationItem(winLine = this.getScatterLine()): AnimationLinesDataItem {
    if (winLine) return super.createAnimationItem(winLine);
    return new AnimationLinesDataItem([], iconsOnReels(this.win.viewReels, this.win.scatterIcons));
  }
}

export class ScatterLinesAnimation extends ScatterLineAnimationBase {
  protected build(): AbstractAction {
    const { winLines, winSound } = this.win;
    const scatterLine = this.getScatterLine();
    const hasOtherWins = winLines.some((line) => line !== scatterLine);
    return new SequenceInterval([
      new StopSoundAction(this.startSpinSound),
      ...(hasOtherWins ? [withSound(winSound, this.allLinesBlinkAction())] : []),
      withSound(winSound, this.createSoundItemAction(this.createAnimationItem(), [])),
    ]);
  }

  protected allLinesBlinkAction(): AbstractAction {
    return this.allLineBlinkAction();
  }
}

/** All lines together, then each in turn with the sound of its icon, the scatters first. */
export class WinLinesBlinkAnimation extends ScatterLineAnimationBase {
  protected build(): AbstractAction {
    const { winLines, winSound, config } = this.win;
    if (!winLines.length) return new DelayAction(config.noWinDelay);
    const scatterLine = this.getScatterLine();
    const lines = scatterLine ? new Set([scatterLine, ...winLines]) : winLines;
    const turns = [...lines].map((line) => this.createSingleLineSoundBlinkAction(this.createAnimationItem(line)));
    return new SequenceInterval([withSound(winSound, this.allLineBlinkAction()), ...turns]);
  }

  protected createSingleLineSoundBlinkAction(item: AnimationLinesDataItem): AbstractAction {
    return this.createSoundItemAction(item, this.win.wildIcons);
  }
}

/** The win of a spin that starts a bonus: its lines, then the bonus icons. */
export class BonusLinesAnimation extends BaseAnimWinLineAction {
  protected build(): AbstractAction {
    const { winLines, winSound } = this.win;
    const bonus = this.createSoundItemAction(this.createBonusItem(), []);
    const lines = winLines.length ? [withSound(winSound, this.allLineBlinkAction())] : [];
    return new SequenceInterval([...lines, bonus]);
  }

  protected createBonusItem(): AnimationLinesDataItem {
    return new AnimationLinesDataItem([], iconsOnReels(this.win.viewReels, this.win.bonusIcons));
  }
}
export class BonusLinesAnimationBuilder extends BonusLinesAnimation {}
