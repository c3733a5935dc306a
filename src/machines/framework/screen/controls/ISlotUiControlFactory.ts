import type { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import { service } from '#core/di/service';

/** Creates controls whose scenes lie in the folder of the open machine: their paths begin with "slot/". */
export interface ISlotUiControlFactory extends IUiControlFactory {}
export const ISlotUiControlFactory = service<ISlotUiControlFactory>('ISlotUiControlFactory');
