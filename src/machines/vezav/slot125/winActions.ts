import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { ISoundPlayer } from '#engine/scene/actions/soundActions';
import * as kit from '../../kit';

/** Lets the icons play with the sound of the first one that has a sound. The excluded ones sound only by themselves. */
export class WinIconsSoundScaleAnimation extends kit.WinIconsScaleAnimation {
  private readonly iconSound: ISoundPlayer | undefined;

  constructor(
    win: kit.IconsWin,
    batch: kit.AnimationScaleDataItem,
    excludedIcons: readonly number[],
    objectToScale?: AbstractNode,
  ) {
    super(win, batch, objectToScale);
    const icons = batch.iconsBatch.map(({ drawableIndex }) => drawableIndex);
    const paying = icons.filter((icon) => !excludedIcons.includes(icon));
    const soundOf = (icon: number) => win.engine.iconModel.getIconSound(icon);
    this.iconSound = (paying.length ? paying : icons).map(soundOf).find((sound) => sound !== undefined);
  }

  protected override build() {
    return kit.withSound(this.iconSound, super.build());
  }
}

/** Lets the icons of each win play in turn. */
export class Slot125AllLinesScaleAction extends kit.BaseWinScaleAction {
  protected build(): AbstractAction {
    const turns = this.win.winLines.map((line) => {
      const icons = new kit.AnimationScaleDataItem(line.iconsIndexes.map((position) => this.getIconInfo(position)));
      const win = { ...this.win, winLines: [line], winSound: undefined };
      return new WinIconsSoundScaleAnimation(win, icons, [wildIcon], this.objectToScale);
    });
    return new SequenceInterval(turns);
  }
}
const wildIcon = 2;

/** Shows a win by its icons, while the win sound plays. */
export class Slot125WinScaleAction extends kit.BaseWinScaleAction {
  protected readonly iconsAction: new (
    ...values: ConstructorParameters<typeof kit.BaseWinScaleAction>
  ) => AbstractAction = kit.AllWinIconsScaleAction;

  protected build(): AbstractAction {
    const { winLines, config, winSound } = this.win;
    if (!winLines.length) return new DelayAction(config.noWinDelay);
    return kit.withSound(winSound, new this.iconsAction(this.win, this.objectToScale));
  }
}
export class Slot125AllLinesWinScaleAction extends Slot125WinScaleAction {
  protected override readonly iconsAction = Slot125AllLinesScaleAction;
}
