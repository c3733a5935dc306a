import { service } from '#core/di/service';
import type { UiControlClass, ValuesOf } from './IUiControlFactory';

/** Makes the pages of a "how to play" popup when they are asked for. */
export interface IPageProvider {
  getPageAsync<C extends UiControlClass>(type: C, ...values: ValuesOf<C>): Promise<InstanceType<C> | undefined>;
}
export const IPageProvider = service<IPageProvider>('IPageProvider');
