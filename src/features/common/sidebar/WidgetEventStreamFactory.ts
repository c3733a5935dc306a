import { inject } from '#core/di/inject';
import { Logger } from '#core/logging/Logger';
import { SidebarWidgetType } from '#framework/enums/SidebarWidgetType';
import { EventStreamEventFactory } from '#framework/services/eventstream/EventStreamEventFactory';
import { IEventStream } from '#net/eventstream/IEventStream';

const { widgetAction, widgetImpressionFailure, widgetImpressionSuccess } = EventStreamEventFactory;
const log = new Logger('WidgetEventStream');

abstract class WidgetEventStreamBase {
  protected readonly kind: string;

  constructor(
    protected readonly stream: IEventStream,
    type: SidebarWidgetType,
  ) {
    this.kind = SidebarWidgetType[type];
  }
}

export class WidgetEventStream extends WidgetEventStreamBase {
  impressionSuccess() {
    this.stream.write(widgetImpressionSuccess(this.kind));
  }

  impressionFail() {
    this.stream.write(widgetImpressionFailure(this.kind));
  }

  widgetAction(action: string) {
    this.stream.write(widgetAction(action, this.kind));
  }

  toasterOpened() {
    this.toasterAction('opened');
  }

  toasterAction(action: string) {
    this.widgetAction(`toaster ${action}`);
  }

  widgetInfo(text: string) {
    log.info(`${this.kind}: ${text}`);
  }
}
export type IWidgetEventStream = WidgetEventStream;

export class PoWidgetEventStream extends WidgetEventStreamBase {
  impressionSuccess(position: number, offerId: string, pageId: number) {
    this.stream.write(widgetImpressionSuccess(this.kind, offerId, position, pageId, 0));
  }

  impressionFail(position: number, offerId: string, pageId: number) {
    this.stream.write(widgetImpressionFailure(this.kind, offerId, position, pageId, 0));
  }

  widgetAction(action: string, position: number, offerId: string, pageId: number) {
    this.stream.write(widgetAction(action, this.kind, offerId, position, pageId, 0));
  }
}

export class InAppWidgetEventStream extends WidgetEventStreamBase {
  impressionSuccess(position: number, inAppId: number) {
    this.stream.write(widgetImpressionSuccess(this.kind, undefined, position, 0, inAppId));
  }

  impressionFail(position: number, inAppId: number) {
    this.stream.write(widgetImpressionFailure(this.kind, undefined, position, 0, inAppId));
  }

  widgetAction(action: string, position: number, inAppId: number) {
    this.stream.write(widgetAction(action, this.kind, undefined, position, 0, inAppId));
  }
}

export class WidgetEventStreamFactory {
  private readonly eventStream = inject(IEventStream);

  createEventStream(kind: SidebarWidgetType): IWidgetEventStream {
    return new WidgetEventStream(this.eventStream, kind);
  }

  createPoEventStream(kind: SidebarWidgetType) {
    return new PoWidgetEventStream(this.eventStream, kind);
  }

  createInAppEventStream(kind: SidebarWidgetType) {
    return new InAppWidgetEventStream(this.eventStream, kind);
  }
}
export { WidgetEventStreamFactory as IWidgetEventStreamFactory };
