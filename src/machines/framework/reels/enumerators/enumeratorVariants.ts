import { RandomUtils } from '#engine/RandomUtils';
import { asReels, type ReelIcons } from '../../core/answers/iconMatrices';
import { RandomIconHelper } from '../data/randomIcons';
import { DefaultIconEnumerator } from './DefaultIconEnumerator';
import { NO_ICON } from './IIconEnumerator';
import type { SuperSymbol } from './SuperSymbol';
import { type CorrectFunction, SymbolEnumerator } from './SymbolEnumerator';

const mapIcons = (reels: ReelIcons, change: (icon: number, reel: number) => number) =>
  asReels(reels.map((icons, reel) => icons.map((icon) => change(icon, reel))));

/** Replaces icons of the initial reels and of the stops before the base stores them. */
abstract class ReplacingIconEnumerator extends DefaultIconEnumerator {
  override setInitialReels(reels: ReelIcons) {
    super.setInitialReels(mapIcons(reels, (icon) => this.replace(icon)));
  }

  override setWinTapes(reel: number, icons: readonly number[]) {
    const replaced = icons.map((icon) => this.replace(icon));
    super.setWinTapes(reel, replaced);
  }

  protected abstract replace(icon: number): number;
}

export class FakeIconsReplacingIconEnumerator extends ReplacingIconEnumerator {
  constructor(
    reelCount: number,
    lineCount: number,
    private readonly serverFakeIcons: readonly number[],
    private readonly startIconId = 6,
    private readonly iconsCount = 7,
  ) {
    super(reelCount, lineCount);
  }

  protected replace(icon: number) {
    if (!this.serverFakeIcons.includes(icon)) return icon;
    return RandomIconHelper.getRandomIconByAmount(this.startIconId, this.iconsCount);
  }
}

export class WildReplacingIconEnumerator extends ReplacingIconEnumerator {
  protected replace(icon: number) {
    return icon === 24 ? RandomUtils.next(4, 10) : icon;
  }
}

const correct = (icon: number) => (icon >= 19 && icon <= 28 ? icon - 16 : icon);

export class CorrectingIconEnumerator extends DefaultIconEnumerator {
  override setInitialReels(reels: ReelIcons) {
    super.setInitialReels(mapIcons(reels, correct));
  }

  override getNext(reel: number, position: number) {
    return correct(super.getNext(reel, position));
  }
}

export class ReelReplacingIconEnumerator extends DefaultIconEnumerator {
  enableReelReplacing = false;

  constructor(
    reelCount: number,
    lineCount: number,
    private readonly replacedReel: number,
    private readonly replacementIcons: readonly number[],
  ) {
    super(reelCount, lineCount);
  }

  override setWinTapes(reel: number, icons: readonly number[]) {
    const isReplaced = this.enableReelReplacing && reel === this.replacedReel;
    super.setWinTapes(reel, isReplaced ? icons.map(() => RandomUtils.randomElement(this.replacementIcons)!) : icons);
  }
}

/** Spins the icons of the chosen denomination. */
export class DenominationIconEnumerator extends DefaultIconEnumerator {
  constructor(
    reelCount: number,
    lineCount: number,
    private readonly denominationPanel: { getReplacedIcon(icon: number): number },
  ) {
    super(reelCount, lineCount);
  }

  override getNext(reel: number, position: number) {
    return this.spinedReels.length ? super.getNext(reel, position) : 0;
  }

  protected override getFillerIcon(reel: number, position: number) {
    const icon = this.spinedReels[(position >>> 0) % this.spinedReels.length]![reel];
    return icon === undefined ? 0 : this.denominationPanel.getReplacedIcon(icon);
  }
}

/** On every engine but the regular one, all lines of a reel stop on its first icon. */
export class MultiEngineIconEnumerator extends DefaultIconEnumerator {
  constructor(
    reelCount: number,
    lineCount: number,
    private readonly regularEngineIndex: number,
    private readonly engineIndex: number,
  ) {
    super(reelCount, lineCount);
  }

  override getNext(reel: number, position: number) {
    return this.spinedReels.length ? super.getNext(reel, position) : 0;
  }

  protected override findWinLine(reel: number, position: number) {
    const line = super.findWinLine(reel, position);
    return this.engineIndex === this.regularEngineIndex ? line : Math.min(line, 0);
  }
}

export class NudgedWinIndexIconEnumerator extends DefaultIconEnumerator {
  private readonly nudgedIcons = this.winTapes.map(() => new Map<number, number>());

  mapNudgedWinIndex(reel: number, position: number, icon: number) {
    this.nudgedIcons[reel]!.set(position, icon);
  }

  clearNudgedWinIndexes() {
    for (const icons of this.nudgedIcons) icons.clear();
  }

  override getNext(reel: number, position: number) {
    return this.nudgedIcons[reel]?.get(position) ?? super.getNext(reel, position);
  }
}

/** While a reel nudges, only its stop icons are seen. */
export class NudgingWildSymbolEnumerator extends SymbolEnumerator {
  private readonly nudgingReels: boolean[] = [];

  constructor(
    reelCount: number,
    lineCount: number,
    superSymbols: readonly SuperSymbol[],
    correctFunction: CorrectFunction,
    private readonly nudgingWilds: readonly { readonly index: number }[],
  ) {
    super(reelCount, lineCount, superSymbols, correctFunction);
  }

  setNudgingActive(reel: number, isActive: boolean) {
    this.nudgingReels[reel] = isActive;
  }

  override setInitialReels(reels: ReelIcons) {
    const isWild = (icon: number) => this.nudgingWilds.some(({ index }) => index === icon);
    super.setInitialReels(mapIcons(reels, (icon, reel) => (isWild(icon) ? this.correctFunction(reel) : icon)));
  }

  override getNext(reel: number, position: number) {
    return this.nudgingReels[reel] && this.findWinLine(reel, position) < 0 ? NO_ICON : super.getNext(reel, position);
  }
}

/** Opens the machine with low icons in the place of tall and special ones. */
export class LowIconInitialSymbolEnumerator extends SymbolEnumerator {
  constructor(
    reelCount: number,
    lineCount: number,
    superSymbols: readonly SuperSymbol[],
    correctFunction: CorrectFunction,
    private readonly tallIcons: readonly number[],
    private readonly lowIcons: readonly number[],
  ) {
    super(reelCount, lineCount, superSymbols, correctFunction);
  }

  override setInitialReels(reels: ReelIcons) {
    const lower = (icon: number) =>
      icon < 2 || this.tallIcons.includes(icon) ? RandomUtils.randomElement(this.lowIcons)! : icon;
    super.setInitialReels(mapIcons(reels, lower));
  }
}
