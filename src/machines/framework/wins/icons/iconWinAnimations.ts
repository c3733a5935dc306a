import type { AbstractNode } from '#engine/nodes/AbstractNode';
import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import { BaseAction } from '../../reels/actions/BaseAction';
import type { IconIndex } from '../../reels/data/cells';
import { REPEATED_ANIMATION } from '../../reels/icons/IconWrapper';
import { LitCell } from '../lines/ColoringLine';
import type { AnimationScaleDataItem } from '../presentation/animationData';
import { blinkLines, type LinesWin, type ShownWin } from '../presentation/blinkActions';
import {
  iconAtPosition,
  payLinesOf,
  startOnIcon,
  stopOnIcon,
  winningPositions,
  withSound,
} from '../presentation/winCells';

/** What icons that play by themselves need of a win. */
export type IconsWin = LinesWin & Pick<ShownWin, 'viewReels'>;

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

/** The base of the wins that are shown once, by their icons. */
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

  /** The icons play for as long as the lines blink. The cells that have won are lit meanwhile. */
  protected createScaleAction({ iconsBatch }: AnimationScaleDataItem): AbstractAction {
    const { engine, winLines, winSound, config, lineModel, lineRenderer } = this.win;
    const { reelCount } = engine.reelConfig;
    const { blinkDuration, blinkIterations } = config;
    const won = winningPositions(winLines);
    const cells = iconsBatch
      .map(({ reel, line }) => line * reelCount + reel)
      .filter((position) => won.includes(position))
      .map((position) => new LitCell(lineModel.getSymbolBoundLine(position)));
    const lines = [...cells, ...payLinesOf(winLines, lineModel)];
    const info = new NamedIconWinAnimationInfo(this.win, this.objectToScale);
    return new SequenceInterval([
      ...iconsBatch.map(({ reel, line }) => info.startAnimationOnIcon(reel, line)),
      withSound(winSound, blinkLines(lineRenderer, lines, blinkDuration, blinkIterations)),
      ...iconsBatch.map(({ reel, line }) => info.stopAnimationOnIcon(reel, line)),
    ]);
  }
}
