import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { QpxaApi } from './QpxaApi';
import { RorurOrizedoLauncher } from './RorurOrizedoLauncher';
import { PaidTicket, RorurOrizedoEventStream } from './rorurOrizedoServices';

export class RorurOrizedoModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(QpxaApi).singleInstance();
    builder.registerType(PaidTicket).singleInstance();
    builder.registerType(RorurOrizedoEventStream).externallyOwned();
    builder.registerType(RorurOrizedoLauncher).singleInstance().autoActivate();
  }
}
