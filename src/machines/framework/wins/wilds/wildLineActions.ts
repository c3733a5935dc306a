import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { ISoundPlayer } from '#engine/scene/actions/soundActions';
import type { ReelIcons } from '../../core/answers/iconMatrices';
import type { WinLine } from '../../core/answers/SpinResponse';
import type { IReelEngine } from '../../reels/engine/IReelEngine';
import { REPEATED_ANIMATION } from '../../reels/icons/IconWrapper';
import type { ILinesRenderer } from '../lines/ILinesRenderer';
import type { LineModel } from '../lines/LineModel';
import { AnimationLinesDataItem } from '../presentation/animationData';
import { type BlinkConfig, FreeSpinNoWinLineAction } from '../presentation/blinkActions';
import { NoWinLinesUtils } from '../presentation/NoWinLinesUtils';
import { SingleWinLineAction } from '../presentation/singleLineActions';
import { holdsAnyIcon, iconAtPosition, winningPositions, withLowMusic, withSound } from '../presentation/winCells';
import { WinLinesAnimationBuilder } from '../presentation/WinLinesAnimationBuilder';

/** Shows a win in which a wild takes part by its icons alone, without lines. */
export class WildAnimationBuilder {
  constructor(
    private readonly engine: IReelEngine,
    private readonly lineRenderer: ILinesRenderer,
    private readonly config: BlinkConfig,
    private readonly lineModel: LineModel,
    private readonly winSound: ISoundPlayer | undefined,
    private readonly winLines: readonly WinLine[],
    private readonly viewReels: ReelIcons,
    private readonly wildIcons: readonly number[],
    /** Without a name the icons play their main animation. */
    private readonly animation: string,
    /** Filled with the other icons that the latest wild animation has played. */
    private readonly playedNonWilds: number[],
  ) {}

  /** Before the lines only the wilds play; in their place, all the icons of the lines that hold a wild. */
  buildWildAnimation(isBeforeLines: boolean): AbstractAction {
    const { engine, viewReels, wildIcons, lineModel, lineRenderer, config } = this;
    const animation = this.animation || REPEATED_ANIMATION;
    const isWild = (icon: number) => wildIcons.includes(icon);
    const lines = this.winLines.filter((line) => holdsAnyIcon(line, viewReels, wildIcons));
    const icons = winningPositions(lines)
      .map((position) => iconAtPosition(viewReels, position))
      .filter(({ drawableIndex }) => !isBeforeLines || isWild(drawableIndex));
    const others = new Set(icons.map(({ drawableIndex }) => drawableIndex).filter((icon) => !isWild(icon)));
    this.playedNonWilds.splice(0, Infinity, ...others);
    const item = new AnimationLinesDataItem([], icons);
    const sound = wildIcons.map((icon) => engine.iconModel.getIconSound(icon)).find(Boolean) ?? this.winSound;
    return withSound(sound, new SingleWinLineAction(engine, lines, lineModel, lineRenderer, config, animation, item));
  }
}

/** Where a wild wins, its animation takes the place of the lines. */
export class WildFreeSpinNoWinLineAction extends FreeSpinNoWinLineAction {
  constructor(
    engine: IReelEngine,
    viewReels: ReelIcons,
    winLines: readonly WinLine[],
    lineModel: LineModel,
    lineRenderer: ILinesRenderer,
    config: BlinkConfig,
    winSound: ISoundPlayer | undefined,
    fsSound: ISoundPlayer | undefined,
    private readonly animation: string,
    private readonly wildIcons: readonly number[],
    private readonly playedNonWilds: number[],
  ) {
    super(engine, viewReels, winLines, lineModel, lineRenderer, config, winSound, fsSound);
  }

  protected override build(): AbstractAction {
    return this.hasWild ? withLowMusic(this.fsSound, this.buildWildAnimation()) : super.build();
  }
  protected get hasWild() {
    return NoWinLinesUtils.isWildOnWinLines(this.winLines, this.viewReels, this.wildIcons);
  }
  protected buildWildAnimation(): AbstractAction {
    const { engine, lineRenderer, config, lineModel, winSound, winLines, viewReels, wildIcons } = this;
    // prettier-ignore
    const builder = new WildAnimationBuilder(engine, lineRenderer, config, lineModel, winSound, winLines, viewReels, wildIcons, this.animation, this.playedNonWilds);
    return builder.buildWildAnimation(false);
  }
}

export class WildAutoSpinNoWinLineAction extends WildFreeSpinNoWinLineAction {
  protected override readonly isGeneralBlink = true;

  constructor(
    engine: IReelEngine,
    viewReels: ReelIcons,
    winLines: readonly WinLine[],
    lineModel: LineModel,
    lineRenderer: ILinesRenderer,
    config: BlinkConfig,
    winSound: ISoundPlayer | undefined,
    fsSound: ISoundPlayer | undefined,
    wildIcons: readonly number[],
    animation: string,
    playedNonWilds: number[],
  ) {
    // prettier-ignore
    super(engine, viewReels, winLines, lineModel, lineRenderer, config, winSound, fsSound, animation, wildIcons, playedNonWilds);
  }
}

/** Where a wild wins, its animation comes before all lines blink. */
export class WildAllLinesBlinkAction extends WinLinesAnimationBuilder {
  constructor(
    private readonly playedNonWilds: number[],
    ...values: ConstructorParameters<typeof WinLinesAnimationBuilder>
  ) {
    super(...values);
  }

  protected override allLineBlinkAction(isGeneralBlink = true): AbstractAction {
    const { engine, lineRenderer, config, lineModel, winSound, winLines, viewReels, wildIndexes } = this;
    const blink = super.allLineBlinkAction(isGeneralBlink);
    if (!NoWinLinesUtils.isWildOnWinLines(winLines, viewReels, wildIndexes)) return blink;
    // prettier-ignore
    const builder = new WildAnimationBuilder(engine, lineRenderer, config, lineModel, winSound, winLines, viewReels, wildIndexes, this.animation, this.playedNonWilds);
    return new SequenceInterval([builder.buildWildAnimation(isGeneralBlink), blink]);
  }
}
