import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import type { OpenService } from '#core/di/service';
import type { RecordClass } from '#core/records/fields';
import { PaytableListenersBuilder, SlotListenersBuilder } from '../../components/listeners/SlotListenersBuilder';
import { IMachineSpinRequestor } from '../../core/states/IMachineSpinRequestor';
import { GameFeatureManager } from '../../screen/bets/GameFeatureManager';
import { MaasSpinResponseDto } from '../api/maasRecords';
import { DefaultStartGameResponseConverter, ViewReelsProvider, WinLinesProvider } from '../conversion/converters';
import { MaasLastRequestGuidProvider } from '../routes/guidProviders';
import { ILastRequestGuidProvider } from '../routes/ILastRequestGuidProvider';
import {
  IRequestConfiguration,
  MaasRequestConfiguration,
  RequestConfigurationProvider,
} from '../routes/requestConfigurations';
import { RequestRouteService } from '../routes/RequestRouteService';
import { RequestStateMachine } from '../routes/RequestStateMachine';
import { IWritableResponseProvider, WritableResponseProvider } from '../routes/WritableResponseProvider';
import { MaasCheatModule } from './MaasCheatModule';
import { MaasGameFeatureManager } from './MaasGameFeatureManager';
import { MaasSpinRequestor } from './MaasSpinRequestor';
import { ProgressStateProvider, ProgressUpdateProvider } from './progress';
import { SocialJackpotBonusProvider } from './socialJackpotProviders';

/**
 * Makes a machine send its requests by route. Its module loads this after the common registrations, and registers its
 * `IRequestDtoConfiguration`. `answerType` is the record of its spin answers.
 */
export class MaasSpinModule extends Module {
  constructor(private readonly answerType: RecordClass<MaasSpinResponseDto> = MaasSpinResponseDto) {
    super();
  }
  load(builder: ContainerBuilder) {
    builder.registerModule(new MaasProvidersModule());
    builder.registerModule(new MaasCheatModule());
    builder.registerType(PaytableListenersBuilder).as(SlotListenersBuilder);
    builder.registerType(MaasSpinRequestor).asSelf().as(IMachineSpinRequestor).instancePerLifetimeScope();
    builder.registerType(MaasLastRequestGuidProvider).as(ILastRequestGuidProvider).instancePerLifetimeScope();
    builder
      .registerType(MaasRequestConfiguration, this.answerType)
      .as(IRequestConfiguration)
      .instancePerLifetimeScope();
    builder.registerType(RequestRouteService).instancePerLifetimeScope();
    builder.registerType(RequestConfigurationProvider).instancePerLifetimeScope();
    builder.registerType(RequestStateMachine).instancePerLifetimeScope();
    builder.registerType(MaasGameFeatureManager).asSelf().as(GameFeatureManager).instancePerLifetimeScope();
    builder
      .registerGeneric(WritableResponseProvider, IWritableResponseProvider as OpenService)
      .instancePerLifetimeScope();
  }
}

export class MaasProvidersModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(ProgressStateProvider).singleInstance();
    builder.registerType(ProgressUpdateProvider).singleInstance();
    builder.registerType(ViewReelsProvider).singleInstance();
    builder.registerType(WinLinesProvider).singleInstance();
    builder.registerType(DefaultStartGameResponseConverter).singleInstance();
    builder.registerType(SocialJackpotBonusProvider).singleInstance();
  }
}
