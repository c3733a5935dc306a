import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { ISoundPlayer } from '#engine/scene/actions/soundActions';
import {
  AllWinIconsScaleAction,
  WinIconsScaleAnimation,
} from '../../framework/components/winIcons/AllWinIconsScaleAction';
import type { WinLine } from '../../framework/core/answers/SpinResponse';
import type { IReelEngine } from '../../framework/reels/engine/IReelEngine';
import { BaseWinScaleAction } from '../../framework/wins/icons/iconWinAnimations';
import { AnimationScaleDataItem } from '../../framework/wins/presentation/animationData';
import type { BlinkConfig } from '../../framework/wins/presentation/blinkActions';
import { withSound } from '../../framework/wins/presentation/winCells';
import { SlotSceneConstants } from '../../framework/wins/spins/SlotSceneConstants';

type ScaleValues = ConstructorParameters<typeof BaseWinScaleAction>;

/** Lets the icons play with the sound of the first one that has a sound. The excluded ones sound only by themselves. */
export class WinIconsSoundScaleAnimation extends WinIconsScaleAnimation {
  private readonly iconSound: ISoundPlayer | undefined;

  constructor(
    engine: IReelEngine,
    winLines: readonly WinLine[],
    config: BlinkConfig,
    animationName: string,
    batch: AnimationScaleDataItem,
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
    return withSound(this.iconSound, super.build());
  }
}

/** Lets the icons of each win play in turn. */
export class Slot125AllLinesScaleAction extends BaseWinScaleAction {
  protected build(): AbstractAction {
    const { engine, winLines, config, objectToScale } = this;
    const turns = winLines.map((line) => {
      const icons = new AnimationScaleDataItem(line.iconsIndexes.map((position) => this.getIconInfo(position)));
      const name = SlotSceneConstants.REPEATED_ANIM_NAME;
      return new WinIconsSoundScaleAnimation(engine, [line], config, name, icons, [wildIcon], objectToScale);
    });
    return new SequenceInterval(turns);
  }
}
const wildIcon = 2;

/** Shows a win by its icons alone, while the win sound plays. */
export class Slot125WinScaleAction extends BaseWinScaleAction {
  protected readonly iconsAction: new (...values: ScaleValues) => AbstractAction = AllWinIconsScaleAction;

  protected build(): AbstractAction {
    const { engine, winLines, viewReels, config, winSound, objectToScale } = this;
    if (!winLines.length) return new DelayAction(config.noWinDelay);
    const icons = new this.iconsAction(engine, winLines, viewReels, config, winSound, objectToScale);
    return withSound(winSound, icons);
  }
}
export class Slot125AllLinesWinScaleAction extends Slot125WinScaleAction {
  protected override readonly iconsAction = Slot125AllLinesScaleAction;
}
