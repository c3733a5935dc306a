import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { popup } from '#app/ui/popups/Popup';
import { inject } from '#core/di/inject';
import { CancellationTokenSource } from '#core/tasks/CancellationToken';
import { whenAll } from '#core/tasks/tasks';
import { PetExceptionHandler } from '../data/PetExceptionHandler';
import { PetLobbyCommonToasterController } from './PetCommonToasterController';
import { PetLobbyToasterUiControl } from './petToasterControls';

/** Holds the toaster over the lobby, whose other buttons can still be pressed. */
export class PetLobbyToasterPopupController extends popup({
  view: PetLobbyToasterUiControl,
  errors: PetExceptionHandler,
}) {
  private readonly controllerFactory = inject(IControllerFactory);

  constructor(private readonly addedTreats: number) {
    super();
  }

  protected override async onStartAsync() {
    const { view, stopToken } = this;
    using end = CancellationTokenSource.createLinkedTokenSource(stopToken);
    const { toasterHolder } = view.nodes;
    const toaster = this.controllerFactory
      .createEx(PetLobbyCommonToasterController, this.addedTreats)
      .withCanvas(toasterHolder)
      .runAsync(end.token);
    // The popup also closes when the player leaves the lobby.
    const showing = this.screen.showPopupV3Async(view, end.token).finally(() => end.cancel());
    await whenAll([showing, toaster.finally(() => view.dismiss())]);
  }
}
