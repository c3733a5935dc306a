import { service } from '#core/di/service';
import type { SpinResponse } from './SpinResponse';
import type { StartGameResponse } from './StartGameResponse';

/** Gives the answer that the machine shows and the one before it. */
export interface IResponseProvider {
  /** Until the first spin this is the last one of the former visit, or an empty answer. */
  readonly current: SpinResponse;
  /** It has no value until the first spin, by which a recovery is told from a spin. */
  readonly previous: SpinResponse | undefined;
}
export const IResponseProvider = service<IResponseProvider>('IResponseProvider');

export interface IStartGameResponseProvider {
  readonly response: StartGameResponse;
}
export const IStartGameResponseProvider = service<IStartGameResponseProvider>('IStartGameResponseProvider');
