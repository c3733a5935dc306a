import { inject } from '#core/di/inject';
import type { IMultiEngineSlotParams } from '../../../framework/core/config/IMultiEngineSlotParams';
import { ISlotParams } from '../../../framework/core/config/ISlotParams';
import { smallSlotIds } from './SmallSlots.scene';

/** The main slot, and four small ones that stand below each other in the answers in which they spin. */
export class SmallSlotsParams implements IMultiEngineSlotParams {
  readonly params = Array<ISlotParams>(1 + smallSlotIds.length).fill(inject(ISlotParams));
  readonly reelMappings = [0, ...smallSlotIds.keys()].map((place) => ({
    reel: 0,
    line: place * this.params[0]!.lineCount,
  }));
}
