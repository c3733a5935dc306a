import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { DelayAction } from '#engine/scene/actions/EmptyIntervalAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { ISoundPlayer } from '#engine/scene/actions/soundActions';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import type { WinLine } from '../../core/answers/SpinResponse';
import { BaseAction } from '../../reels/actions/BaseAction';
import type { IconIndex } from '../../reels/data/cells';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import type { AnimationScaleDataItem } from '../presentation/animationData';
import type { BlinkConfig } from '../presentation/blinkActions';
import { iconAtPosition, startOnIcon, stopOnIcon, withSound } from '../presentation/winCells';

/** What the win animation of icons is built from. */
export class IconWinAnimationInfo {
  constructor(
    readonly engine: IReelEngine,
    readonly winSound: ISoundPlayer | undefined,
    readonly winLines: readonly WinLine[],
    readonly viewReels: ReelIcons,
    readonly objectToScale?: AbstractNode,
  ) {}

  getIconInfo(positionIndex: number): IconIndex {
    return iconAtPosition(this.viewReels, positionIndex, this.engine.reelConfig.reelCount);
  }
}

export class NamedIconWinAnimationInfo extends IconWinAnimationInfo {
  constructor(
    readonly animation: string,
    ...values: ConstructorParameters<typeof IconWinAnimationInfo>
  ) {
    super(...values);
  }

  startAnimationOnIcon(reel: number, line: number): AbstractAction {
    return startOnIcon(this.engine, reel, line, this.animation);
  }
  stopAnimationOnIcon(reel: number, line: number): AbstractAction {
    return stopOnIcon(this.engine, reel, line, this.animation);
  }
}

/** The base of the wins that are shown by their icons alone. */
export abstract class BaseWinScaleAction extends BaseAction {
  constructor(
    protected readonly engine: IReelEngine,
    protected readonly winLines: readonly WinLine[],
    protected readonly viewReels: ReelIcons,
    protected readonly config: BlinkConfig,
    protected readonly winSound?: ISoundPlayer,
    protected readonly objectToScale?: AbstractNode,
  ) {
    super();
  }

  protected getIconInfo(position: number): IconIndex {
    return iconAtPosition(this.viewReels, position, this.engine.reelConfig.reelCount);
  }
  /** The icons play for as long as a line would blink. */
  protected createScaleAction(animation: string, { iconsBatch }: AnimationScaleDataItem): AbstractAction {
    const { engine, winSound, winLines, viewReels, objectToScale, config } = this;
    const info = new NamedIconWinAnimationInfo(animation, engine, winSound, winLines, viewReels, objectToScale);
    return new SequenceInterval([
      ...iconsBatch.map(({ reel, line }) => info.startAnimationOnIcon(reel, line)),
      withSound(winSound, new DelayAction(config.blinkDuration * config.blinkIterations)),
      ...iconsBatch.map(({ reel, line }) => info.stopAnimationOnIcon(reel, line)),
    ]);
  }
}
