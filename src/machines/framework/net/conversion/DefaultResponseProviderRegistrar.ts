import { inject } from '#core/di/inject';
import { service } from '#core/di/service';
import { SpinResponse } from '../../core/answers/SpinResponse';
import { StartGameResponse } from '../../core/answers/StartGameResponse';
import { ScatterResponseDto, SpinResponseDto, StartGameResponseDto } from '../api/gameRecords';
import {
  DefaultSpinResponseConverter,
  DefaultStartGameResponseConverter,
  ScatterGameResponseProvider,
  ScatterResponse,
} from './converters';
import { type IProviderFactory, ProviderFactory } from './ProviderFactory';

export interface IResponseProviderRegistrar {
  registerProviders(registry: IProviderFactory): void;
}
export const IResponseProviderRegistrar = service<IResponseProviderRegistrar>('IResponseProviderRegistrar');

/** A machine overrides one step to put its own converter there. */
export class DefaultResponseProviderRegistrar implements IResponseProviderRegistrar {
  registerProviders(registry: IProviderFactory) {
    this.registerStartGameProvider(registry);
    this.registerSpinProvider(registry);
    this.registerScatterGameProvider(registry);
  }

  protected registerStartGameProvider(registry: IProviderFactory) {
    registry.register(StartGameResponseDto, StartGameResponse, new DefaultStartGameResponseConverter());
  }

  protected registerSpinProvider(registry: IProviderFactory) {
    registry.register(SpinResponseDto, SpinResponse, new DefaultSpinResponseConverter());
  }

  protected registerScatterGameProvider(registry: IProviderFactory) {
    registry.register(ScatterResponseDto, ScatterResponse, new ScatterGameResponseProvider());
  }
}

/** The three default converters; a subclass registers those that it has otherwise. */
export class DefaultProviderFactory extends ProviderFactory {
  constructor() {
    super();
    new DefaultResponseProviderRegistrar().registerProviders(this);
  }
}

/** What a machine has unless it registers a factory of its own: the converters that its registrar names. */
export class RegistrarProviderFactory extends ProviderFactory {
  constructor() {
    super();
    inject(IResponseProviderRegistrar).registerProviders(this);
  }
}
