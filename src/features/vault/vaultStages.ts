import type { StageParams } from '#app/stages/params/StageParams';
import { SubStageBase } from '#app/stages/SubStageBase';
import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { inject } from '#core/di/inject';
import { AnswerSubStage } from '../common/coinBox/coinBoxViews';
import { IPaymentPageProvider } from '../common/payments/pages/PaymentPageProvider';
import { Vault2DataProvider } from './Vault2DataProvider';
import { Vault2ScreenController } from './Vault2ScreenController';
import { type Vault2FinishCollectParams, Vault2ScreenParams, type Vault2SubStageParams } from './vaultRecords';
import { Vault2FinishCollectScreen, Vault2TryAgainPopup } from './vaultViews';

/** It ends with false when there was nothing to sell. */
export class Vault2SubStage extends SubStageBase<Vault2SubStageParams, boolean> {
  private readonly provider = inject(Vault2DataProvider);
  private readonly pages = inject(IPaymentPageProvider);
  private readonly controllers = inject(IControllerFactory);

  protected override async onStartAsync() {
    const { cancellationToken: token, viewContext } = this;
    const page = await this.provider.getPaymentPageAsync(token);
    const { state } = this.provider;
    if (!page || !state) {
      if (viewContext) await this.pages.showNoPagePopupAsync(viewContext, token);
      return false;
    }
    const { screenType, tranFunnelId } = this.parameters;
    const parameters = new Vault2ScreenParams(state, page, screenType, tranFunnelId);
    await this.controllers.createEx(Vault2ScreenController, parameters).withContext(viewContext).runAsync(token);
    return true;
  }
}

export class Vault2FinishCollectSubStage extends AnswerSubStage<Vault2FinishCollectParams> {
  protected override async createScreenAsync() {
    return (await this.controls.createAndInitializeAsync(Vault2FinishCollectScreen)).showCoins(this.parameters.coins);
  }
}

export class Vault2TryAgainSubStage extends AnswerSubStage<StageParams> {
  protected override createScreenAsync() {
    return this.controls.createAndInitializeAsync(Vault2TryAgainPopup);
  }
}
