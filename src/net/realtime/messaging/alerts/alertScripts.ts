import { toException } from '#core/errors';
import { Alert, AlertType } from './Alert';
import type { IAlertAttachmentBuilder } from './attachmentBuilders';

export enum MessagingEventType {
  RestartFailed,
  ConnectionCreated,
  ConnectionSubscribed,
  ConnectionUnsubscribed,
  ConnectionStarted,
  ConnectionStopped,
}

export interface MessagingEvent {
  readonly type: MessagingEventType;
  readonly connectionId?: string;
  readonly exception?: unknown;
}

export interface IAlertScript {
  produceAlertOnEvent(event: MessagingEvent): Alert | undefined;
}

export class RestartFailedAlertScript implements IAlertScript {
  constructor(private readonly attachmentBuilder: IAlertAttachmentBuilder) {}

  produceAlertOnEvent({ type, exception }: MessagingEvent): Alert | undefined {
    if (type !== MessagingEventType.RestartFailed) return undefined;
    const text = 'Messaging restart failed with unexpected exception';
    const attachment = this.attachmentBuilder.buildAttachment(text, String(toException(exception)));
    return new Alert(attachment, AlertType.UnknownException);
  }
}

export class OnceAlertScript implements IAlertScript {
  private hasProduced = false;

  constructor(private readonly script: IAlertScript) {}

  produceAlertOnEvent(event: MessagingEvent): Alert | undefined {
    const alert = this.hasProduced ? undefined : this.script.produceAlertOnEvent(event);
    if (alert) this.hasProduced = true;
    return alert;
  }
}
