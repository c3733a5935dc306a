import { IStageHolder } from '#app/stages/IStageHolder';
import { getCurrentViewContext } from '#app/stages/topStage';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { IPopupQueue } from '#app/ui/popups/IPopupQueue';
import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { BlockingActionCommandType } from '#framework/enums/BlockingActionCommandType';
import { BlockingActionSource } from '#framework/enums/BlockingActionSource';
import { ShowTreasureHuntPaymentPageEvent } from '../treasureHuntServices';

/** Opens the page that sells wheels for the treasure hunt. */
export class TreasureHuntExtraWheelsBuyLauncher {
  private readonly controllers = inject(IControllerFactory);
  private readonly stages = inject(IStageHolder);

  /** Resolves when the page has closed. Without a screen it shows where the player is. */
  async showAsync({ referrer, screen }: ShowTreasureHuntPaymentPageEvent, token?: CancellationToken) {
    const { TreasureHuntExtraWheelsBuyPopupController } = await import('./TreasureHuntExtraWheelsBuyPopupController');
    return this.controllers
      .createEx(TreasureHuntExtraWheelsBuyPopupController, referrer)
      .withContext(screen ?? getCurrentViewContext(this.stages))
      .runAsync(token);
  }
}

/** Answers whoever asks for the page by a message. A second press opens no second one. */
export class TreasureHuntPaymentPageOpener {
  private readonly launcher = inject(TreasureHuntExtraWheelsBuyLauncher);
  private readonly popups = inject(IPopupQueue);
  readonly listening = listens(this, on(ShowTreasureHuntPaymentPageEvent, this.openAsync, 'Could not offer wheels'));

  private async openAsync(event: ShowTreasureHuntPaymentPageEvent) {
    const order = { type: BlockingActionCommandType.ExtraPicks_PP, source: BlockingActionSource.UserClick };
    await this.popups.runAsync(order, () => this.launcher.showAsync(event));
  }
}
