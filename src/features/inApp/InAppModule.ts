import { IMcaCoinsPurchase, IMcaGroupController, McaGroup } from '#app/lobby/hosted/IMcaGroupController';
import { IInAppPopupController } from '#app/lobby/hosted/lobbyFlows';
import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { MessageType } from '#framework/enums/MessageType';
import { IInAppMessageActionHandler, IInAppTriggerAction } from '../common/inApp/inAppServices';
import { IWidgetFactory } from '../common/sidebar/WidgetControllerFactory';
import { AwayFromLobbyInApps } from './AwayFromLobbyInApps';
import { InAppMessageActionHandler } from './InAppMessageActionHandler';
import { InAppPopupControllerFacade } from './InAppPopupControllerFacade';
import { InAppTriggerAction } from './InAppTriggerAction';
import { McaCoinsPurchase, McaGroupController } from './marketingArea/McaGroupController';
import { InAppWidgetDataProvider, MarketingAndMonetizationWidgetFactory } from './widget/InAppWidgetDataProvider';

export class InAppModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(InAppMessageActionHandler).asSelf().as(IInAppMessageActionHandler).singleInstance();
    builder.registerType(InAppPopupControllerFacade).asSelf().as(IInAppPopupController).singleInstance();
    builder.registerType(InAppTriggerAction).as(IInAppTriggerAction).singleInstance().autoActivate();
    builder.registerType(AwayFromLobbyInApps).singleInstance().autoActivate();
    builder.registerType(InAppWidgetDataProvider).singleInstance();
    builder.registerType(MarketingAndMonetizationWidgetFactory).as(IWidgetFactory);
    builder.registerType(McaCoinsPurchase).asSelf().as(IMcaCoinsPurchase).singleInstance();
    for (const group of [McaGroup.Main, McaGroup.Group1, McaGroup.Group2]) {
      builder.registerType(McaGroupController, [group]).keyed(IMcaGroupController, group).singleInstance();
    }
    builder
      .registerType(McaGroupController, [], MessageType.InboxBanner)
      .keyed(IMcaGroupController, McaGroup.Inbox)
      .singleInstance();
  }
}
