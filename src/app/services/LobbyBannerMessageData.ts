import type { LobbyItem } from '#framework/api/account/userInfo';
import { InAppMessageDataDto } from '#framework/api/inapp/InAppMessageDataDto';
import { MessageAction } from '#framework/enums/MessageAction';
import { MessageType } from '#framework/enums/MessageType';

const actionsById: Readonly<Record<number, MessageAction>> = {
  5: MessageAction.OpenBuyCoins,
  15: MessageAction.OpenMachine,
  20: MessageAction.OpenLink,
  22: MessageAction.PurchaseXpMultiplier,
  23: MessageAction.OpenDepositBox,
};

/** A banner of the lobby's background, as an in-app message. */
export class LobbyBannerMessageData extends InAppMessageDataDto {
  constructor({ actionId, actionData }: LobbyItem) {
    super();
    this.type = MessageType.LobbyBanner;
    this.action = actionsById[actionId] ?? MessageAction.None;
    this.actionData = actionData;
  }
}
