import { inject } from '#core/di/inject';
import type { IPageProvider } from './IPageProvider';
import { IUiControlFactory, type UiControlClass, type ValuesOf } from './IUiControlFactory';

export class ControlFactoryPageProvider implements IPageProvider {
  private readonly controlFactory = inject(IUiControlFactory);

  getPageAsync<C extends UiControlClass>(type: C, ...values: ValuesOf<C>): Promise<InstanceType<C>> {
    return this.controlFactory.createAndInitializeAsync(type, {}, ...values);
  }
}
