import { IStageHolder } from '#app/stages/IStageHolder';
import { getCurrentViewContext } from '#app/stages/topStage';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { listens, on } from '#core/bus/handles';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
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

/** Answers whoever asks for the page by a message. */
export class TreasureHuntPaymentPageOpener {
  private readonly launcher = inject(TreasureHuntExtraWheelsBuyLauncher);
  readonly listening = listens(this, on(ShowTreasureHuntPaymentPageEvent, this.openAsync, 'Could not offer wheels'));

  private async openAsync(event: ShowTreasureHuntPaymentPageEvent) {
    await this.launcher.showAsync(event);
  }
}
