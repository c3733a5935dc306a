import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { WinLine } from '../../core/answers/SpinResponse';
import type { AnimationLinesDataItem } from './animationData';
import { BaseAnimWinLineAction } from './BaseAnimWinLineAction';
import { withSound } from './winCells';

/** The win of a regular spin: all lines together with the win sound, then each line in turn. */
export class WinLinesAnimationBuilder extends BaseAnimWinLineAction {
  protected build(): AbstractAction {
    const { winLines, wildIcons, winSound, config } = this.win;
    if (!winLines.length) return new DelayAction(config.noWinDelay);
    const sounded = new Set<number | undefined>();
    const turns = winLines.map((line) => {
      // Each kind of icon is heard once, however many lines it pays.
      const icons = line.iconsIndexes.map((position) => this.getIconInfo(position).drawableIndex);
      const paying = icons.find((icon) => !wildIcons.includes(icon));
      if (sounded.has(paying)) return this.getSingleLineWithoutSoundAction(line);
      sounded.add(paying);
      return this.getSingleLineWithSoundAction(line);
    });
    return new SequenceInterval([withSound(winSound, this.allLineBlinkAction()), ...turns]);
  }

  protected getAnimationItem(line: WinLine): AnimationLinesDataItem {
    return this.createAnimationItem(line);
  }

  protected getSingleLineWithoutSoundAction(line: WinLine): AbstractAction {
    return this.createItemAction(this.getAnimationItem(line));
  }

  protected getSingleLineWithSoundAction(line: WinLine, noSoundAction?: AbstractAction): AbstractAction {
    return this.createSoundItemAction(this.getAnimationItem(line), this.win.wildIcons, noSoundAction);
  }
}
