import type { ISlotSidePanelManager, SlotScreenView } from '#app/stages/slot/sideControllers';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { inject } from '#core/di/inject';
import { type CancellationToken, CancellationTokenSource } from '#core/tasks/CancellationToken';
import type { GameSubType } from '#framework/api/lobby/GameSubType';
import type { GameOrientation } from '#framework/util/GameOrientation';
import type { GameFeatureManager } from '#machines/framework/screen/bets/GameFeatureManager';
import type { LeftSideInteractivePanelController } from './LeftSideInteractivePanelController';

/** Stands in for the side panel's controller towards the slot stage, and loads its code when a machine opens. */
export class SlotSidePanelManager implements ISlotSidePanelManager {
  private readonly controllers = inject(IControllerFactory);
  private readonly lifetime = new CancellationTokenSource();
  private controller: LeftSideInteractivePanelController | undefined;

  get contestsPanelController() {
    return this.controller?.contestsPanelController;
  }

  get panelUiControl() {
    return this.controller?.panelUiControl;
  }

  get superWinSlotIndicatorHolder() {
    return this.panelUiControl!.nodes.superWinSlotIndicatorHolder;
  }

  get teaserHolder() {
    return this.panelUiControl!.nodes.teaserHolder;
  }

  get petToasterHolder() {
    return this.panelUiControl!.nodes.petToasterHolder;
  }

  get isDisposed() {
    return this.lifetime.token.isCancellationRequested;
  }

  async setDefaultState(screen: SlotScreenView, machine: GameSubType, orientation: GameOrientation) {
    const { token } = this.lifetime;
    const { LeftSideInteractivePanelController } = await import('./LeftSideInteractivePanelController');
    token.throwIfCancellationRequested();
    const controller = await this.controllers
      .createEx(LeftSideInteractivePanelController)
      .withContext(screen)
      .buildAsync(token);
    this.controller = controller;
    controller.start();
    token.register(() => controller.dispose());
    await controller.setDefaultState(screen.nodes, machine, orientation);
  }

  async postInitializeAsync(machine: GameSubType, token: CancellationToken) {
    await this.controller?.postInitializeAsync(machine, token);
  }

  startInteractivePanel(gameFeatureManager: GameFeatureManager, token: CancellationToken) {
    this.controller?.startInteractivePanel(gameFeatureManager, token);
  }

  dispose() {
    this.lifetime.cancel();
    this.controller = undefined;
  }
}
