import { service } from '#core/di/service';
import type { ReelMapping } from '../../reels/modes/multiEngine';
import type { ISlotParams } from './ISlotParams';

/** The parameters of a machine with several reel engines, one entry for each engine. */
export interface IMultiEngineSlotParams {
  readonly params: readonly ISlotParams[];
  /** By engine, the part of an answer's icons that it shows. An engine without an entry begins at the first cell. */
  readonly reelMappings?: readonly ReelMapping[];
}
export const IMultiEngineSlotParams = service<IMultiEngineSlotParams>('IMultiEngineSlotParams');
