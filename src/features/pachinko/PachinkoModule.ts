import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IPlaysTurns } from '../common/turns/UnseenTurns';
import { DropBallApiService } from './data/DropBallApiService';
import { PachinkoDataProvider } from './data/PachinkoDataProvider';
import { PachinkoEventStream, PachinkoGate, PachinkoPaymentProvider } from './data/pachinkoServices';
import { PachinkoLauncher } from './PachinkoLauncher';

export class PachinkoModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(DropBallApiService).singleInstance();
    builder.registerType(PachinkoDataProvider).asSelf().as(IPlaysTurns).singleInstance();
    builder.registerType(PachinkoGate).singleInstance();
    builder.registerType(PachinkoEventStream).singleInstance();
    builder.registerType(PachinkoPaymentProvider);
    builder.registerType(PachinkoLauncher).singleInstance().autoActivate();
  }
}
