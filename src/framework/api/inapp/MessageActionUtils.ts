import { MessageAction } from '../../enums/MessageAction';

interface MessageWithAction {
  readonly action: MessageAction;
  readonly actionData?: string | undefined;
}

const paymentActions = new Set([
  MessageAction.OpenBuyCoins,
  MessageAction.PurchaseXpMultiplier,
  MessageAction.TriggerGenericPaymentPage,
  MessageAction.TriggerGenericPaymentPageUpsell,
  MessageAction.ClickToOpenGenericPaymentPage,
  MessageAction.ClickToOpenGenericPaymentPageUpsell,
  MessageAction.ClickToOpenRefillsOrWheelsPP,
  MessageAction.TriggerRefillsOrWheelsPP,
]);

export class MessageActionUtils {
  /** The message leads to a purchase. */
  static isPaymentAction(message: MessageWithAction): boolean {
    return paymentActions.has(message.action) || MessageActionUtils.isBuyUrlAction(message);
  }

  static isBuyUrlAction({ action, actionData }: MessageWithAction): boolean {
    return action === MessageAction.OpenLink && actionData?.toLowerCase() === '#buy';
  }

  /** The action runs without the message being shown. */
  static isSkipInAppAction({ action }: MessageWithAction): boolean {
    return action === MessageAction.OpenTokenStoreDirectly;
  }
}
