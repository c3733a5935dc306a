import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { popup } from '#app/ui/popups/Popup';
import { inject } from '#core/di/inject';
import { PetCommonToasterParams } from '#machines/framework/screen/stage/slotFeatures';
import { PetExceptionHandler } from '../data/PetExceptionHandler';
import { PetLobbyCommonToasterController } from './PetCommonToasterController';
import { PetLobbyToasterUiControl } from './petToasterControls';

/** Holds the toaster over the lobby, whose other buttons can still be pressed. */
export class PetLobbyToasterPopupController extends popup({
  view: PetLobbyToasterUiControl,
  errors: PetExceptionHandler,
}) {
  private readonly controllerFactory = inject(IControllerFactory);

  protected override async onStartAsync() {
    const { view, stopToken } = this;
    const showing = this.screen.showPopupV3Async(view, stopToken);
    const { toasterHolder } = view.nodes;
    const params = new PetCommonToasterParams(toasterHolder, stopToken, false, 0);
    try {
      await this.controllerFactory
        .createEx(PetLobbyCommonToasterController, params)
        .withCanvas(toasterHolder)
        .runAsync(stopToken);
    } finally {
      view.dismiss();
    }
    await showing;
  }
}
