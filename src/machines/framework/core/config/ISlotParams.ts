import { service } from '#core/di/service';
import type { StandardSlotParams } from './StandardSlotParams';

/** What a machine is: its size, the roles of its icons and the names in its scenes. */
export type ISlotParams = StandardSlotParams;
export const ISlotParams = service<ISlotParams>('ISlotParams');
