import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { ISoundPlayer } from '#engine/scene/actions/soundActions';
import * as kit from '../../kit';

type ScaleValues = ConstructorParameters<typeof kit.BaseWinScaleAction>;

/** Lets the icons play with the sound of the first one that has a sound. The excluded ones sound only by themselves. */
export class WinIconsSoundScaleAnimation extends kit.WinIconsScaleAnimation {
  private readonly iconSound: ISoundPlayer | undefined;

  constructor(
    engine: kit.IReelEngine,
    winLines: readonly kit.WinLine[],
    config: kit.BlinkConfig,
    animationName: string,
    batch: kit.AnimationScaleDataItem,
    excludedIcons: readonly number[],
    objectToScale?: AbstractNode,
    winSound?: ISoundPlayer,
  ) {
    super(engine, winLines, config, animationName, batch, objectToScale, winSound);
    const icons = batch.iconsBatch.map(({ drawableIndex }) => drawableIndex);
    const paying = icons.filter((icon) => !excludedIcons.includes(icon));
    const soundOf = (icon: number) => engine.iconModel.getIconSound(icon);
    this.iconSound = (paying.length ? paying : icons).map(soundOf).find((sound) => sound !== undefined);
  }

  protected override build() {
    return kit.withSound(this.iconSound, super.build());
  }
}

/** Lets the icons of each win play in turn. */
export class Slot125AllLinesScaleAction extends kit.BaseWinScaleAction {
  protected build(): AbstractAction {
    const { engine, winLines, config, objectToScale } = this;
    const turns = winLines.map((line) => {
      const icons = new kit.AnimationScaleDataItem(line.iconsIndexes.map((position) => this.getIconInfo(position)));
      const name = kit.SlotSceneConstants.REPEATED_ANIM_NAME;
      return new WinIconsSoundScaleAnimation(engine, [line], config, name, icons, [wildIcon], objectToScale);
    });
    return new SequenceInterval(turns);
  }
}
const wildIcon = 2;

/** Shows a win by its icons alone, while the win sound plays. */
export class Slot125WinScaleAction extends kit.BaseWinScaleAction {
  protected readonly iconsAction: new (...values: ScaleValues) => AbstractAction = kit.AllWinIconsScaleAction;

  protected build(): AbstractAction {
    const { engine, winLines, viewReels, config, winSound, objectToScale } = this;
    if (!winLines.length) return new DelayAction(config.noWinDelay);
    const icons = new this.iconsAction(engine, winLines, viewReels, config, winSound, objectToScale);
    return kit.withSound(winSound, icons);
  }
}
export class Slot125AllLinesWinScaleAction extends Slot125WinScaleAction {
  protected override readonly iconsAction = Slot125AllLinesScaleAction;
}
