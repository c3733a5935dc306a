import { service } from '#core/di/service';
import type { ISlotParams } from './ISlotParams';

/** The parameters of a machine with several reel engines, one entry for each engine. */
export interface IMultiEngineSlotParams {
  readonly params: readonly ISlotParams[];
}
export const IMultiEngineSlotParams = service<IMultiEngineSlotParams>('IMultiEngineSlotParams');
