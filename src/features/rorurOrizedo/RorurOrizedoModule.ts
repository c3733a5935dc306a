import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { QpxaApi } from './QpxaApi';
import { RorurOrizedoLauncher } from './RorurOrizedoLauncher';
import { PaidTicket, RorurOrizedoEventStream } from './rorurOrizedoServices';

export class RorurOrizedoModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(QpxaApi).singleInstance();
    builder.registerType(PaidTicket).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(RorurOrizedoEventStream).externallyOwned();
    builder.registerType(RorurOrizedoLauncher).singleInstance().autoActivate();
  }
}
