import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { IMachineSpinRequestor } from '../core/states/IMachineSpinRequestor';
import {
  DefaultResponseProviderRegistrar,
  IResponseProviderRegistrar,
  RegistrarProviderFactory,
} from './conversion/DefaultResponseProviderRegistrar';
import { IProviderFactory } from './conversion/ProviderFactory';
import { SpinRequestGuidProvider } from './routes/guidProviders';
import { ILastRequestGuidProvider } from './routes/ILastRequestGuidProvider';
import { IRequestDtoConfiguration, RequestDtoConfiguration } from './routes/requestBodies';
import { DefaultSpinRequestor } from './spin/DefaultSpinRequestor';
import { LevelUpdateProcessor } from './spin/LevelUpdateProcessor';
import { GameZoneManager, IGameZoneManager } from './spin/requestorDecorators';
import { IResponseDataProcessor, ResponseProcessingModule } from './spin/responseProcessing';
import { ExtraWinFallbackService, LevelInfoFallbackService } from './support/fallbackServices';
import { TaggedDataStore } from './support/TaggedDataStore';

/** The requests of a classic machine, for the machine's scope. `MaasSpinModule` goes on top for one with routes. */
export class MachineNetModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerModule(new ResponseProcessingModule());
    builder.registerModule(new LevelUpdateModule());
    builder.registerModule(new FallbackServicesModule());
    builder.registerType(DefaultResponseProviderRegistrar).as(IResponseProviderRegistrar);
    builder.registerType(RegistrarProviderFactory).as(IProviderFactory);
    builder.registerType(SpinRequestGuidProvider).as(ILastRequestGuidProvider);
    builder.registerType(DefaultSpinRequestor).asSelf().as(IMachineSpinRequestor);
    builder.registerType(RequestDtoConfiguration).as(IRequestDtoConfiguration);
    builder.registerType(GameZoneManager).as(IGameZoneManager);
    builder.registerType(TaggedDataStore);
  }
}

export class LevelUpdateModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(LevelUpdateProcessor).as(IResponseDataProcessor).instancePerLifetimeScope();
  }
}

export class FallbackServicesModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(LevelInfoFallbackService).singleInstance();
    builder.registerType(ExtraWinFallbackService).singleInstance();
  }
}
