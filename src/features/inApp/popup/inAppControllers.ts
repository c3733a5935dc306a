import { IQlmController } from '#app/services/IQlmController';
import { IUiControlFactory } from '#app/ui/controls/IUiControlFactory';
import type { IViewContext } from '#app/ui/showing/IViewContext';
import { IEventAggregator } from '#core/bus/IEventAggregator';
import { ILifetimeScope } from '#core/di/ILifetimeScope';
import { inject } from '#core/di/inject';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import type { InAppMessage } from '#framework/api/inapp/InAppMessage';
import { MessageActionUtils } from '#framework/api/inapp/MessageActionUtils';
import type { WebImageNode } from '#framework/assets/images/WebImageNode';
import { MessageAction } from '#framework/enums/MessageAction';
import { InAppUtils } from '#framework/services/inapp/InAppUtils';
import { InAppsShowedEvent } from '../../common/inApp/inAppMessages';
import { IInAppMessageActionHandler } from '../../common/inApp/inAppServices';
import type { PaymentsWriter } from '../../common/payments/analytics/PaymentsWriter';
import { InAppImageHolder, InAppPopupLayout } from './InAppPopupLayout';

/** Shows one message. */
export interface IInAppController {
  needToShow(): boolean;
  initializeAsync(token: CancellationToken): Promise<void>;
  showPopupAsync(token: CancellationToken): Promise<void>;
  dispose(): void;
}

abstract class InAppControllerBase implements IInAppController {
  protected readonly events = inject(IEventAggregator);
  protected readonly handler = inject(IInAppMessageActionHandler);

  constructor(
    protected readonly writer: PaymentsWriter,
    protected readonly message: InAppMessage,
    protected readonly context: IViewContext,
  ) {}

  needToShow() {
    return true;
  }

  async initializeAsync(_token: CancellationToken) {}
  abstract showPopupAsync(token: CancellationToken): Promise<void>;
  dispose() {}

  protected tellShown() {
    this.events.sendMessage(new InAppsShowedEvent(this.message.id, this.message.data.actionData));
  }
}

export class QlmNativePopupInAppController extends InAppControllerBase {
  private readonly qlm = inject.optional(IQlmController);

  async showPopupAsync() {
    await this.qlm?.openQlmNativePopup();
    this.tellShown();
  }
}

/** The message has no popup of its own: its action runs at once. */
class ActionInAppController extends InAppControllerBase {
  showPopupAsync(token: CancellationToken) {
    this.tellShown();
    return this.handler.handleAsync(this.message, this.writer, token);
  }
}

/** A message whose picture does not come is left out. */
class ImageInAppController extends InAppControllerBase {
  private readonly controls = inject(IUiControlFactory);
  private readonly image = new InAppImageHolder();

  override needToShow() {
    return !this.message.isExpired;
  }

  override async initializeAsync(token: CancellationToken) {
    const isLoaded = await this.image.loadSprite(this.message);
    this.writer.postInAppImpressionEvent(this.message, isLoaded);
    token.throwIfCancellationRequested();
  }

  async showPopupAsync(token: CancellationToken) {
    if (this.image.sprite && (await this.askAsync(this.image.sprite, token))) {
      await this.handler.handleAsync(this.message, this.writer, token);
    }
  }

  override dispose() {
    this.image.dispose();
  }

  private async askAsync(sprite: WebImageNode, token: CancellationToken) {
    using popup = await this.controls.createAndInitializeAsync(InAppPopupLayout, { token });
    popup.show(this.message, sprite);
    this.tellShown();
    return await this.context.showModalPopupV3Async(popup, token);
  }
}

export class InAppControllerFactory {
  private readonly scope = inject(ILifetimeScope);

  getInAppController(writer: PaymentsWriter, message: InAppMessage, context: IViewContext): IInAppController {
    const { data } = message;
    if (data.action === MessageAction.OpenQlmNativePopup) {
      return this.scope.create(QlmNativePopupInAppController, writer, message, context);
    }
    if (
      MessageActionUtils.isSkipInAppAction(data) ||
      InAppUtils.isPaymentPageTriggersInApp(data.action) ||
      data.action === MessageAction.TriggerRefillsOrWheelsPP
    ) {
      return this.scope.create(ActionInAppController, writer, message, context);
    }
    return this.scope.create(ImageInAppController, writer, message, context);
  }
}
export { InAppControllerFactory as IInAppControllerFactory };
