import type { IPageProvider } from '#app/ui/controls/IPageProvider';
import { IUiControlFactory, type UiControlClass, type ValuesOf } from '#app/ui/controls/IUiControlFactory';
import { inject } from '#core/di/inject';

/** Makes a page at once, from a folder that is loaded already. */
export class SyncPageProvider {
  private readonly controlFactory = inject(IUiControlFactory);

  getPage<C extends UiControlClass>(type: C, ...values: ValuesOf<C>): InstanceType<C> {
    return this.controlFactory.createAndInitialize(type, {}, ...values);
  }
}

/** Makes pages whose scene path holds the page's number. */
export class TutorialPageProvider implements IPageProvider {
  private readonly uiControlFactory = inject(IUiControlFactory);

  getPageAsync<C extends UiControlClass>(type: C, ...values: ValuesOf<C>): Promise<InstanceType<C>> {
    return this.uiControlFactory.createAndInitializeAsync(type, { pathValues: [String(values[0])] }, ...values);
  }
}
