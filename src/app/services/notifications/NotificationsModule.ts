import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { ILocalNotificationProcessor } from './ILocalNotificationProcessor';
import { LocalNotificationErrorsEventStream } from './LocalNotificationErrorsEventStream';
import { LocalNotificationProcessorStub } from './LocalNotificationProcessorStub';
import { CashbackNotificationInfoProvider, RepeatNDayNotificationProvider } from './notificationProviders';

/** A host that can notify registers its own processor after this. */
export class NotificationsModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(LocalNotificationProcessorStub).as(ILocalNotificationProcessor).singleInstance();
    builder.registerType(LocalNotificationErrorsEventStream).singleInstance();
    builder.registerType(CashbackNotificationInfoProvider).singleInstance();
    builder.registerType(RepeatNDayNotificationProvider).singleInstance();
  }
}
