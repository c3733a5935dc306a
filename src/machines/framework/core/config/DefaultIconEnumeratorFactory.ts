import { DefaultIconEnumerator } from '../../reels/enumerators/DefaultIconEnumerator';
import type { ISlotParams } from './ISlotParams';

/** Serves a set of reels that has a size but no parameters of its own. */
export class DefaultIconEnumeratorFactory {
  constructor(private readonly slotParams: Pick<ISlotParams, 'reelCount' | 'lineCount'>) {}

  createIconEnumerator() {
    return new DefaultIconEnumerator(this.slotParams.reelCount, this.slotParams.lineCount);
  }
}
