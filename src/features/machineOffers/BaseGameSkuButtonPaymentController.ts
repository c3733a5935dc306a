import { IControllerFactory } from '#app/ui/controllers/IControllerFactory';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { runAndForget } from '#core/tasks/tasks';
import type { ContainerNode } from '#engine/nodes/ContainerNode';
import { PaymentType } from '#framework/enums/PaymentType';
import type { IBaseGameSkuButtonPaymentController } from '#machines/framework/screen/stage/slotFeatures';
import { IPaymentPageProvider } from '../common/payments/pages/PaymentPageProvider';
import { BaseGameSkuCurrencyInfo, machineFeaturesOf } from './machineOfferRecords';

/** Gives a machine that has an offer its button. The machine does not wait for it. */
export class BaseGameSkuButtonPaymentController implements IBaseGameSkuButtonPaymentController {
  private readonly pages = inject(IPaymentPageProvider);
  private readonly controllers = inject(IControllerFactory);

  async initMachineButtonAsync(machineId: number, placeholder: ContainerNode, token: CancellationToken) {
    runAndForget(this.showButtonAsync(machineId, placeholder, token), this, 'Could not show the offer of the machine');
  }

  private async showButtonAsync(machineId: number, placeholder: ContainerNode, token: CancellationToken) {
    const page = await this.pages.tryReadAsync({ sells: PaymentType.FreeSpins }, BaseGameSkuCurrencyInfo, token);
    for (const { currencyInfo, sent } of page?.options ?? []) {
      const spins = currencyInfo.baseGameSkuData ?? machineFeaturesOf(sent)[0];
      if (spins?.machineId !== machineId) continue;
      const { MachineOfferButtonController } = await import('./MachineOfferButtonController');
      const builder = this.controllers.createEx(MachineOfferButtonController, currencyInfo.optionId, spins);
      return await builder.withCanvas(placeholder).runAsync(token);
    }
  }
}
