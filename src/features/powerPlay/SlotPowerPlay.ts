import { IStageHolder } from '#app/stages/IStageHolder';
import { getCurrentViewContext } from '#app/stages/topStage';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { IExceptionHandlerFactory } from '#app/ui/errors/IExceptionHandlerFactory';
import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { listens, on } from '#core/bus/handles';
import { stopAndDispose } from '#core/controllers/Controller';
import { inject } from '#core/di/inject';
import { runAndForget } from '#core/tasks/tasks';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { UserChangedEvent } from '#framework/services/session/sessionEvents';
import type { ISlotPowerPlay, PowerPlaySlotControllerParams } from '#machines/framework/screen/stage/slotFeatures';
import { PowerPlayPaymentPageShowEvent, ShowPowerPlaySlotEvent } from '#machines/framework/screen/stage/stageMessages';
import { IPowerPlayService } from './PowerPlayService';
import { PowerPlayExceptionHandler } from './powerPlayServices';
import type { PowerPlaySlotController } from './PowerPlaySlotController';

/** Opens the page of the open machine's package. */
export class PowerPlayPopupLauncher {
  private readonly popups = inject(IPopupQueue);
  private readonly errors = inject(IExceptionHandlerFactory).create(PowerPlayExceptionHandler);
  private readonly listening = listens(
    this,
    on(PowerPlayPaymentPageShowEvent, this.showPageAsync),
    on(UserChangedEvent, () => this.offered.clear()),
  );
  /** The machines whose page has opened in this session. Unasked, it does so once for each. */
  private readonly offered = new Set<number>();
  private machineId: number | undefined;

  async initializeAsync(machineId: number) {
    this.machineId = machineId;
  }

  private async showPageAsync({ machineId, isUnasked }: PowerPlayPaymentPageShowEvent) {
    if (machineId !== this.machineId || (isUnasked && this.offered.has(machineId))) return;
    this.offered.add(machineId);
    const source = isUnasked ? BlockingActionSource.AsyncPopup : BlockingActionSource.UserClick;
    const order = { type: BlockingActionCommandType.PowerPlay_PaymentPage, source, overlay: !isUnasked };
    try {
      const { PowerPlayPaymentPageController } = await import('./PowerPlayPaymentPageController');
      await this.popups.openAsync(order, PowerPlayPaymentPageController, machineId);
    } catch (error) {
      if (isUnasked) this.errors.handleException(error, 'Could not offer power play');
      else await this.errors.handleExceptionWithErrorPopupAsync(error, 'Could not open the page of power play');
    }
  }
}

/** Connects power play with the slot stage. */
export class SlotPowerPlay implements ISlotPowerPlay {
  private readonly service = inject(IPowerPlayService);
  private readonly launcher = inject(PowerPlayPopupLauncher);
  private readonly controllers = inject(IControllerFactory);
  private readonly stages = inject(IStageHolder);
  private readonly listening = listens(this, on(ShowPowerPlaySlotEvent, this.showAsync));
  private slot: { readonly machineId: number; readonly controller: Promise<PowerPlaySlotController> } | undefined;

  isInPaymentPageAsync(machineId: number) {
    return this.service.isMachineIdInPaymentPageAsync(machineId);
  }

  isActive(machineId: number) {
    return this.service.isPowerPlayActiveOnMachine(machineId);
  }

  removeSession(machineId: number) {
    this.service.removePowerPlaySession(machineId);
  }

  initializePopupLauncherAsync(machineId: number) {
    return this.launcher.initializeAsync(machineId);
  }

  initializeSlotLauncher(parameters: PowerPlaySlotControllerParams) {
    const controller = this.createControllerAsync(parameters);
    this.slot = { machineId: parameters.machineId, controller };
    runAndForget(controller, this, 'Could not prepare power play');
  }

  private async createControllerAsync(parameters: PowerPlaySlotControllerParams) {
    const { PowerPlaySlotController } = await import('./PowerPlaySlotController');
    const controller = await this.controllers
      .createEx(PowerPlaySlotController, parameters)
      .withContext(getCurrentViewContext(this.stages))
      .buildAsync(parameters.token);
    parameters.token.register(() => stopAndDispose(controller));
    if (!controller.isDisposed) controller.start();
    return controller;
  }

  private async showAsync({ currentLiquidPercent, spinsLeft, withAnimation }: ShowPowerPlaySlotEvent) {
    if (!this.slot) return;
    const { machineId, controller } = this.slot;
    this.service.updateActiveMachines(machineId);
    (await controller).applyPowerPlay(currentLiquidPercent, spinsLeft, withAnimation);
  }
}
