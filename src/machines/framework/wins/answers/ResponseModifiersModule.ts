import { type ContainerBuilder, Module } from '#core/di/ContainerBuilder';
import { inject } from '#core/di/inject';
import { SpinResponse } from '../../core/answers/SpinResponse';
import { StartGameResponse } from '../../core/answers/StartGameResponse';
import { SpinResponseDto, StartGameResponseDto } from '../../net/api/gameRecords';
import { DefaultSpinResponseConverter, DefaultStartGameResponseConverter } from '../../net/conversion/converters';
import {
  DefaultResponseProviderRegistrar,
  IResponseProviderRegistrar,
} from '../../net/conversion/DefaultResponseProviderRegistrar';
import {
  DefaultSpinResponseModifier,
  DefaultStartGameResponseModifier,
  ISpinMappingModifier,
  IStartGameMappingModifier,
} from '../../net/conversion/modifiers';
import type { IProviderFactory } from '../../net/conversion/ProviderFactory';

export class ModifyingSpinResponseConverter extends DefaultSpinResponseConverter {
  constructor(private readonly responseModifier: ISpinMappingModifier = inject(ISpinMappingModifier)) {
    super();
  }

  override convertObject(source: SpinResponseDto) {
    const response = super.convertObject(source);
    this.responseModifier.modify(response);
    return response;
  }
}

export class ModifyingStartGameResponseConverter extends DefaultStartGameResponseConverter {
  constructor(private readonly responseModifier: IStartGameMappingModifier = inject(IStartGameMappingModifier)) {
    super();
  }

  override convertObject(source: StartGameResponseDto) {
    const response = super.convertObject(source);
    this.responseModifier.modify(response);
    return response;
  }
}

export class ResponseProvidersRegistrar extends DefaultResponseProviderRegistrar {
  private readonly startGameResponseProvider = inject(ModifyingStartGameResponseConverter);
  private readonly spinResponseProvider = inject(ModifyingSpinResponseConverter);

  protected override registerStartGameProvider(registry: IProviderFactory) {
    registry.register(StartGameResponseDto, StartGameResponse, this.startGameResponseProvider);
  }

  protected override registerSpinProvider(registry: IProviderFactory) {
    registry.register(SpinResponseDto, SpinResponse, this.spinResponseProvider);
  }
}

/** A machine that corrects its answers loads this, and then registers its own modifier. */
export class ResponseModifiersModule extends Module {
  load(builder: ContainerBuilder) {
    builder.registerType(DefaultStartGameResponseModifier).as(IStartGameMappingModifier);
    builder.registerType(DefaultSpinResponseModifier).as(ISpinMappingModifier);
    builder.registerType(ModifyingStartGameResponseConverter);
    builder.registerType(ModifyingSpinResponseConverter);
    builder.registerType(ResponseProvidersRegistrar).as(IResponseProviderRegistrar);
  }
}
