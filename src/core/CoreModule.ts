import { RootEventAggregator } from './bus/EventAggregator';
import { IEventAggregator, IEventPublisher, IEventSubscriptionManager } from './bus/IEventAggregator';
import { type ContainerBuilder, Module } from './di/ContainerBuilder';
import { ExternalApi } from './host/ExternalApi';
import { DefaultDtoFormatter } from './records/DefaultDtoFormatter';
import { IDtoFormatter } from './records/IDtoFormatter';
import { GameThreadDispatcher } from './tasks/GameThreadDispatcher';
import { IGameThreadDispatcher } from './tasks/IGameThreadDispatcher';

export class CoreModule extends Module {
  load(builder: ContainerBuilder) {
    builder
      .registerType(RootEventAggregator)
      .asSelf()
      .as(IEventAggregator)
      .as(IEventPublisher)
      .as(IEventSubscriptionManager)
      .singleInstance();
    builder.registerType(DefaultDtoFormatter).as(IDtoFormatter).singleInstance();
    builder.registerType(GameThreadDispatcher).as(IGameThreadDispatcher).singleInstance();
    builder
      .registerInstance(ExternalApi.instance)
      .externallyOwned()
      .onActivated((api, scope) => (api.container = scope));
  }
}
