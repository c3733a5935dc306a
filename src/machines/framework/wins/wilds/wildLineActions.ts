import type { AbstractAction } from '#engine/scene/actions/AbstractAction';
import { SequenceInterval } from '#engine/scene/actions/SequenceInterval';
import type { ISoundPlayer } from '#engine/scene/actions/soundActions';
import { AnimationLinesDataItem } from '../presentation/animationData';
import { FreeSpinNoWinLineAction, type ShownWin } from '../presentation/blinkActions';
import { NoWinLinesUtils } from '../presentation/NoWinLinesUtils';
import { SingleWinLineAction } from '../presentation/singleLineActions';
import { holdsAnyIcon, iconAtPosition, winningPositions, withLowMusic, withSound } from '../presentation/winCells';
import { WinLinesAnimationBuilder } from '../presentation/WinLinesAnimationBuilder';

/** Shows a win in which a wild takes part by its icons alone, without lines. */
export class WildAnimationBuilder {
  constructor(
    private readonly win: ShownWin,
    /** Filled with the other icons that the latest wild animation has played. */
    private readonly playedNonWilds: number[],
  ) {}

  /** Before the lines only the wilds play; in their place, all the icons of the lines that hold a wild. */
  buildWildAnimation(isBeforeLines: boolean): AbstractAction {
    const { engine, viewReels, wildIcons, winSound } = this.win;
    const isWild = (icon: number) => wildIcons.includes(icon);
    const winLines = this.win.winLines.filter((line) => holdsAnyIcon(line, viewReels, wildIcons));
    const icons = winningPositions(winLines)
      .map((position) => iconAtPosition(viewReels, position))
      .filter(({ drawableIndex }) => !isBeforeLines || isWild(drawableIndex));
    const others = new Set(icons.map(({ drawableIndex }) => drawableIndex).filter((icon) => !isWild(icon)));
    this.playedNonWilds.splice(0, Infinity, ...others);
    const sound = wildIcons.map((icon) => engine.iconModel.getIconSound(icon)).find(Boolean) ?? winSound;
    return withSound(sound, new SingleWinLineAction({ ...this.win, winLines }, new AnimationLinesDataItem([], icons)));
  }
}

/** Where a wild wins, its animation takes the place of the lines. */
export class WildFreeSpinNoWinLineAction extends FreeSpinNoWinLineAction {
  constructor(
    win: ShownWin,
    fsSound: ISoundPlayer | undefined,
    private readonly playedNonWilds: number[],
  ) {
    super(win, fsSound);
  }

  protected override build(): AbstractAction {
    return this.hasWild ? withLowMusic(this.fsSound, this.buildWildAnimation()) : super.build();
  }

  protected get hasWild() {
    return NoWinLinesUtils.isWildOnWinLines(this.win.winLines, this.win.viewReels, this.win.wildIcons);
  }

  protected buildWildAnimation(): AbstractAction {
    return new WildAnimationBuilder(this.win, this.playedNonWilds).buildWildAnimation(false);
  }
}

export class WildAutoSpinNoWinLineAction extends WildFreeSpinNoWinLineAction {
  protected override readonly isGeneralBlink = true;
}

/** Where a wild wins, its animation comes before all lines blink. */
export class WildAllLinesBlinkAction extends WinLinesAnimationBuilder {
  constructor(
    win: ShownWin,
    private readonly playedNonWilds: number[],
  ) {
    super(win);
  }

  protected override allLineBlinkAction(isGeneralBlink = true): AbstractAction {
    const { winLines, viewReels, wildIcons } = this.win;
    const blink = super.allLineBlinkAction(isGeneralBlink);
    if (!NoWinLinesUtils.isWildOnWinLines(winLines, viewReels, wildIcons)) return blink;
    const builder = new WildAnimationBuilder(this.win, this.playedNonWilds);
    return new SequenceInterval([builder.buildWildAnimation(isGeneralBlink), blink]);
  }
}
