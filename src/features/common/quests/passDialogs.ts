import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import type { UiController } from '#app/ui/controllers/UiController';
import { ui } from '#app/ui/controls/ui';
import { popup } from '#app/ui/popups/Popup';
import { PopupV3Layout } from '#app/ui/popups/PopupV3Layout';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { inject } from '#core/di/inject';
import { OperationResult } from '#core/tasks/OperationResult';
import { buyAndSubscribeDialog, regularDialog } from './PassDialogs.scene';
import { type IPaymentDialogFactory, PassPaymentChoice } from './passPayment';

type Choice = OperationResult<PassPaymentChoice> | undefined;

export class PrimePassRegularDialog extends ui(PopupV3Layout<Choice>, regularDialog) {}
export class PrimePassRegularDialogController extends popup({ view: PrimePassRegularDialog }) {
  protected override async onInitializeAsync() {
    const { view } = this;
    view.nodes.buyBtn.clicked.add(() => view.close(OperationResult.createCompleted(PassPaymentChoice.Regular)), this);
    view.nodes.closeBtn.clicked.add(view.dismiss, view);
  }
}

export class BuyAndSubscribeDialog extends ui(PopupV3Layout<Choice>, buyAndSubscribeDialog) {}
export class PrimePassBuyAndSubscribeDialogController extends popup({ view: BuyAndSubscribeDialog }) {
  protected override async onInitializeAsync() {
    const { view } = this;
    view.nodes.buyBtn.clicked.add(() => view.close(OperationResult.createCompleted(PassPaymentChoice.Regular)), this);
    view.nodes.subscribeBtn.clicked.add(
      () => view.close(OperationResult.createCompleted(PassPaymentChoice.Subscription)),
      this,
    );
    view.nodes.closeBtn.clicked.add(view.dismiss, view);
  }
}

/** The pages of the quests open the payment page at once, unless there is something to choose. */
export class Challenges2PaymentDialogFactory implements IPaymentDialogFactory {
  private readonly controllers = inject(IControllerFactory);

  async getRegularPaymentDialog(_parent: UiController<any>, _context: IViewContext) {
    return OperationResult.createCompleted(PassPaymentChoice.Regular);
  }

  async getSubscribePaymentDialog() {
    return OperationResult.createCompleted(PassPaymentChoice.Subscription);
  }

  getBuyAndSubscribePaymentDialog(parent: UiController<any>, context: IViewContext) {
    return this.askAsync(PrimePassBuyAndSubscribeDialogController, parent, context);
  }

  protected async askAsync(dialog: new () => UiController<Choice>, parent: UiController<any>, context: IViewContext) {
    const choice = await this.controllers.createEx(dialog).withContext(context).runAsync(parent.disposeToken);
    return choice ?? OperationResult.createEmpty<PassPaymentChoice>();
  }
}

/** The Quest Center first tells what the pass brings. */
export class QuestCenterPaymentDialogFactory extends Challenges2PaymentDialogFactory {
  override getRegularPaymentDialog(parent: UiController<any>, context: IViewContext) {
    return this.askAsync(PrimePassRegularDialogController, parent, context);
  }
}
