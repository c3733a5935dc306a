import type { IViewContext } from '#app/ui/showing/IViewContext';
import { service } from '#core/di/service';
import type { CancellationToken } from '#core/tasks/CancellationToken';

/** What a feature shows after its pass was bought. */
export interface IPostPaymentFlow {
  runFlowAfterRegularPaymentAsync(viewContext: IViewContext, token?: CancellationToken): Promise<void>;
  runFlowAfterSubscribePaymentAsync(
    viewContext: IViewContext,
    purchase: unknown,
    token?: CancellationToken,
  ): Promise<void>;
  runFlowAfterRegularOrSubscribePayment(
    viewContext: IViewContext,
    purchase: unknown,
    token?: CancellationToken,
  ): Promise<void>;
}
export const IPostPaymentFlow = service<IPostPaymentFlow>('IPostPaymentFlow');

export class EmptyPostPaymentFlow implements IPostPaymentFlow {
  async runFlowAfterRegularPaymentAsync() {}
  async runFlowAfterSubscribePaymentAsync() {}
  async runFlowAfterRegularOrSubscribePayment() {}
}
