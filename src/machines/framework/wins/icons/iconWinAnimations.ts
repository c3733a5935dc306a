import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { BaseAction } from '../../reels/actions/BaseAction';
import type { IconIndex } from '../../reels/data/cells';
import { REPEATED_ANIMATION } from '../../reels/icons/IconWrapper';
import type { AnimationScaleDataItem } from '../presentation/animationData';
import type { ShownWin } from '../presentation/blinkActions';
import { iconAtPosition, startOnIcon, stopOnIcon, withSound } from '../presentation/winCells';

/** What icons that play by themselves need of a win. */
export type IconsWin = Pick<ShownWin, 'engine' | 'winLines' | 'viewReels' | 'config' | 'winSound' | 'animation'>;

/** What the win animation of icons is built from. */
export class IconWinAnimationInfo {
  constructor(
    readonly win: IconsWin,
    readonly objectToScale?: AbstractNode,
  ) {}

  getIconInfo(positionIndex: number): IconIndex {
    return iconAtPosition(this.win.viewReels, positionIndex, this.win.engine.reelConfig.reelCount);
  }
}

export class NamedIconWinAnimationInfo extends IconWinAnimationInfo {
  startAnimationOnIcon(reel: number, line: number): AbstractAction {
    return startOnIcon(this.win.engine, reel, line, this.win.animation ?? REPEATED_ANIMATION);
  }
  stopAnimationOnIcon(reel: number, line: number): AbstractAction {
    return stopOnIcon(this.win.engine, reel, line, this.win.animation ?? REPEATED_ANIMATION);
  }
}

/** The base of the wins that are shown by their icons alone. */
export abstract class BaseWinScaleAction extends BaseAction {
  constructor(
    protected readonly win: IconsWin,
    protected readonly objectToScale?: AbstractNode,
  ) {
    super();
  }

  protected getIconInfo(position: number): IconIndex {
    return iconAtPosition(this.win.viewReels, position, this.win.engine.reelConfig.reelCount);
  }
  /** The icons play for as long as a line would blink. */
  protected createScaleAction({ iconsBatch }: AnimationScaleDataItem): AbstractAction {
    const { winSound, config } = this.win;
    const info = new NamedIconWinAnimationInfo(this.win, this.objectToScale);
    return new SequenceInterval([
      ...iconsBatch.map(({ reel, line }) => info.startAnimationOnIcon(reel, line)),
      withSound(winSound, new DelayAction(config.blinkDuration * config.blinkIterations)),
      ...iconsBatch.map(({ reel, line }) => info.stopAnimationOnIcon(reel, line)),
    ]);
  }
}
