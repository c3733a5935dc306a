import { Logger } from '#core/logging/Logger';
import { DeliveryErrorReason, type IDeliveryObserver } from '#net/realtime/client/delivery';

const log = new Logger('VarnicaDeliveryObserver');

export class VarnicaDeliveryObserver implements IDeliveryObserver {
  deliveryError(reason: DeliveryErrorReason, text = '', exception?: unknown) {
    log.error(`DeliveryError: DeliveryErrorReason ${DeliveryErrorReason[reason]} ${text}`, exception);
  }

  terminated(text = '', exception?: unknown) {
    log.error(`Terminated: ${text}`, exception);
  }
}
