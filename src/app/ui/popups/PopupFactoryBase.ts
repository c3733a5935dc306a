import { inject } from '#core/di/inject';
import { IUiControlFactory, type UiControlClass } from '../controls/IUiControlFactory';
import { IOverlayController } from '../overlay/IOverlayController';

/** The base of the factories that keep the player waiting under the overlay while a control loads. */
export abstract class PopupFactoryBase {
  protected readonly controls = inject(IUiControlFactory);
  protected readonly overlays = inject(IOverlayController);

  /** Creates a control under the overlay, with the given function or else with the control factory. */
  protected async getUiControlAsync<C extends UiControlClass>(
    type: C,
    createAsync?: () => Promise<InstanceType<C>>,
  ): Promise<InstanceType<C>> {
    return (
      createAsync?.() ?? (this.controls.createAndInitializeAsync<UiControlClass>(type) as Promise<InstanceType<C>>)
    );
  }

  protected async getUiControlWithOverlayAsync<C extends UiControlClass>(
    type: C,
    createAsync?: () => Promise<InstanceType<C>>,
  ): Promise<InstanceType<C>> {
    using _ = this.overlays.showGlobalOverlay({ name: type.name });
    return await this.getUiControlAsync(type, createAsync);
  }
}
