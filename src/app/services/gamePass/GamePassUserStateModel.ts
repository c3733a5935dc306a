import { SECOND } from '#core/dates';
import { GamePassSubscriptionDto, type GamePassUserStateResponse } from '#framework/api/gamePass/GamePassApi';

export class GamePassSubscriptionModel {
  readonly clientTypeId: number;
  readonly isSubscribed: boolean;
  readonly isSubscriptionCanceled: boolean;
  readonly hasBillingError: boolean;

  constructor({ clientTypeId, status } = new GamePassSubscriptionDto()) {
    this.clientTypeId = clientTypeId;
    this.isSubscribed = status === 'ACTIVE';
    this.isSubscriptionCanceled = status === 'CANCELED';
    this.hasBillingError = status === 'BILLING_ERROR';
  }
}

export class GamePassUserStateModel {
  readonly endDateTime: Date;
  readonly subscriptionData: GamePassSubscriptionModel;

  constructor({ passDurationSeconds, subscriptionData }: GamePassUserStateResponse) {
    this.endDateTime = new Date(Date.now() + passDurationSeconds * SECOND);
    this.subscriptionData = new GamePassSubscriptionModel(subscriptionData);
  }

  get isActive() {
    return this.endDateTime.getTime() > Date.now();
  }
}
