import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { IDynamicPaymentPageApi } from '#framework/api/payments/DynamicPaymentPageApi';

export class DynamicPaymentPageService {
  private readonly api = inject(IDynamicPaymentPageApi);

  refreshPageAsync(featureName: string, token?: CancellationToken): Promise<void> {
    return this.api.refreshPageAsync(featureName, token);
  }
}
export { DynamicPaymentPageService as IDynamicPaymentPageService };
