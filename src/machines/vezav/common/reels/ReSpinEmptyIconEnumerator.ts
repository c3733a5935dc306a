import { RandomUtils } from '#engine/RandomUtils';
import { ConditionConstants } from '../../../framework/components/conditions/ConditionConstants';
import type { IConditionProvider } from '../../../framework/components/conditions/ConditionProvider';
import type { IResponseProvider } from '../../../framework/core/answers/IResponseProvider';
import { DefaultIconEnumerator } from '../../../framework/reels/enumerators/DefaultIconEnumerator';

interface ReSpinIcons {
  /** What the server calls an empty cell. */
  readonly emptyIconId: number;
  readonly respinEmptyIconId: number;
  readonly highIcons: readonly number[];
  /** In re-spins the first of them lands as a coin. */
  readonly wildIcons: readonly number[];
  readonly respinCashIconId: number;
}

/** Lets high icons land in the empty cells, but in re-spins leaves those cells empty. */
export class ReSpinEmptyIconEnumerator extends DefaultIconEnumerator {
  private readonly isReSpins;

  constructor(
    private readonly config: { readonly icons: ReSpinIcons },
    reelCount: number,
    lineCount: number,
    conditionProvider: Pick<IConditionProvider, 'getCondition'>,
    private readonly responseProvider: Pick<IResponseProvider, 'current' | 'previous'>,
  ) {
    super(reelCount, lineCount);
    this.isReSpins = conditionProvider.getCondition(ConditionConstants.IS_RE_SPINS);
  }

  override setWinTapes(reel: number, tapes: readonly number[]) {
    const { emptyIconId, respinEmptyIconId, highIcons, wildIcons, respinCashIconId } = this.config.icons;
    const { current, previous } = this.responseProvider;
    const isReSpins = this.isReSpins.isSatisfied(current, previous);
    const filled = tapes.map((icon) => {
      if (icon !== emptyIconId) return icon;
      return isReSpins ? respinEmptyIconId : RandomUtils.randomElement(highIcons)!;
    });
    super.setWinTapes(
      reel,
      isReSpins ? filled.map((icon) => (icon === wildIcons[0] ? respinCashIconId : icon)) : filled,
    );
  }
}
