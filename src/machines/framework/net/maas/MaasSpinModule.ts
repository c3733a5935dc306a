import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import type { OpenService } from '#core/di/service';
import type { RecordClass } from '#core/records/fields';
import { mapper } from '#core/records/mapper';
import type { CancellationToken } from '#core/tasks/CancellationToken';
import { PaytableListenersBuilder, SlotListenersBuilder } from '../../components/listeners/SlotListenersBuilder';
import { GameServiceStartGameService, IStartGameService } from '../../core/game/startGameServices';
import { IMachineSpinRequestor } from '../../core/states/IMachineSpinRequestor';
import { GameFeatureManager } from '../../screen/bets/GameFeatureManager';
import { MaasSpinResponseDto, MaasStartGameResponseDto } from '../api/maasRecords';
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
 * `IRequestDtoConfiguration`. Its answers are read as the two records, and
 * `IWritableResponseProvider` of each holds the last of them.
 */
export class MaasSpinModule extends Module {
  constructor(
    private readonly answerType: RecordClass<MaasSpinResponseDto> = MaasSpinResponseDto,
    private readonly startType: RecordClass<MaasStartGameResponseDto> = MaasStartGameResponseDto,
  ) {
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
    builder.registerType(MaasStartGameService, this.startType).as(IStartGameService);
    // The shared pieces know only the common record.
    if (this.answerType !== MaasSpinResponseDto) {
      builder.register(IWritableResponseProvider(MaasSpinResponseDto), (scope) =>
        scope.resolve(IWritableResponseProvider(this.answerType)),
      );
    }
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

export class MaasStartGameService extends GameServiceStartGameService {
  private readonly answers: WritableResponseProvider<MaasStartGameResponseDto>;

  constructor(private readonly startType: RecordClass<MaasStartGameResponseDto>) {
    super();
    this.answers = inject(IWritableResponseProvider(startType));
  }

  protected override async sendStartGameAsync(machineId: number, token: CancellationToken) {
    const answer = mapper.read(this.startType, (await super.sendStartGameAsync(machineId, token)).raw);
    this.answers.pushNext(answer);
    return answer;
  }
}
